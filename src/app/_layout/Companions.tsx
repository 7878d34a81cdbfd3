import { useEffect } from 'react';
import { startBackgroundWork } from './background';
import { ClientInformation } from './ClientInformation';
import { Overlays } from './overlays';

/** What belongs to the app and is no page. Its code loads once the first page is there. */
export function Companions() {
  useEffect(startBackgroundWork, []);
  return (
    <>
      <ClientInformation />
      <Overlays />
    </>
  );
}

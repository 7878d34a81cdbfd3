import { useEffect } from 'react';
import { startBackgroundWork } from './background';
import { ClientInformation } from './ClientInformation';
import { Overlays } from './overlays';

/** Background work and overlays. This code is loaded after the first page. */
export function Companions() {
  useEffect(startBackgroundWork, []);
  return (
    <>
      <ClientInformation />
      <Overlays />
    </>
  );
}

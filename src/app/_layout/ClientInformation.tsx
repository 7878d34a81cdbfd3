import { useEffect } from 'react';
import { useLocation } from '@/platform/useLocation';
import { endingFinished } from '@/services/session';
import { storeClientInformation } from '@/services/transport/clientInformation';
import { useGlobalStore } from '@/stores/global';

/**
 * Updates the stored client information (device and location), which is sent with each request. Until the first page is
 * rendered, requests use that of the last start.
 */
export function ClientInformation() {
  const { location } = useLocation();
  const isLoggedIn = useGlobalStore((state) => state.loginStatus);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a logout may have removed the stored information
  useEffect(() => {
    endingFinished()
      .then(() => storeClientInformation(location))
      .catch((error) => console.warn('The client information was not kept:', error));
  }, [location, isLoggedIn]);
  return null;
}

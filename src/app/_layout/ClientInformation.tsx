import { useEffect } from 'react';
import { useLocation } from '@/platform/useLocation';
import { endingFinished } from '@/services/session';
import { storeClientInformation } from '@/services/transport/clientInformation';
import { useGlobalStore } from '@/stores/global';

/**
 * Keeps the record up to date that names device and position in each request. Until the first page is
 * there, requests carry the record of the last start.
 */
export function ClientInformation() {
  const { location } = useLocation();
  const isLoggedIn = useGlobalStore((state) => state.loginStatus);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the end of a login may have removed the record
  useEffect(() => {
    endingFinished()
      .then(() => storeClientInformation(location))
      .catch((error) => console.warn('The client information was not kept:', error));
  }, [location, isLoggedIn]);
  return null;
}

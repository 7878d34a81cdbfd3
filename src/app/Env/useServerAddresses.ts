/*
 * Lays the typed addresses over those in use, field by field. The build's server is shown until
 * the stored choice has been read, and stays if that read fails.
 */
import { useEffect, useState } from 'react';
import { BUILD_SERVER, getApiUrl, replaceServer } from '@/services/transport/chosenServer';
import { withoutEndSlashes } from '@/utils/url';

interface Addresses {
  baseUrl: string;
  docUrl: string;
}

/** The server addresses as they are edited. Saving them switches the whole app to that server. */
export function useServerAddresses() {
  const [inUse, setInUse] = useState<Addresses>(BUILD_SERVER);
  // A missing field means untouched. An emptied field is '' and stays empty, because `??` doesn't
  // fall back for it.
  const [typed, setTyped] = useState<Partial<Addresses>>({});
  useEffect(() => {
    getApiUrl().then(setInUse, (error) => console.warn('The server in use could not be read:', error));
  }, []);

  return {
    baseUrl: typed.baseUrl ?? inUse.baseUrl,
    docUrl: typed.docUrl ?? inUse.docUrl,
    type: (change: Partial<Addresses>) => setTyped({ ...typed, ...change }),
    save: ({ baseUrl, docUrl }: Addresses) => {
      // Trimmed first, since a space at the end would hide the slashes before it.
      const addresses = { baseUrl: withoutEndSlashes(baseUrl.trim()), docUrl: withoutEndSlashes(docUrl.trim()) };
      // The fields then show the cleaned form that is stored.
      setTyped(addresses);
      replaceServer({ ...addresses, source: 'manual' }).catch((error) =>
        console.error('The chosen server was not kept:', error),
      );
    },
  };
}

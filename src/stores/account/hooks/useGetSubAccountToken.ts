import { useEffect, useState } from 'react';
import { getTrsPartyCode, getTrsToken } from '@/services/session';

const readToken = async () => getTrsToken(await getTrsPartyCode());

/** The selected trade account's token as of the opening; a screen that changes the account asks again. */
export function useGetSubAccountToken() {
  const [trsToken, setTrsToken] = useState<string | null>(null);

  useEffect(() => {
    readToken().then(setTrsToken);
  }, []);

  return {
    trsToken,
    getTrsToken: async () => {
      const token = await readToken();
      setTrsToken(token);
      return token;
    },
  };
}

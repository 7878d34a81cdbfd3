import { useEffect, useState } from 'react';

/** What a page may be handed besides its parameters. */
export interface RouteSecrets {
  loginPassword?: string;
}

/** For the page that opens next. */
let handedOver: RouteSecrets = {};

/** Takes passwords out of a route's parameters: those are part of the navigation state, which gets reported. */
export function handOverSecrets<Params extends object>(params: Params & RouteSecrets) {
  const { loginPassword, ...rest } = params;
  handedOver = { loginPassword };
  return rest;
}

/** The secrets for this page, which holds the only copy from then on. */
export function useRouteSecrets(): RouteSecrets {
  const [secrets] = useState(handedOver);
  useEffect(() => {
    handedOver = {};
  }, []);
  return secrets;
}

import { useEffect, useState } from 'react';

/** What a page may be handed besides its parameters. */
export interface RouteSecrets {
  /** Say whose login the page's requests belong to. */
  headers?: Record<string, string>;
  loginPassword?: string;
}

/** For the page that opens next. */
let handedOver: RouteSecrets = {};

/** Takes passwords and tokens out of a route's parameters: those are part of the navigation state, which gets reported. */
export function handOverSecrets<Params extends object>(params: Params & RouteSecrets) {
  const { headers, loginPassword, ...rest } = params;
  handedOver = { headers, loginPassword };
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

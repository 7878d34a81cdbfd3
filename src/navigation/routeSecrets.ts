import { useEffect, useState } from 'react';

/** Secrets that a page gets outside its route parameters. */
export interface RouteSecrets {
  loginPassword?: string;
}

/** For the page that opens next. */
let handedOver: RouteSecrets = {};

/** Removes passwords from the route parameters: those are part of the navigation state, which error reports contain. */
export function handOverSecrets<Params extends object>(params: Params & RouteSecrets) {
  const { loginPassword, ...rest } = params;
  handedOver = { loginPassword };
  return rest;
}

/** The secrets for this page. They are deleted from the module once the page has them. */
export function useRouteSecrets(): RouteSecrets {
  const [secrets] = useState(handedOver);
  useEffect(() => {
    handedOver = {};
  }, []);
  return secrets;
}

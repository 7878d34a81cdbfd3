import type { onBackKey as onPhoneBackKey } from './backKey';

/** Newest last. */
let handlers: (() => boolean)[] = [];

/** In a browser the back button of the browser is the back key: see `browserHistory`. */
export const onBackKey: typeof onPhoneBackKey = (handler) => {
  const registration = () => handler();
  handlers.push(registration);
  return () => {
    handlers = handlers.filter((other) => other !== registration);
  };
};

/** False when no handler has handled it. */
export const pressBackKey = (): boolean => [...handlers].reverse().some((handler) => handler());

import type { onBackKey as onPhoneBackKey } from './backKey';

/** A browser has no back key of its own kind; its "back" is the navigation's business. */
export const onBackKey: typeof onPhoneBackKey = () => () => {};

/** Paths are added to server addresses, and each begins with a slash of its own. */
export const withoutEndSlashes = (url: string): string => url.replace(/\/+$/, '');

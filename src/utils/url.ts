/** Removes the slashes at the end, since each path that is appended begins with one. */
export const withoutEndSlashes = (url: string): string => url.replace(/\/+$/, '');

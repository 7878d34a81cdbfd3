/**
 * Whether the code of a page (a chunk) failed to load, which is a network error. Only in browsers: phones have all code
 * installed.
 */
export const isLoadingFailure = (error: unknown): boolean =>
  error instanceof Error && /ChunkLoadError|AsyncRequireError|Loading chunk/.test(`${error.name} ${error.message}`);

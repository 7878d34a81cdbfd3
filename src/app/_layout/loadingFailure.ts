/** The code of a page or widget did not arrive, which is the network's fault. Phones carry all of it with them. */
export const isLoadingFailure = (error: unknown): boolean =>
  error instanceof Error && /ChunkLoadError|AsyncRequireError|Loading chunk/.test(`${error.name} ${error.message}`);

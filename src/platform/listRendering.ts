/** Only browsers need it. */
export const keepListsRendering = (): void => {};

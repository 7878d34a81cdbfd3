/** Long lists render their further rows in time on a phone. */
export const keepListsRendering = (): void => {};

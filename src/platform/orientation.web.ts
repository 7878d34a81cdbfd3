import type * as phone from './orientation';

/** A browser can't lock the orientation of its window. */
export const lockLandscape: typeof phone.lockLandscape = async () => {};
export const restoreOrientation: typeof phone.restoreOrientation = async () => {};

import type * as phone from './orientation';

/** A browser's window has the shape that its user gives it. */
export const lockLandscape: typeof phone.lockLandscape = async () => {};
export const restoreOrientation: typeof phone.restoreOrientation = async () => {};

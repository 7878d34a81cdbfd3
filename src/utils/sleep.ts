/**
 * Lets async code wait on a timer; it can't be cancelled.
 */
export const sleepMs = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

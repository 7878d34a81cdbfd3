// Unused, and stays: failed requests are reported by the HTTP client, and what nobody catches by itself.

import { reportFailure } from '../errorTracking';
import { LogManager } from '.';
import type { LogMetadata } from './entry';

/** For failures that a page has caught: writes them to the log and tells error tracking. */
export function reportError(message: string, error?: unknown, metadata?: LogMetadata): void {
  LogManager.error(message, error, metadata);
  reportFailure(error ?? new Error(message));
}

/** For developers only: warnings don't leave the phone. */
export const reportWarning = (message: string, metadata?: LogMetadata): void => console.warn(message, metadata);

/** The same function, but its failures are reported before the caller gets them. */
export const wrapAsync =
  <Args extends unknown[], Result>(run: (...args: Args) => Promise<Result>, message: string) =>
  async (...args: Args): Promise<Result> => {
    try {
      return await run(...args);
    } catch (error) {
      reportError(message, error);
      throw error;
    }
  };

export const wrapSync =
  <Args extends unknown[], Result>(run: (...args: Args) => Result, message: string) =>
  (...args: Args): Result => {
    try {
      return run(...args);
    } catch (error) {
      reportError(message, error);
      throw error;
    }
  };

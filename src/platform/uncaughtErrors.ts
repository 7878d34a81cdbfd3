import { createEvent } from '@/utils/event';
import type { Remover } from '@/utils/types';

/** An error that nothing has caught, with its place in the code where that is known. */
export interface UncaughtError {
  error: unknown;
  source?: string;
  lineno?: number;
  colno?: number;
}

/** What React Native's own types leave open. */
interface Hermes {
  enablePromiseRejectionTracker?(options: {
    allRejections: boolean;
    onUnhandled(id: number, reason: unknown): void;
    onHandled(id: number): void;
  }): void;
}

const uncaughtErrors = createEvent<UncaughtError>();
const rejections = createEvent<unknown>();
let isListening = false;

/** The phone's own handling follows, which may end the app. */
export function onUncaughtError(handler: (uncaught: UncaughtError) => void): Remover {
  if (!isListening) {
    isListening = true;
    const ownHandler = ErrorUtils.getGlobalHandler();
    ErrorUtils.setGlobalHandler((error, isFatal) => {
      uncaughtErrors.emit({ error });
      ownHandler(error, isFatal);
    });
  }
  return uncaughtErrors.on(handler);
}

export function onUnhandledRejection(handler: (reason: unknown) => void): Remover {
  const { HermesInternal } = globalThis as { HermesInternal?: Hermes | null };
  HermesInternal?.enablePromiseRejectionTracker?.({
    allRejections: true,
    onUnhandled: (_, reason) => {
      console.warn('Unhandled rejection:', reason);
      rejections.emit(reason);
    },
    onHandled: () => {},
  });
  return rejections.on(handler);
}

/**
 * The phone tells one listener only, the last to come. When a library has just taken that place, this gives it back to
 * everyone, the library included.
 */
export const shareUnhandledRejections = onUnhandledRejection;

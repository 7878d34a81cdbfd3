import { createEvent } from '@/utils/event';
import type { Remover } from '@/utils/types';

/** An uncaught error, with its position in the code if known. */
export interface UncaughtError {
  error: unknown;
  source?: string;
  lineno?: number;
  colno?: number;
}

/** Missing in React Native's own types. */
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

/** Afterwards the phone's own handler runs, which may end the app. */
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
 * The engine reports only to the listener registered last. Call it after a library has registered itself: it registers
 * the app's listener again, which forwards to all, the library included.
 */
export const shareUnhandledRejections = onUnhandledRejection;

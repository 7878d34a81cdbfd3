/*
 * Passes the window's error events to handlers in the shape that the phone's version uses. Each
 * registration adds a listener of its own, and its remover takes away just that one.
 */
import type * as phone from './uncaughtErrors';

export const onUncaughtError: typeof phone.onUncaughtError = (handler) => {
  // Errors from scripts of another origin may arrive without an error object; then the message
  // takes its place.
  const listener = ({ error, message, filename, lineno, colno }: ErrorEvent) =>
    handler({ error: error ?? message, source: filename, lineno, colno });
  window.addEventListener('error', listener);
  return () => window.removeEventListener('error', listener);
};

export const onUnhandledRejection: typeof phone.onUnhandledRejection = (handler) => {
  const listener = ({ reason }: PromiseRejectionEvent) => handler(reason);
  window.addEventListener('unhandledrejection', listener);
  return () => window.removeEventListener('unhandledrejection', listener);
};

/** A browser calls all listeners itself. */
export const shareUnhandledRejections: typeof phone.shareUnhandledRejections = () => () => {};

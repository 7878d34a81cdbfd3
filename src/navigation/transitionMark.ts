import type { TransitionMark } from './routes';

/** Belongs to the parameters of every page that an account's function buttons open. */
export const transitionMark = (): TransitionMark => ({
  disableAccountTransition: true,
  accountTransitionTs: Date.now(),
});

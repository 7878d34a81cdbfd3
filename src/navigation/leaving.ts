import { sleepMs } from '@/utils/sleep';
import type { Remover } from '@/utils/types';

export type Swipeable = { setOptions: (options: object) => void } | null | undefined;

/** Turns the swipe back on or off; screens turn it off while a dialog of theirs is open. */
export function allowSwipeBack(navigation: Swipeable, isAllowed: boolean) {
  navigation?.setOptions({ gestureEnabled: isAllowed, fullScreenGestureEnabled: true });
}

/** Turns the swipe back off until the dialog (or whatever else) has ended. */
export async function withoutSwipeBack<Result>(navigation: Swipeable, dialog: () => Promise<Result>): Promise<Result> {
  allowSwipeBack(navigation, false);
  try {
    return await dialog();
  } finally {
    allowSwipeBack(navigation, true);
  }
}

/**
 * Leaves a screen after a delay, unless the user has left it meanwhile: going back twice would close the next one, too.
 * Await it to keep a button busy until then.
 */
export async function leaveLater(
  screen: { isFocused: () => boolean },
  leave: () => void,
  milliseconds: number,
): Promise<void> {
  await sleepMs(milliseconds);
  if (screen.isFocused()) leave();
}

interface Screen {
  isFocused: () => boolean;
  addListener: (event: 'focus', handler: () => void) => Remover;
}

/** Resolves at once while the screen has the focus, else when the user returns to it. */
export const inFront = (screen: Screen): Promise<void> =>
  new Promise((resolve) => {
    if (screen.isFocused()) return resolve();
    const remove = screen.addListener('focus', () => {
      remove();
      resolve();
    });
  });

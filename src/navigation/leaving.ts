import { sleepMs } from '@/utils/sleep';

/** Turns the swipe back on or off; screens turn it off while a dialog of theirs is open. */
export function allowSwipeBack(
  navigation: { setOptions: (options: object) => void } | null | undefined,
  isAllowed: boolean,
) {
  navigation?.setOptions({ gestureEnabled: isAllowed, fullScreenGestureEnabled: true });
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

import { useRef } from 'react';
import type { GestureResponderEvent } from 'react-native';

/** From here a swipe is the way back to the page before. */
const EDGE = 30;
const SWIPE_DISTANCE = 50;
/** Whoever takes longer is moving the caret or selecting text. */
const SWIPE_MS = 400;

/** Calls back at quick sideways swipes: 1 is the way to the next page, -1 to the one before. */
export function useSwipe(onSwipe: (step: 1 | -1) => void) {
  const start = useRef({ x: 0, y: 0, time: 0 });
  return {
    onTouchStart: ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => {
      start.current = { x: pageX, y: pageY, time: Date.now() };
    },
    onTouchEnd: ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => {
      const { x, y, time } = start.current;
      const [across, along] = [pageX - x, pageY - y];
      const isSwipe =
        x > EDGE && Math.abs(across) > Math.max(SWIPE_DISTANCE, 2 * Math.abs(along)) && Date.now() - time < SWIPE_MS;
      if (isSwipe) onSwipe(across < 0 ? 1 : -1);
    },
  };
}

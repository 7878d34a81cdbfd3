import { useRef } from 'react';
import type { GestureResponderEvent } from 'react-native';

/** A swipe that starts this near to the edge is the system's back gesture. */
const EDGE = 30;
const SWIPE_DISTANCE = 50;
/** A slower movement is the user moving the caret or selecting text. */
const SWIPE_MS = 400;

/** Detects quick horizontal swipes: 1 for the next page, -1 for the previous one. */
export function useSwipe(onSwipe: (step: 1 | -1) => void) {
  const start = useRef({ x: 0, y: 0, time: 0 });
  return {
    onTouchStart: (event: GestureResponderEvent) => {
      start.current = { ...placeOf(event), time: Date.now() };
    },
    onTouchEnd: (event: GestureResponderEvent) => {
      const { x, y, time } = start.current;
      const end = placeOf(event);
      const [across, along] = [end.x - x, end.y - y];
      const isSwipe =
        x > EDGE && Math.abs(across) > Math.max(SWIPE_DISTANCE, 2 * Math.abs(along)) && Date.now() - time < SWIPE_MS;
      if (isSwipe) onSwipe(across < 0 ? 1 : -1);
    },
  };
}

/** In a browser only the entries of `changedTouches` have a position. */
function placeOf({ nativeEvent }: GestureResponderEvent) {
  const { pageX, pageY } = nativeEvent.changedTouches[0] ?? nativeEvent;
  return { x: pageX, y: pageY };
}

import { Animated, Dimensions, type NativeTouchEvent, PanResponder } from 'react-native';

const LARGEST = 4;
/** Below this scale the picture returns to its original size: users rarely pinch back exactly. */
const CLEARLY_LARGER = 1.2;
const TAP_DISTANCE = 8;
const CLOSING_DISTANCE = 100;

const distanceOf = ([one, other]: NativeTouchEvent[]) =>
  one && other ? Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY) : 0;
const between = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

/** Pinch to zoom, and drag with one finger. A tap closes the picture; at its original size a swipe down does, too. */
export function createZoom(onClose: () => void) {
  const scale = new Animated.Value(1);
  const place = new Animated.ValueXY();
  /** Scale and position at the start of the touch, and now. */
  let start = { scale: 1, x: 0, y: 0, distance: 0 };
  let now = { scale: 1, x: 0, y: 0 };
  let wasPinched = false;
  let offset = { x: 0, y: 0 };

  const show = (next: typeof now) => {
    now = next;
    scale.setValue(next.scale);
    place.setValue(next);
  };
  /** Limits the position, so that the picture stays visible. */
  const within = (next: typeof now) => {
    const { width, height } = Dimensions.get('window');
    const [across, along] = [((next.scale - 1) * width) / 2, ((next.scale - 1) * height) / 2];
    return { ...next, x: between(next.x, -across, across), y: between(next.y, -along, along) };
  };

  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onPanResponderGrant: () => {
      start = { ...now, distance: 0 };
      offset = { x: 0, y: 0 };
      wasPinched = false;
    },
    onPanResponderMove: ({ nativeEvent: { touches } }, { dx, dy }) => {
      const distance = distanceOf(touches);
      if (distance > 0) {
        wasPinched = true;
        if (start.distance === 0) start = { ...now, distance };
        show(within({ ...now, scale: between((start.scale * distance) / start.distance, 1, LARGEST) }));
        offset = { x: dx, y: dy };
        return;
      }
      if (start.distance > 0) start = { ...now, distance: 0 }; // one of the two fingers was lifted
      const moved = { scale: now.scale, x: start.x + dx - offset.x, y: start.y + dy - offset.y };
      show(now.scale > 1 ? within(moved) : { scale: 1, x: 0, y: Math.max(moved.y, 0) });
    },
    onPanResponderRelease: (_, { dx, dy }) => {
      const isTap = !wasPinched && Math.hypot(dx, dy) < TAP_DISTANCE;
      const isSwipeDown = now.scale === 1 && now.y > CLOSING_DISTANCE;
      if (isTap || isSwipeDown) onClose();
      else if (now.scale < CLEARLY_LARGER) show({ scale: 1, x: 0, y: 0 });
    },
  });
  return { panHandlers, transform: [...place.getTranslateTransform(), { scale }] };
}

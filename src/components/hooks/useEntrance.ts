/*
 * Fades or moves nothing itself: the caller binds the returned value to a style.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, Platform } from 'react-native';

/** An animation from 0 to 1 when the widget is mounted. */
export function useEntrance(duration = 200) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    // A new `duration` stops the running animation and starts another from the value reached.
    const animation = Animated.timing(progress, {
      toValue: 1,
      duration,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: Platform.OS !== 'web',
    });
    animation.start();
    return () => animation.stop();
  }, [progress, duration]);
  return progress;
}

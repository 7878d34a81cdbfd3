/*
 * Turns a finger's path over a grid of three by three points into a string of digits, and draws
 * it. `useDrawing` handles the touches and returns the pattern to show, while the message and its
 * status come from the parent. Each stroke calls `onStart` once, then `onEnd` with the digits, and
 * it is the parent that judges them.
 */
import { useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, Text, View } from 'react-native';
import { Circle, Polyline, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';

export interface PadState {
  message: string;
  status: 'normal' | 'wrong';
}

export const MIN_POINTS = 4;
export const DRAW: PadState = { message: '绘制解锁图案', status: 'normal' };
export const TOO_SHORT: PadState = { message: '至少连接4个点，请重新绘制', status: 'wrong' };

interface PatternPadProps extends PadState {
  onStart: () => void;
  /** Called with one digit for each connected point, counted from the top left; empty when there is none. */
  onEnd: (pattern: string) => void;
}

const SIZE = 300;
const CELL = SIZE / 3;
/**
 * Less than half of the 100 between neighbouring points, so the areas don't overlap and a touch
 * can match one point at most.
 */
const REACH = 32;
const RESET_MS = 1000;

/**
 * Row by row from the top left: index 5 is column 2 of row 1, so its centre is at x 250, y 150.
 */
const points = Array.from({ length: 9 }, (_, index) => ({
  x: (index % 3) * CELL + CELL / 2,
  y: Math.floor(index / 3) * CELL + CELL / 2,
}));

/** Nine points, which the user connects to a pattern. */
export function PatternPad({ message, status, onStart, onEnd }: PatternPadProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { pattern, responder } = useDrawing({ onStart, onEnd });
  const color = status === 'wrong' ? colors.error : colors.primary;
  // Pattern '04' becomes '50,50 150,150', the line from the top left point to the middle one.
  const line = [...pattern].map((index) => `${points[Number(index)]?.x},${points[Number(index)]?.y}`).join(' ');
  return (
    <View style={styles.frame}>
      <Text
        accessibilityLiveRegion="polite"
        style={[styles.message, { color: status === 'wrong' ? color : colors.text }]}
      >
        {message}
      </Text>
      <View testID="gesture.pad" style={styles.pad} {...responder}>
        <Svg width={SIZE} height={SIZE} style={styles.picture}>
          <Polyline points={line} fill="none" stroke={color} strokeWidth={3} />
          {points.map(({ x, y }, index) => {
            const isJoined = pattern.includes(String(index));
            return (
              <Circle key={index} cx={x} cy={y} r={isJoined ? 14 : 8} fill={isJoined ? color : colors.textDisabled} />
            );
          })}
        </Svg>
      </View>
    </View>
  );
}

/**
 * Records the points that the finger touches. The pattern stays visible for a second, or until another one is started.
 */
function useDrawing({ onStart, onEnd }: Pick<PatternPadProps, 'onStart' | 'onEnd'>) {
  const [pattern, setPattern] = useState('');
  // The ref is what `join` checks and extends. The state is a copy for drawing, so a late render
  // can't lose a point.
  const drawn = useRef(''); // touch events may arrive faster than renders
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const join = ({ nativeEvent: { locationX, locationY } }: GestureResponderEvent) => {
    const index = points.findIndex(({ x, y }) => Math.hypot(x - locationX, y - locationY) < REACH);
    // A point counts once per stroke, so a pattern has at most nine digits and none twice.
    if (index < 0 || drawn.current.includes(String(index))) return;
    // Adding a number to a string appends its digit: '01' and 2 give '012'.
    drawn.current += index;
    setPattern(drawn.current);
  };
  const start = (event: GestureResponderEvent) => {
    // Without this, the timer of the previous stroke would wipe the new one while it is being
    // drawn.
    clearTimeout(timer.current);
    drawn.current = '';
    setPattern('');
    onStart();
    join(event);
  };
  const end = () => {
    // Clears just the picture. `onEnd` gets its digits from the ref, which keeps them until the
    // next start.
    timer.current = setTimeout(() => setPattern(''), RESET_MS);
    onEnd(drawn.current);
  };
  const responder = {
    onStartShouldSetResponder: () => true,
    // Keeps the gesture when another view, such as a scrolling parent, asks for it. If the system
    // takes it anyway, the stroke ends as if the finger had been lifted.
    onResponderTerminationRequest: () => false,
    onResponderGrant: start,
    onResponderMove: join,
    onResponderRelease: end,
    onResponderTerminate: end,
  };
  return { pattern, responder };
}

/**
 * The picture takes no touches, so the pad itself is the target and `locationX` and `locationY`
 * count from its corner, as `points` does.
 */
const styles = StyleSheet.create({
  frame: { alignItems: 'center', justifyContent: 'center', gap: 24, paddingVertical: 48 },
  message: { minHeight: 44, paddingHorizontal: 24, fontSize: 16, lineHeight: 22, textAlign: 'center' },
  pad: { width: SIZE, height: SIZE },
  picture: { pointerEvents: 'none' },
});

/*
 * Draws a small text box with an arrow, laid over the content next to its parent without taking
 * space or touches. It holds no state: a text starts a timer, the timer calls onEnd, and the
 * parent then clears the text.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

const SHOWN_MS = 3000;

interface BubbleProps {
  /** '' for none. */
  text: string;
  isBelow?: boolean;
  /** Called after three seconds, when the hint should disappear. Without it the hint stays. */
  onEnd?: () => void;
}

/** A short hint above or below its row. */
export function Bubble({ text, isBelow = false, onEnd }: BubbleProps) {
  const colors = useGlobalStore((state) => state.colors);
  // The effect event calls the latest onEnd, so a parent that passes a new function on each render
  // doesn't restart the timer.
  const end = useEffectEvent(() => onEnd?.());
  useEffect(() => {
    if (!text) return undefined;
    const timer = setTimeout(() => end(), SHOWN_MS);
    // Another text cancels the old timer and gets its own full 3000 ms. Unmounting cancels it too.
    return () => clearTimeout(timer);
  }, [text]);
  if (!text) return null;
  return (
    <View style={[styles.place, isBelow ? styles.below : styles.above]}>
      <View style={[styles.bubble, { backgroundColor: colors.componentGrayBg }]}>
        <Text role="status" numberOfLines={2} style={[styles.text, { color: colors.text }]}>
          {text}
        </Text>
      </View>
      <View style={[styles.arrow, { backgroundColor: colors.componentGrayBg }]} />
    </View>
  );
}

/**
 * The reversed column in `below` puts the arrow, which is rendered last, on top, where it points
 * at the row.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', right: 0, left: 0, zIndex: 2, alignItems: 'center', pointerEvents: 'none' },
  above: { bottom: '100%', marginBottom: 2 },
  below: { top: '100%', flexDirection: 'column-reverse', marginTop: 2 },
  bubble: {
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: 6,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.25)',
  },
  text: { fontSize: 12, lineHeight: 17, textAlign: 'center' },
  arrow: { width: 8, height: 8, marginVertical: -4, transform: [{ rotate: '45deg' }] },
});

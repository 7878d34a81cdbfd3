import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

const DOUBLE_TAP_MS = 400;

/**
 * Lies over a window that has just opened. The second tap of two that were meant for the button below would otherwise
 * close the window at once, or press a button of it that nobody has read yet.
 */
export function TapShield() {
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setOver(true), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);
  return isOver ? null : <View testID="tap.shield" collapsable={false} style={StyleSheet.absoluteFill} />;
}

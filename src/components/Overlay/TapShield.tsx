import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

const DOUBLE_TAP_MS = 400;

/**
 * Blocks taps for a moment after a dialog has opened. Otherwise the second tap of a double tap would close the dialog,
 * or press a button that the user hasn't read yet.
 */
export function TapShield() {
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setOver(true), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);
  return isOver ? null : <View testID="tap.shield" collapsable={false} style={StyleSheet.absoluteFill} />;
}

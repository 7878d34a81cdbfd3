import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { monotonicNow } from '@/utils/monotonicTime';

const DOUBLE_TAP_MS = 400;

/**
 * Fills the space around a dialog or a sheet, and closes it. Rendered only while that is visible: it takes no notice of
 * the second tap of two that were meant for the button below, which would close at once what the first has opened.
 */
export function Mask({ testID, onPress }: { testID?: string; onPress: () => void }) {
  const [shownAt] = useState(monotonicNow);
  return (
    <Pressable
      testID={testID}
      accessibilityRole="button"
      accessibilityLabel="点击遮罩关闭弹窗"
      onPress={() => monotonicNow() - shownAt > DOUBLE_TAP_MS && onPress()}
      style={StyleSheet.absoluteFill}
    />
  );
}

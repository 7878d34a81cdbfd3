import { Pressable, StyleSheet } from 'react-native';

/** Fills the space around a dialog or a sheet, and closes it. Rendered only while that is visible. */
export function Mask({ testID, onPress }: { testID?: string; onPress: () => void }) {
  return (
    <Pressable
      testID={testID}
      accessibilityRole="button"
      accessibilityLabel="点击遮罩关闭弹窗"
      onPress={onPress}
      style={StyleSheet.absoluteFill}
    />
  );
}

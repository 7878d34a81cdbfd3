import { Pressable, StyleSheet } from 'react-native';

interface MaskProps {
  testID?: string;
  label?: string;
  onPress: () => void;
}

/** Fills the space around a dialog or a sheet, and closes it. Rendered only while that is visible. */
export function Mask({ testID, label = '点击遮罩关闭弹窗', onPress }: MaskProps) {
  return (
    <Pressable
      testID={testID}
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={StyleSheet.absoluteFill}
    />
  );
}

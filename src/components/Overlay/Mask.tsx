import { Pressable, StyleSheet } from 'react-native';

interface MaskProps {
  testID?: string;
  label?: string;
  onPress: () => void;
}

/** The area around a dialog or sheet; a press on it closes that. Render it only while the dialog is visible. */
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

import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Pressable, ScrollView, type StyleProp, StyleSheet, Text, type TextProps, type ViewStyle } from 'react-native';
import { customAlert } from '@/components/CustomAlert';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { globalColor } from '@/components/styles';
import { allowSwipeBack } from '@/navigation/leaving';
import { useGlobalStore } from '@/stores/global';

interface ExplanationOptions {
  /** The screen whose swipe back is disabled while the dialog is open. */
  navigation?: Parameters<typeof allowSwipeBack>[0];
  title: string;
  contentText: string;
  buttonText?: string;
  onPress?: () => void;
}

/** Shows an explanation in a dialog with one button. `onPress` runs after that button has closed the dialog. */
export function showExplanation({
  navigation,
  title,
  contentText,
  buttonText = '我知道了',
  onPress,
}: ExplanationOptions): void {
  let pressed = false;
  const button = {
    text: <Text style={styles.button}>{buttonText}</Text>,
    onPress: () => {
      pressed = true;
    },
  };
  const content = (
    <ScrollView style={styles.content}>
      <Explanation text={contentText} />
    </ScrollView>
  );
  const heading = (
    <ThemedText accessibilityRole="header" style={styles.title}>
      {title}
    </ThemedText>
  );
  // In any case, since the back key also closes the dialog and the swipe back must be enabled again.
  void customAlert({ title: heading, content, buttons: [button] }).then(() => {
    allowSwipeBack(navigation, true);
    if (pressed) onPress?.();
  });
}

function Explanation({ text }: { text: string }) {
  const color = useQuietColor();
  return <Text style={[styles.contentText, { color }]}>{text}</Text>;
}

/** By default in the theme's colour. */
function ThemedText({ style, ...props }: TextProps) {
  const color = useGlobalStore((state) => state.colors.text);
  return <Text {...props} style={[{ color }, style]} />;
}

interface ExplainButtonProps extends Omit<ExplanationOptions, 'navigation' | 'onPress'> {
  text: ReactNode;
  textColor?: string;
  iconColor?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  /** Accessibility label, instead of the text. */
  accessibilityLabel?: string;
}

/** A text with an information icon; a press shows an explanation, such as the reason of a refusal. */
export function ExplainButton({
  text,
  textColor,
  iconColor,
  style,
  testID,
  accessibilityLabel,
  ...explanation
}: ExplainButtonProps) {
  const navigation = useNavigation();
  const explain = () => {
    allowSwipeBack(navigation, false);
    showExplanation({ navigation, ...explanation });
  };
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      testID={testID}
      hitSlop={10}
      onPress={explain}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, style]}
    >
      {typeof text === 'string' ? (
        <ThemedText style={[styles.text, textColor ? { color: textColor } : null]}>{text}</ThemedText>
      ) : (
        text
      )}
      <Icon name="exclamation-circle" size={14} color={iconColor ?? globalColor.activeColor.color} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  title: { marginBottom: 12, fontSize: 16, textAlign: 'center' },
  content: { flexGrow: 0, flexShrink: 1, alignSelf: 'center', maxWidth: 256 },
  contentText: { fontSize: 13, lineHeight: 22 },
  button: { fontSize: 14, color: globalColor.activeColor.color },
  row: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { fontSize: 14 },
  pressed: { opacity: 0.5 },
});

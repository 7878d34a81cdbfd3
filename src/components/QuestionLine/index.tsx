/*
 * Puts a quiet question and a coloured answer in one row, where only the answer reacts to a press.
 * The caller's `style` applies to the row and comes last, so it can override the row's own layout.
 */
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

interface QuestionLineProps {
  question: string;
  /** The pressable part. */
  answer: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A link to another form, such as "没有账号？ 立即注册". */
export function QuestionLine({ question, answer, onPress, style }: QuestionLineProps) {
  const linkColor = useGlobalStore((state) => state.colors.textLink);
  const quietColor = useQuietColor();
  // The text is 20 high, and `hitSlop` adds 12 on each side, which makes 44 to press without
  // moving the layout.
  return (
    <View style={[styles.line, style]}>
      <Text style={[styles.text, { color: quietColor }]}>{question}</Text>
      <Pressable
        accessibilityRole="button"
        hitSlop={12}
        onPress={onPress}
        style={({ pressed }) => pressed && styles.faded}
      >
        <Text style={[styles.text, { color: linkColor }]}>{answer}</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 4 },
  text: { fontSize: 14, lineHeight: 20 },
  faded: { opacity: 0.5 },
});

/*
 * Shows one question as a heading above its answer, which HtmlText turns from HTML into native
 * views. An empty answer leaves just the heading. The page grows to fill free height and still
 * fits longer content.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';
import { HtmlText } from './HtmlText';

export function Answer({ question, answer }: { question: string; answer: string }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <Text accessibilityRole="header" style={[styles.question, { color: colors.text }]}>
        {question}
      </Text>
      <HtmlText html={answer} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, gap: 16, padding: 20 },
  question: { fontSize: 18, lineHeight: 26, fontWeight: '600' },
});

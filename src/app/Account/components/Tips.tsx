/*
 * Lists hints in a quiet colour and problems in the error colour. `TipsCard` adds a heading and a
 * background around `Tips`, which can also stand alone. Both take the same `lines`, so callers can
 * write conditions straight into the array.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

interface TipsProps {
  /** `false` is left out; a `problem` is shown in red. */
  lines: (string | false | { problem: string })[];
}

/** A card with hints for the customer before an application. */
export function TipsCard({ lines }: TipsProps) {
  const { background, text } = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.card, { backgroundColor: background }]}>
      <Text style={[styles.title, { color: text }]}>温馨提示：</Text>
      <Tips lines={lines} />
    </View>
  );
}

export function Tips({ lines }: TipsProps) {
  const error = useGlobalStore((state) => state.colors.error);
  const quiet = useQuietColor();
  return (
    <View style={styles.tips}>
      {lines.map((line, index) => {
        // Drops an empty string as well as `false`. A dropped line still uses up its index, so the
        // keys of the lines after it stay the same when a condition changes.
        if (!line) return null;
        const [text, color] = typeof line === 'string' ? [line, quiet] : [line.problem, error];
        return (
          <Text key={index} style={[styles.tip, { color }]}>
            {text}
          </Text>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8, padding: 16, borderRadius: 8 },
  title: { fontSize: 14, lineHeight: 20 },
  tips: { gap: 4 },
  tip: { fontSize: 13, lineHeight: 20 },
});

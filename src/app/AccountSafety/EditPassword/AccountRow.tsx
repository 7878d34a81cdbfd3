/*
 * Shows one line of title and account name above a password form, or nothing when there is no name
 * to show.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

/** Shows the account whose password is changed. */
export function AccountRow({ title, label }: { title: string; label?: string }) {
  const color = useGlobalStore((state) => state.colors.text);
  const quietColor = useQuietColor();
  // An undefined or empty label hides the whole row, title included. The return stands after the
  // hooks, since React needs them to run in the same order at every render.
  if (!label) return null;
  return (
    <View style={styles.row}>
      <Text style={[styles.text, styles.title, { color: quietColor }]}>{title}</Text>
      <Text numberOfLines={2} style={[styles.text, styles.label, { color }]}>
        {label}
      </Text>
    </View>
  );
}

/**
 * The title keeps its width, while a long label shrinks and wraps.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 16, marginBottom: 16 },
  text: { fontSize: 14, lineHeight: 20 },
  title: { flexShrink: 0 },
  label: { flexShrink: 1, textAlign: 'right' },
});

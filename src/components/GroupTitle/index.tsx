import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** The title of a card's group, after a short bar in the primary colour. */
export function GroupTitle({ title }: { title: string }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.line}>
      <View style={[styles.bar, { backgroundColor: colors.primary }]} />
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {title}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  bar: { width: 4, height: 15, borderRadius: 2 },
  title: { flexShrink: 1, fontSize: 16 },
});

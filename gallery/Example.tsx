import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** The page of a section: a scroll view on the background colour of the app's screens. */
export function Examples({ children }: { children: ReactNode }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <ScrollView style={{ backgroundColor: colors.secondBackground }} contentContainerStyle={styles.page}>
      {children}
    </ScrollView>
  );
}

/** One widget in one state, with the name of that state. Set `height` for widgets that fill their parent. */
export function Example({ name, height, children }: { name: string; height?: number; children: ReactNode }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View>
      <Text style={[styles.name, { color: colors.textTertiary }]}>{name}</Text>
      <View style={{ height }}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { padding: 16, gap: 20 },
  name: { marginBottom: 6, fontSize: 12 },
});

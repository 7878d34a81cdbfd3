import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** The page of a section: scrolls its examples on the colour that screens have behind their cards. */
export function Examples({ children }: { children: ReactNode }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <ScrollView style={{ backgroundColor: colors.secondBackground }} contentContainerStyle={styles.page}>
      {children}
    </ScrollView>
  );
}

/** One widget in one state, under the name of that state. `height` gives widgets that fill their container one. */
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

/*
 * Puts a title, announced as a heading by screen readers, above any content, and leaves the
 * spacing between sections to the page that holds them.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

export function Section({ title, children }: { title: string; children: ReactNode }) {
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <View>
      <Text accessibilityRole="header" style={[styles.title, { color }]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ title: { marginBottom: 8, fontSize: 16, lineHeight: 22, fontWeight: '600' } });

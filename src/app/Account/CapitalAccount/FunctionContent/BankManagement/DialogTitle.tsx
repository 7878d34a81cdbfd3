/*
 * Renders a heading as centred text in the theme's colour, with the `header` role so that screen
 * readers announce it as one.
 */
import { StyleSheet, Text } from 'react-native';
import { useGlobalStore } from '@/stores/global';

export function DialogTitle({ text }: { text: string }) {
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <Text accessibilityRole="header" style={[styles.title, { color }]}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({ title: { fontSize: 17, lineHeight: 24, fontWeight: '500', textAlign: 'center' } });

/*
 * Shows a small spinner and a text side by side, both in the same quiet color.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Loading } from '.';

/** The loading indicator below the rows of a list. */
export function LoadingLine({ text = '加载中...' }: { text?: string }) {
  // Passed to Loading explicitly, since that would otherwise use the primary color.
  const color = useQuietColor();
  return (
    <View style={styles.line}>
      <Loading size="small" color={color} />
      <Text style={{ color }}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, height: 48 },
});

import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Loading } from '.';

/** Stands under the rows of a list while more of them are on their way. */
export function LoadingLine() {
  const color = useQuietColor();
  return (
    <View style={styles.line}>
      <Loading size="small" color={color} />
      <Text style={{ color }}>加载中...</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, height: 48 },
});

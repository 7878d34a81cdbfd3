import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Loading } from '.';

/** The loading indicator below the rows of a list. */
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

import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { Empty } from '@/components/Empty';

interface LoadFailedProps {
  onRetry: () => unknown;
  text?: string;
  /** The size of the picture; 0 shows only the text. */
  size?: number;
}

/** Shown when loading has failed, so that the user doesn't take it for an empty list. */
export function LoadFailed({ onRetry, text = '加载失败', size }: LoadFailedProps) {
  return (
    <View style={styles.block}>
      <View>
        <Empty description={text} size={size} />
      </View>
      <Button title="重新加载" type="secondary" size="small" onPress={onRetry} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
});

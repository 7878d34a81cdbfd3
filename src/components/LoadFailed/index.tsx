import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { Empty } from '@/components/Empty';

interface LoadFailedProps {
  onRetry: () => unknown;
  text?: string;
  /** Of the picture; 0 where there is only room for the text. */
  size?: number;
}

/** Stands where something should have been loaded, so that nobody takes a failed request for "there is none". */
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

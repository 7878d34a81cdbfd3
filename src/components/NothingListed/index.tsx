import { StyleSheet, View } from 'react-native';
import { Empty } from '@/components/Empty';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';

interface NothingListedProps {
  isLoading: boolean;
  /** A list has come, and it is empty. */
  isReady: boolean;
  text: string;
  onRetry: () => unknown;
}

/** In place of a list without rows: there are none, they are on their way, or they could not be loaded. */
export function NothingListed({ isLoading, isReady, text, onRetry }: NothingListedProps) {
  return (
    <View style={styles.block}>
      {isReady && <Empty description={text} />}
      {!isReady && isLoading && <Loading />}
      {!isReady && !isLoading && <LoadFailed onRetry={onRetry} />}
    </View>
  );
}

const styles = StyleSheet.create({ block: { minHeight: 220, justifyContent: 'center' } });

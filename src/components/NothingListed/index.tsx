import { StyleSheet, Text, View } from 'react-native';
import { Empty } from '@/components/Empty';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';

interface NothingListedProps {
  isLoading: boolean;
  /** The list has been loaded and is empty. */
  isReady: boolean;
  text: string;
  /** Below the loading indicator. */
  loadingText?: string;
  onRetry: () => unknown;
}

/** Shown instead of an empty list: nothing found, loading, or failed. */
export function NothingListed({ isLoading, isReady, text, loadingText, onRetry }: NothingListedProps) {
  const color = useQuietColor();
  return (
    <View style={styles.block}>
      {isReady && <Empty description={text} />}
      {!isReady && isLoading && <Loading />}
      {!isReady && isLoading && loadingText && <Text style={[styles.text, { color }]}>{loadingText}</Text>}
      {!isReady && !isLoading && <LoadFailed onRetry={onRetry} />}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { minHeight: 220, justifyContent: 'center' },
  text: { marginTop: 8, textAlign: 'center' },
});

import { StyleSheet } from 'react-native';
import { Link } from '@/components/Link';

/** Shown instead of a field whose options couldn't be loaded. */
export const RetryLink = ({ onRetry }: { onRetry: () => unknown }) => (
  <Link handlePress={() => void onRetry()} style={styles.text}>
    加载失败，点击重试
  </Link>
);

const styles = StyleSheet.create({ text: { fontSize: 14, textAlign: 'right' } });

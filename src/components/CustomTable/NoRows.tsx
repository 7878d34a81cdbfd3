/*
 * Fills the place of the rows with a loading sign, a retry or a text, one at a time. Loading goes
 * before failure, and failure before the text, so a failed request doesn't look like an empty
 * result.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';
import { useGlobalStore } from '@/stores/global';

interface NoRowsProps {
  loading: boolean;
  /** A text, or an element of its own. */
  text: ReactNode;
  /** Given when loading has failed. */
  onRetry?: () => unknown;
}

/** Below the headings of a table without rows. */
export function NoRows({ loading, text, onRetry }: NoRowsProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // React Native accepts bare strings only inside `Text`, so a string is wrapped; an element
  // brings its own look.
  const title = typeof text === 'string' ? <Text style={[styles.text, { color: quietColor }]}>{text}</Text> : text;
  return (
    <View style={[styles.noRows, { backgroundColor: colors.background }]}>
      {loading && <Loading />}
      {!loading && onRetry && <LoadFailed size={0} onRetry={onRetry} />}
      {!loading && !onRetry && title}
    </View>
  );
}

const styles = StyleSheet.create({
  noRows: { paddingVertical: 30, borderBottomLeftRadius: 5, borderBottomRightRadius: 5 },
  text: { fontSize: 14, textAlign: 'center' },
});

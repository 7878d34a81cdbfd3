/*
 * Covers its children with an opaque layer and a spinner while they load. The children are
 * rendered in the same place in both states, which is why React keeps them, and are made
 * transparent and hidden from screen readers meanwhile.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Loading } from '@/components/Loading';
import { useGlobalStore } from '@/stores/global';

interface SkeletonLoaderProps {
  loading?: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * Applied after the opacity, so an opacity given here would undo the hiding.
   */
  contentStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A placeholder over content that is loading. The content stays mounted and keeps its state and scroll position. */
export function SkeletonLoader({ loading = false, style, contentStyle, children }: SkeletonLoaderProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.block, style]}>
      <View aria-hidden={loading} style={[styles.block, { opacity: loading ? 0 : 1 }, contentStyle]}>
        {children}
      </View>
      {loading && (
        <View style={[StyleSheet.absoluteFill, styles.cover, { backgroundColor: colors.background }]}>
          <Loading />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { flex: 1 },
  cover: { alignItems: 'center', justifyContent: 'center' },
});

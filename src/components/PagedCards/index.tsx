import type { ReactNode } from 'react';
import { useEffect, useRef, useState } from 'react';
import { Animated, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Loading } from '@/components/Loading';
import { Pager } from '@/components/Pager';
import { useGlobalStore } from '@/stores/global';

interface PagedCardsProps<Item> {
  items: readonly Item[];
  /** Cards side by side on a page. */
  columns: number;
  keyOf: (item: Item) => string;
  renderItem: (item: Item) => ReactNode;
  /** Shows a loading indicator instead of the cards. */
  loading?: boolean;
  /** False: no dots. */
  showIndicator?: boolean;
  indicatorActiveColor?: string;
  indicatorInactiveColor?: string;
  /** The style of the row of dots. */
  indicatorStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  /** The style of each card's place. */
  itemStyle?: StyleProp<ViewStyle>;
}

/** Cards on pages that the user swipes through, with a dot for each page. */
export function PagedCards<Item>({
  items,
  columns,
  keyOf,
  renderItem,
  loading = false,
  showIndicator = true,
  indicatorActiveColor,
  indicatorInactiveColor,
  indicatorStyle,
  style,
  itemStyle,
}: PagedCardsProps<Item>) {
  const colors = useGlobalStore((state) => state.colors);
  const [index, setIndex] = useState(0);
  const pageCount = Math.ceil(items.length / columns);
  const front = Math.min(index, Math.max(pageCount - 1, 0));
  const emptyPlaces = pageCount * columns - items.length;
  if (loading) return <Loading size="large" style={[styles.loading, style]} />;
  return (
    <View style={[styles.cards, style]}>
      <Pager
        fitsPages
        pageCount={pageCount}
        index={front}
        onIndexChange={setIndex}
        renderPage={(page) => (
          <View style={styles.page}>
            {items.slice(page * columns, (page + 1) * columns).map((item) => (
              <View key={keyOf(item)} style={[styles.cell, itemStyle]}>
                {renderItem(item)}
              </View>
            ))}
            {page === pageCount - 1 && <View style={{ flex: emptyPlaces }} />}
          </View>
        )}
      />
      {showIndicator && pageCount > 1 && (
        <View style={[styles.dots, indicatorStyle]}>
          {Array.from({ length: pageCount }, (_, page) => (
            <Dot
              key={page}
              isFront={page === front}
              frontColor={indicatorActiveColor ?? colors.textTertiary}
              color={indicatorInactiveColor ?? colors.opacity25}
            />
          ))}
        </View>
      )}
    </View>
  );
}

/** Grows and changes its colour when its page comes to the front. */
function Dot({ isFront, frontColor, color }: { isFront: boolean; frontColor: string; color: string }) {
  const [progress] = useState(() => new Animated.Value(isFront ? 1 : 0));
  const wasFront = useRef(isFront);
  useEffect(() => {
    if (isFront === wasFront.current) return;
    wasFront.current = isFront;
    // Not by the native driver, which can't change widths.
    Animated.timing(progress, { toValue: isFront ? 1 : 0, duration: 300, useNativeDriver: false }).start();
  }, [progress, isFront]);
  const width = progress.interpolate({ inputRange: [0, 1], outputRange: [4, 12] });
  const backgroundColor = progress.interpolate({ inputRange: [0, 1], outputRange: [color, frontColor] });
  return <Animated.View style={[styles.dot, { width, backgroundColor }]} />;
}

const styles = StyleSheet.create({
  cards: { marginHorizontal: -4 }, // aligns the outer cards with the content above and below
  page: { flexDirection: 'row' },
  cell: { flex: 1, paddingHorizontal: 4 },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 8, paddingTop: 8 },
  dot: { height: 4, borderRadius: 2 },
  loading: { minHeight: 120 },
});

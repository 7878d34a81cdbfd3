import type { ReactNode } from 'react';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pager } from '@/components/Pager';
import { useGlobalStore } from '@/stores/global';

interface PagedCardsProps<Item> {
  items: readonly Item[];
  /** Cards side by side on a page. */
  columns: number;
  keyOf: (item: Item) => string;
  renderItem: (item: Item) => ReactNode;
}

/** Cards on pages that the user swipes through, with a dot for each page. */
export function PagedCards<Item>({ items, columns, keyOf, renderItem }: PagedCardsProps<Item>) {
  const colors = useGlobalStore((state) => state.colors);
  const [index, setIndex] = useState(0);
  const pageCount = Math.ceil(items.length / columns);
  const front = Math.min(index, Math.max(pageCount - 1, 0));
  const emptyPlaces = pageCount * columns - items.length;
  return (
    <View style={styles.cards}>
      <Pager
        fitsPages
        pageCount={pageCount}
        index={front}
        onIndexChange={setIndex}
        renderPage={(page) => (
          <View style={styles.page}>
            {items.slice(page * columns, (page + 1) * columns).map((item) => (
              <View key={keyOf(item)} style={styles.cell}>
                {renderItem(item)}
              </View>
            ))}
            {page === pageCount - 1 && <View style={{ flex: emptyPlaces }} />}
          </View>
        )}
      />
      {pageCount > 1 && (
        <View style={styles.dots}>
          {Array.from({ length: pageCount }, (_, page) => (
            <View
              key={page}
              style={[
                styles.dot,
                { backgroundColor: colors.border },
                page === front && [styles.frontDot, { backgroundColor: colors.textTertiary }],
              ]}
            />
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { marginHorizontal: -4 }, // aligns the outer cards with the content above and below
  page: { flexDirection: 'row' },
  cell: { flex: 1, paddingHorizontal: 4 },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 8, paddingTop: 8 },
  dot: { width: 4, height: 4, borderRadius: 2 },
  frontDot: { width: 12 },
});

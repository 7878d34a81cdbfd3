import type { ReactElement, ReactNode, Ref } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface RecordListProps<Item> {
  ref: Ref<FlatList>;
  items: Item[];
  renderItem: (item: Item) => ReactElement;
  emptyText: string;
  footer: ReactNode;
}

/** What the console has recorded, one row each, with a line about all of it below. */
export function RecordList<Item extends { id: string }>(props: RecordListProps<Item>) {
  const { ref, items, renderItem, emptyText, footer } = props;
  const colors = useGlobalStore((state) => state.colors);
  return (
    <>
      <FlatList
        ref={ref as Ref<FlatList<Item>>}
        data={items}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => renderItem(item)}
        initialNumToRender={10}
        maxToRenderPerBatch={5}
        updateCellsBatchingPeriod={100}
        windowSize={5}
        ListEmptyComponent={<Text style={[styles.empty, { color: colors.textTertiary }]}>{emptyText}</Text>}
      />
      <View style={[styles.footer, { borderTopColor: colors.border }]}>{footer}</View>
    </>
  );
}

const styles = StyleSheet.create({
  empty: { paddingVertical: 48, textAlign: 'center' },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
});

import { Fragment, type ReactElement, type ReactNode, type Ref } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface RecordListProps<Item> {
  ref: Ref<ScrollView>;
  items: Item[];
  renderItem: (item: Item) => ReactElement;
  emptyText: string;
  footer: ReactNode;
}

/**
 * A list of records with a summary below. It isn't virtualized: there are few rows, and a virtualized list can't scroll
 * to its end before all rows are measured.
 */
export function RecordList<Item extends { id: string }>(props: RecordListProps<Item>) {
  const { ref, items, renderItem, emptyText, footer } = props;
  const colors = useGlobalStore((state) => state.colors);
  return (
    <>
      <ScrollView ref={ref}>
        {items.length === 0 && <Text style={[styles.empty, { color: colors.textTertiary }]}>{emptyText}</Text>}
        {items.map((item) => (
          <Fragment key={item.id}>{renderItem(item)}</Fragment>
        ))}
      </ScrollView>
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

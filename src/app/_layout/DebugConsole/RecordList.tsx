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
 * What the console has recorded, one row each, with a line about all of it below. There are few enough to render them
 * all; a list that renders only some can't be scrolled to its end before it has measured every row.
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

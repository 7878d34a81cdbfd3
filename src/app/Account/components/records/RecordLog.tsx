import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { PagedList } from '@/components/PagedList';
import type { PagedRows } from '@/components/PagedList/usePagedList';
import { useGlobalStore } from '@/stores/global';

interface RecordLogProps<Row> {
  title: string;
  /** Under the title. */
  filterBar?: ReactNode;
  /** Above the list, where it stays. */
  above?: ReactNode;
  /** On top of the cards, with which it scrolls. */
  summary?: ReactElement | null;
  list: PagedRows<Row>;
  /** Names a filter of the phone's own: other records are read from the top. */
  filterKey?: string;
  emptyText: string;
  endText?: string;
  renderRecord: (row: Row) => ReactElement;
}

/** The page of every log of an account: its filters, and one card for each record. */
export function RecordLog<Row>({
  title,
  filterBar,
  above,
  summary,
  filterKey,
  renderRecord,
  ...list
}: RecordLogProps<Row>) {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader isBack leftComponent={title} bottomComponent={filterBar} />
      {above}
      <PagedList
        key={filterKey}
        {...list}
        ListHeaderComponent={summary}
        contentContainerStyle={styles.records}
        renderItem={({ item }) => renderRecord(item)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  records: { gap: 12, padding: 12 },
});

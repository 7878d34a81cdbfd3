import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { PagedList } from '@/components/PagedList';
import type { PagedRows } from '@/components/PagedList/usePagedList';
import { useGlobalStore } from '@/stores/global';

interface RecordLogProps<Row> {
  title: string;
  /** Below the title. */
  filterBar?: ReactNode;
  /** Above the list; doesn't scroll. */
  above?: ReactNode;
  /** Above the first card; scrolls with the list. */
  summary?: ReactElement | null;
  list: PagedRows<Row>;
  /** Changes with a filter that is applied on the phone; resets the scroll position. */
  filterKey?: string;
  emptyText: string;
  endText?: string;
  renderRecord: (row: Row) => ReactElement;
}

/** The page of all account logs: filters, and a card for each record. */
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
        ListHeaderComponent={summary && <View style={styles.record}>{summary}</View>}
        contentContainerStyle={styles.records}
        renderItem={({ item }) => <View style={styles.record}>{renderRecord(item)}</View>}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  records: { padding: 12 },
  // not as a `gap` of the list, which wouldn't count that for rows out of view
  record: { paddingBottom: 12 },
});

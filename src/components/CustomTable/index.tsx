import { type ReactElement, useRef, useState } from 'react';
import { FlatList, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { LoadingLine } from '@/components/Loading/LoadingLine';
import { rowKeys } from '@/components/PagedList/rowKeys';
import type { PagedRows } from '@/components/PagedList/usePagedList';
import { useInsets } from '@/platform/useInsets';
import { FooterLine } from './FooterLine';
import { HeaderRow } from './HeaderRow';
import { NoRows } from './NoRows';
import { TableRow } from './TableRow';
import type { TableActionButton, TableColumn } from './types';

export type { TableActionButton, TableColumn };

interface CustomTableProps<Row> {
  columns: readonly TableColumn<Row>[];
  /** The result of `usePagedList`. Replaces `data`, `uniqueKey`, `loading`, `hasMore` and `onPageChange`. */
  list?: PagedRows<Row>;
  data?: readonly Row[];
  /** The key by which a row keeps its open action bar when the data changes. */
  uniqueKey?: string | ((row: Row, index: number) => string | number);
  /** The least height of a row. */
  rowHeight?: number;
  loading?: boolean;
  noDataTitle?: string;
  hasMore?: boolean;
  /** Loads the next rows. */
  onPageChange?: () => unknown;
  /** Replaces the table's own "load more" line. */
  ListFooterComponent?: ReactElement | null;
  actionButtons?: readonly TableActionButton<Row>[];
  handlePress?: (row: Row) => void;
  /** Rows for which it returns false ignore presses. */
  canSwipeRow?: (row: Row) => boolean;
  style?: StyleProp<ViewStyle>;
  headerRadius?: boolean;
  headerStyle?: StyleProp<ViewStyle>;
  headerTextStyle?: StyleProp<TextStyle>;
  styles?: { header?: StyleProp<ViewStyle> };
  /** Turns off the table's own scrolling, for a page that scrolls as a whole. */
  noScrollEnabled?: boolean;
  isFromMainTab?: boolean;
}

/** The table of the record screens. A press on a row opens its actions below it. */
export function CustomTable<Row extends object>({
  columns,
  list,
  data = list?.rows ?? [],
  uniqueKey = 'instrumentId',
  rowHeight = 58,
  loading = list !== undefined && list.state !== 'idle' && list.state !== 'failed',
  noDataTitle = '暂无数据',
  hasMore = list?.hasMore ?? false,
  onPageChange = list?.loadMore,
  ListFooterComponent,
  actionButtons = [],
  handlePress,
  canSwipeRow = () => true,
  style,
  headerRadius = false,
  headerStyle,
  headerTextStyle,
  styles: ownStyles,
  noScrollEnabled = false,
  isFromMainTab = false,
}: CustomTableProps<Row>) {
  const body = useRef<FlatList<Row>>(null);
  const { bottom } = useInsets();
  const [openKey, setOpenKey] = useState<string | null>(null);

  const retry = list?.state === 'failed' ? list.retry : undefined;
  const footer = () => {
    if (retry) return data.length > 0 ? <FooterLine text="加载失败，点击重试" onPress={retry} /> : null;
    if (ListFooterComponent) return ListFooterComponent;
    if (!hasMore || !onPageChange) return null;
    if (loading) return data.length > 0 ? <LoadingLine /> : null;
    return <FooterLine text="加载更多" onPress={onPageChange} />;
  };
  const keys = list && rowKeys(data, list.idOf);
  const keyOf = (row: Row, index: number) => keys?.[index] ?? rowKey({ row, index, uniqueKey });
  const canPress = (row: Row) => (actionButtons.length > 0 || handlePress !== undefined) && canSwipeRow(row);
  const press = (row: Row, key: string, index: number) => {
    handlePress?.(row);
    if (actionButtons.length === 0) return;
    setOpenKey(key === openKey ? null : key);
    // The actions of the last row open below the visible area: scrolls there once they are rendered.
    if (index === data.length - 1) setTimeout(() => body.current?.scrollToEnd({ animated: true }), 150);
  };

  return (
    <View style={[styles.table, !isFromMainTab && styles.spaced, style]}>
      <HeaderRow
        columns={columns}
        rounded={headerRadius}
        style={ownStyles?.header}
        cellStyle={headerStyle}
        textStyle={headerTextStyle}
      />
      <FlatList
        ref={body}
        style={styles.body}
        contentContainerStyle={!noScrollEnabled && { paddingBottom: Math.max(bottom, 8) + 20 }}
        data={data}
        extraData={openKey}
        keyExtractor={keyOf}
        renderItem={({ item, index }) => {
          const key = keyOf(item, index);
          return (
            <TableRow
              row={item}
              index={index}
              columns={columns}
              height={rowHeight}
              onPress={canPress(item) ? () => press(item, key, index) : undefined}
              actionButtons={actionButtons}
              open={key === openKey}
              onActionDone={() => setOpenKey((current) => (current === key ? null : current))}
            />
          );
        }}
        ListEmptyComponent={<NoRows loading={loading} text={noDataTitle} onRetry={retry} />}
        ListFooterComponent={footer()}
        scrollEnabled={!noScrollEnabled}
        initialNumToRender={15}
        maxToRenderPerBatch={15}
        windowSize={10}
      />
    </View>
  );
}

interface RowKey<Row> {
  row: Row;
  index: number;
  uniqueKey: NonNullable<CustomTableProps<Row>['uniqueKey']>;
}

function rowKey<Row extends object>({ row, index, uniqueKey }: RowKey<Row>): string {
  if (typeof uniqueKey === 'function') return String(uniqueKey(row, index));
  return String((row as Record<string, unknown>)[uniqueKey] ?? index);
}

const styles = StyleSheet.create({
  // as high as its rows, up to the free height of the screen; then the rows scroll
  table: { flexShrink: 1 },
  spaced: { marginBottom: 12 },
  body: { flexGrow: 0, flexShrink: 1 },
});

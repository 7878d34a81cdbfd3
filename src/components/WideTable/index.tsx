import { type ReactNode, useDeferredValue, useState } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { ActionBar } from '@/components/CustomTable/ActionBar';
import { FooterLine } from '@/components/CustomTable/FooterLine';
import { NoRows } from '@/components/CustomTable/NoRows';
import type { TableActionButton } from '@/components/CustomTable/types';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuoteSocket } from '@/components/hooks/useQuoteSocket';
import { useEndInView, useRowsNearView } from '@/components/PageScroll';
import { Block, HEADER_HEIGHT, ROW_HEIGHT, type WideColumn } from './Block';
import { columnPages } from './columnPages';
import { SidewaysPages } from './SidewaysPages';

export type { WideColumn };

interface WideTableProps<Row> {
  columns: readonly WideColumn<Row>[];
  rows: readonly Row[];
  idOf: (row: Row) => string;
  /** A press on a row opens them below it. */
  actionButtons?: readonly TableActionButton<Row>[];
  /** The number of rows at first, and added with each press on "load more". */
  pageSize?: number;
  /** The first column stays visible while the user swipes through the others. */
  fixedFirstColumn?: boolean;
  /** False: the other columns share the visible width. */
  horizontalScrollEnabled?: boolean;
  /** Adds rows whenever the end is near, instead of "load more". */
  autoLoadMore?: boolean;

  // Unused, and stay: the following options.

  /** False: the columns scroll freely instead of page by page. */
  enableHorizontalSnap?: boolean;
  /** Small arrows next to the headings show where there are more columns. */
  showScrollHintArrows?: boolean;
  /** For the header and each row. */
  rowHeight?: number;
  style?: StyleProp<ViewStyle>;
  /** A table without rows is still loading. */
  loading?: boolean;
  noDataTitle?: ReactNode;
  handlePress?: (row: Row) => void;
  /** Rows for which it returns false ignore presses. */
  canSwipeRow?: (row: Row) => boolean;
  /** How far below the visible area the end may be for that. */
  onEndReachedThreshold?: number;
  /** The number of rows on the server, when `rows` are only the first ones. */
  total?: number;
  /** Called with the number of rows that are now needed, again until they are there. */
  onPageChange?: (count: number) => void;
  /** Below the last row. */
  ListFooterComponent?: ReactNode;
  /** Keeps the space of the rows without rendering them, for a table that is hidden. */
  renderSuspended?: boolean;
  /** The path of the older quote socket, for rows that nothing else keeps live. */
  webSocketUrl?: string;
}

/** A table that is wider than the phone, on a page that scrolls as a whole and has a padding of 12. */
export function WideTable<Row extends object>({
  columns,
  rows,
  idOf,
  actionButtons = [],
  pageSize = 10,
  fixedFirstColumn = true,
  horizontalScrollEnabled = true,
  enableHorizontalSnap = true,
  showScrollHintArrows = fixedFirstColumn,
  rowHeight: ownHeight,
  style,
  loading = false,
  noDataTitle = '暂无数据',
  handlePress,
  canSwipeRow,
  autoLoadMore = false,
  onEndReachedThreshold,
  total = 0,
  onPageChange,
  ListFooterComponent,
  renderSuspended = false,
  webSocketUrl,
}: WideTableProps<Row>) {
  const [pages, setPages] = useState(1);
  const [openId, setOpenId] = useState<string | null>(null);
  const [visibleWidth, setVisibleWidth] = useState(0);
  // Deferred, so that updates of many rows don't interrupt scrolling.
  const shown = useDeferredValue(rows).slice(0, pages * pageSize);
  const openIndex = shown.findIndex((row) => idOf(row) === openId);
  const openRow = shown[openIndex];
  const textScale = Math.max(1, useWindowDimensions().fontScale);
  const rowHeight = ownHeight ?? ROW_HEIGHT * textScale;
  const headerHeight = ownHeight ?? HEADER_HEIGHT * textScale;
  const { start, first, end } = useRowsNearView({ count: shown.length, rowHeight });
  const hasMore = shown.length < Math.max(rows.length, total);
  useQuoteSocket(
    webSocketUrl,
    webSocketUrl ? rows.map((row: Row & { instrumentId?: string }) => row.instrumentId) : [],
  );

  const fixed = fixedFirstColumn ? columns.slice(0, 1) : [];
  const others = columns.slice(fixed.length);
  const isSnapping = horizontalScrollEnabled && enableHorizontalSnap;
  const columnGroups = isSnapping ? columnPages(others, visibleWidth) : [others];
  const groupWidth = isSnapping || !horizontalScrollEnabled ? visibleWidth : Math.max(visibleWidth, widthOf(others));

  const hasActions = actionButtons.length > 0;
  const press = (row: Row) => {
    handlePress?.(row);
    if (hasActions) setOpenId(idOf(row) === openId ? null : idOf(row));
  };
  const loadMore = () => {
    const next = Math.floor(shown.length / pageSize) + 1;
    setPages(next);
    onPageChange?.(next * pageSize);
  };

  const block = (blockColumns: readonly WideColumn<Row>[], width: number) => (
    <Block
      key={blockColumns[0]?.dataIndex as string}
      columns={blockColumns}
      width={width}
      rows={shown}
      first={renderSuspended ? 0 : first}
      end={renderSuspended ? 0 : end}
      headerHeight={headerHeight}
      rowHeight={rowHeight}
      idOf={idOf}
      openIndex={openIndex}
      hasActions={hasActions}
      onPress={hasActions || handlePress ? press : undefined}
      canPress={canSwipeRow}
    />
  );
  return (
    <View style={style}>
      <View ref={start} collapsable={false} />
      <View style={styles.blocks}>
        {fixed.length > 0 && block(fixed, widthOf(fixed))}
        <View style={styles.rest} onLayout={({ nativeEvent }) => setVisibleWidth(nativeEvent.layout.width)}>
          {visibleWidth > 0 && (
            <SidewaysPages
              width={visibleWidth}
              contentWidth={columnGroups.length * groupWidth}
              isSnapping={isSnapping}
              hasArrows={showScrollHintArrows}
            >
              {columnGroups.map((group) => block(group, groupWidth))}
            </SidewaysPages>
          )}
        </View>
      </View>
      {openRow && (
        <View style={[styles.actions, { top: headerHeight + (openIndex + 1) * rowHeight }]}>
          <OpenActions key={openId} row={openRow} buttons={actionButtons} />
        </View>
      )}
      {rows.length === 0 && <NoRows loading={loading} text={noDataTitle} />}
      {hasMore && !autoLoadMore && <FooterLine text="加载更多" onPress={loadMore} />}
      {hasMore && autoLoadMore && (
        <View style={styles.end}>
          {!renderSuspended && <End rowCount={shown.length} threshold={onEndReachedThreshold} onInView={loadMore} />}
        </View>
      )}
      {!hasMore && ListFooterComponent}
    </View>
  );
}

const widthOf = (columns: readonly { width: number }[]) => columns.reduce((sum, { width }) => sum + width, 0);

function OpenActions<Row>({ row, buttons }: { row: Row; buttons: readonly TableActionButton<Row>[] }) {
  const { run, pending } = usePendingAction((button: TableActionButton<Row>) => button.onPress(row));
  return <ActionBar row={row} buttons={buttons} pending={pending} onPress={(button) => void run(button)} />;
}

interface EndProps {
  rowCount: number;
  threshold?: number;
  onInView: () => void;
}

function End({ rowCount, threshold, onInView }: EndProps) {
  const end = useEndInView(onInView, rowCount, threshold);
  return <View ref={end} collapsable={false} />;
}

const styles = StyleSheet.create({
  blocks: { flexDirection: 'row' },
  rest: { flex: 1, minWidth: 0 },
  actions: { position: 'absolute', left: 0, right: 0 },
  end: { height: 16 },
});

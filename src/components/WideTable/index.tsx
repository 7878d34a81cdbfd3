import { type ReactNode, useDeferredValue, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { ACTION_BAR_HEIGHT, ActionBar } from '@/components/CustomTable/ActionBar';
import { FooterLine } from '@/components/CustomTable/FooterLine';
import { Title } from '@/components/CustomTable/HeaderRow';
import { Cell } from '@/components/CustomTable/TableRow';
import type { TableActionButton, TableColumn } from '@/components/CustomTable/types';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { useRowsNearView } from '@/components/PageScroll';
import { columnPages } from './columnPages';

/** `width` is the approximate minimum; columns share the remaining space. */
export type WideColumn<Row> = TableColumn<Row> & { width: number };

interface WideTableProps<Row> {
  /** The first column stays visible while the user swipes through the others. */
  columns: readonly WideColumn<Row>[];
  rows: readonly Row[];
  idOf: (row: Row) => string;
  actionButtons?: readonly TableActionButton<Row>[];
  /** The number of rows at first, and added with each press on "load more". */
  pageSize?: number;
}

const HEADER_HEIGHT = 40;
const ROW_HEIGHT = 58;

/**
 * A table that is wider than the phone, on a page that scrolls as a whole and has a padding of 12. A press on a row
 * opens its actions below it.
 */
export function WideTable<Row extends object>({
  columns: [firstColumn, ...columns],
  rows,
  idOf,
  actionButtons = [],
  pageSize = 10,
}: WideTableProps<Row>) {
  const [pages, setPages] = useState(1);
  const [openId, setOpenId] = useState<string | null>(null);
  const [visibleWidth, setVisibleWidth] = useState(0);
  // Deferred, so that updates of many rows don't interrupt scrolling.
  const shown = useDeferredValue(rows).slice(0, pages * pageSize);
  const openIndex = shown.findIndex((row) => idOf(row) === openId);
  const openRow = shown[openIndex];
  const { start, first, end } = useRowsNearView({ count: shown.length, rowHeight: ROW_HEIGHT });

  const block = (blockColumns: readonly WideColumn<Row>[], width: number) => (
    <Block
      key={blockColumns[0]?.dataIndex as string}
      columns={blockColumns}
      width={width}
      rows={shown}
      first={first}
      end={end}
      idOf={idOf}
      openIndex={openIndex}
      onPress={actionButtons.length > 0 ? (id) => setOpenId(id === openId ? null : id) : undefined}
    />
  );
  return (
    <View>
      <View ref={start} collapsable={false} />
      <View style={styles.blocks}>
        {firstColumn && block([firstColumn], firstColumn.width)}
        <View style={styles.rest} onLayout={({ nativeEvent }) => setVisibleWidth(nativeEvent.layout.width)}>
          {visibleWidth > 0 && (
            <SidewaysPages width={visibleWidth}>
              {columnPages(columns, visibleWidth).map((page) => block(page, visibleWidth))}
            </SidewaysPages>
          )}
        </View>
      </View>
      {openRow && (
        <View style={[styles.actions, { top: HEADER_HEIGHT + (openIndex + 1) * ROW_HEIGHT }]}>
          <OpenActions key={openId} row={openRow} buttons={actionButtons} />
        </View>
      )}
      {shown.length < rows.length && <FooterLine text="加载更多" onPress={() => setPages(pages + 1)} />}
    </View>
  );
}

interface BlockProps<Row> {
  columns: readonly WideColumn<Row>[];
  width: number;
  rows: readonly Row[];
  /** Only rows from `first` (inclusive) to `end` (exclusive) are rendered. */
  first: number;
  end: number;
  idOf: (row: Row) => string;
  openIndex: number;
  /** Undefined for rows that can't be pressed. */
  onPress?: (id: string) => void;
}

/** Some columns of all rows. All blocks have the same row height, so that their rows are aligned. */
function Block<Row>({ columns, width, rows, first, end, idOf, openIndex, onPress }: BlockProps<Row>) {
  const color = useQuietColor();
  const heightOf = (from: number, to: number) =>
    Math.max(0, to - from) * ROW_HEIGHT + (openIndex >= from && openIndex < to ? ACTION_BAR_HEIGHT : 0);
  const cellStyle = ({ width: share, position = 'center' }: WideColumn<Row>) => [
    styles.cell,
    { flexGrow: share, alignItems: position === 'left' ? ('flex-start' as const) : position },
  ];
  return (
    <View style={{ width }}>
      <View style={[styles.row, styles.header]}>
        {columns.map((column, index) => (
          <View key={index} style={cellStyle(column)}>
            <Title title={column.title} textStyle={{ fontSize: 13, lineHeight: 18, color }} />
          </View>
        ))}
      </View>
      <View style={{ height: heightOf(0, first) }} />
      {rows.slice(first, end).map((row, place) => {
        const index = first + place;
        const isOpen = index === openIndex;
        const id = idOf(row);
        const cells = columns.map((column, columnIndex) => (
          <View key={columnIndex} style={cellStyle(column)}>
            <Cell row={row} index={index} column={column} />
          </View>
        ));
        if (!onPress) {
          return (
            <View key={id} style={styles.row}>
              {cells}
            </View>
          );
        }
        return (
          <Pressable
            key={id}
            style={({ pressed }) => [styles.row, isOpen && styles.open, pressed && styles.pressed]}
            aria-expanded={isOpen}
            onPress={() => onPress(id)}
          >
            {cells}
          </Pressable>
        );
      })}
      <View style={{ height: heightOf(end, rows.length) }} />
    </View>
  );
}

/** Horizontal pages, with small arrows next to the headings when there are more. */
function SidewaysPages({ width, children }: { width: number; children: ReactNode[] }) {
  const color = useQuietColor();
  const [page, setPage] = useState(0);
  return (
    <>
      <ScrollView
        horizontal
        pagingEnabled
        nestedScrollEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => setPage(Math.round(nativeEvent.contentOffset.x / width))}
      >
        {children}
      </ScrollView>
      {page > 0 && (
        <View style={[styles.hint, styles.left]}>
          <Icon name="chevron-thin-left" size={10} color={color} />
        </View>
      )}
      {page < children.length - 1 && (
        <View style={[styles.hint, styles.right]}>
          <Icon name="chevron-thin-right" size={10} color={color} />
        </View>
      )}
    </>
  );
}

function OpenActions<Row>({ row, buttons }: { row: Row; buttons: readonly TableActionButton<Row>[] }) {
  const { run, pending } = usePendingAction((button: TableActionButton<Row>) => button.onPress(row));
  return <ActionBar row={row} buttons={buttons} pending={pending} onPress={(button) => void run(button)} />;
}

const styles = StyleSheet.create({
  blocks: { flexDirection: 'row' },
  rest: { flex: 1, minWidth: 0 },
  row: { flexDirection: 'row', alignItems: 'center', height: ROW_HEIGHT },
  header: { height: HEADER_HEIGHT },
  open: { height: ROW_HEIGHT + ACTION_BAR_HEIGHT, paddingBottom: ACTION_BAR_HEIGHT },
  pressed: { opacity: 0.5 },
  cell: { flexBasis: 0, minWidth: 0, justifyContent: 'center', paddingHorizontal: 4 },
  actions: { position: 'absolute', left: 0, right: 0 },
  hint: { position: 'absolute', top: 0, height: HEADER_HEIGHT, justifyContent: 'center', pointerEvents: 'none' },
  left: { left: -8 },
  right: { right: -11 },
});

/*
 * Draws a vertical strip of a table: the header and the rows for some of its columns. WideTable
 * puts several strips side by side and gives them the same rows, heights, range and open index,
 * which keeps their lines level. Rows outside the range are replaced by two spacers of the same
 * height, so scrolling doesn't change the height of the strip. An open row leaves a gap below it,
 * where the table lays its action buttons.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { ACTION_BAR_HEIGHT } from '@/components/CustomTable/ActionBar';
import { Title } from '@/components/CustomTable/HeaderRow';
import { Cell } from '@/components/CustomTable/TableRow';
import type { TableColumn } from '@/components/CustomTable/types';
import { useQuietColor } from '@/components/hooks/useQuietColor';

/** `width` is the approximate minimum; columns share the remaining space. */
export type WideColumn<Row> = TableColumn<Row> & { width: number };

export const HEADER_HEIGHT = 40;
export const ROW_HEIGHT = 58;

interface BlockProps<Row> {
  columns: readonly WideColumn<Row>[];
  width: number;
  rows: readonly Row[];
  /** Only rows from `first` (inclusive) to `end` (exclusive) are rendered. */
  first: number;
  end: number;
  headerHeight: number;
  rowHeight: number;
  idOf: (row: Row) => string;
  /**
   * The position in `rows`, not in the rendered part; -1 when no row is open.
   */
  openIndex: number;
  /** A press opens a row. */
  hasActions: boolean;
  /** Undefined for rows that can't be pressed. */
  onPress?: (row: Row) => void;
  canPress?: (row: Row) => boolean;
}

/** Some columns of all rows. All blocks have the same row height, so that their rows are aligned. */
export function Block<Row>({
  columns,
  width,
  rows,
  first,
  end,
  headerHeight,
  rowHeight,
  idOf,
  openIndex,
  hasActions,
  onPress,
  canPress,
}: BlockProps<Row>) {
  const color = useQuietColor();
  // The height of the rows from `from` to before `to`, with the action bar if the open row is
  // among them. With rows of 58, `first` = 5 and row 2 open, the upper spacer is 5 * 58 = 290 plus
  // the bar. Without that addition, the rows below would jump when the open row leaves the range.
  // The maximum with 0 covers an `end` beyond the last row.
  const heightOf = (from: number, to: number) =>
    Math.max(0, to - from) * rowHeight + (openIndex >= from && openIndex < to ? ACTION_BAR_HEIGHT : 0);
  // Widths act as proportions, since the cells grow from a basis of 0: in a block of 300, columns
  // of 90 and 60 get about 180 and 120. The column's own style comes last and can override this.
  const cellStyles = columns.map(({ width: share, position = 'center', style }) => [
    styles.cell,
    { flexGrow: share, alignItems: position === 'left' ? ('flex-start' as const) : position },
    style,
  ]);
  return (
    <View style={{ width }}>
      <View style={[styles.row, { height: headerHeight }]}>
        {columns.map((column, index) => (
          <View key={index} style={cellStyles[index]}>
            <Title title={column.title} textStyle={{ fontSize: 13, lineHeight: 18, color }} />
          </View>
        ))}
      </View>
      <View style={{ height: heightOf(0, first) }} />
      {rows.slice(first, end).map((row, place) => {
        // `place` counts from the start of the slice; adding `first` gives the position in all
        // rows, which `openIndex` and the cells refer to.
        const index = first + place;
        const isOpen = index === openIndex;
        const id = idOf(row);
        const cells = columns.map((column, columnIndex) => (
          <View key={columnIndex} style={cellStyles[columnIndex]}>
            <Cell row={row} index={index} column={column} />
          </View>
        ));
        // Only an explicit false locks a row. Without `canPress` the call gives undefined, and the
        // row can be pressed.
        if (!onPress || canPress?.(row) === false) {
          return (
            <View key={id} style={[styles.row, { height: rowHeight }]}>
              {cells}
            </View>
          );
        }
        return (
          <Pressable
            key={id}
            style={({ pressed }) => [
              styles.row,
              { height: rowHeight },
              isOpen && styles.open,
              pressed && styles.pressed,
            ]}
            aria-expanded={hasActions ? isOpen : undefined}
            onPress={() => onPress(row)}
          >
            {cells}
          </Pressable>
        );
      })}
      <View style={{ height: heightOf(end, rows.length) }} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  open: { marginBottom: ACTION_BAR_HEIGHT },
  pressed: { opacity: 0.5 },
  cell: { flexBasis: 0, minWidth: 0, justifyContent: 'center', paddingHorizontal: 4 },
});

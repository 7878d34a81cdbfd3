import { Pressable, StyleSheet, View } from 'react-native';
import { ValueText } from '@/components/FittedText/ValueText';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { ActionBar } from './ActionBar';
import { cellStyle } from './cellStyle';
import type { TableActionButton, TableColumn } from './types';

interface TableRowProps<Row> {
  row: Row;
  index: number;
  columns: readonly TableColumn<Row>[];
  height: number;
  /** Undefined for rows that can't be pressed. */
  onPress?: () => void;
  actionButtons: readonly TableActionButton<Row>[];
  open: boolean;
  onActionDone: () => void;
}

export function TableRow<Row>({
  row,
  index,
  columns,
  height,
  onPress,
  actionButtons,
  open,
  onActionDone,
}: TableRowProps<Row>) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  // State of the row, not of the action bar: closing and reopening the bar must not allow the same order to be sent
  // twice.
  const { run, pending } = usePendingAction(async (button: TableActionButton<Row>) => {
    await button.onPress(row);
    onActionDone();
  });

  const rowStyle = [styles.row, { backgroundColor, minHeight: height }];
  const cells = columns.map((column, columnIndex) => (
    <View key={columnIndex} style={cellStyle(column)}>
      <Cell row={row} index={index} column={column} />
    </View>
  ));

  return (
    <View>
      {onPress ? (
        // No button role: cells may contain buttons, and HTML doesn't allow nested buttons.
        <Pressable
          style={({ pressed }) => [...rowStyle, pressed && styles.pressed]}
          android_ripple={{ color: 'rgba(0, 0, 0, 0.1)' }}
          aria-expanded={actionButtons.length > 0 ? open : undefined}
          onPress={onPress}
        >
          {cells}
        </Pressable>
      ) : (
        <View style={rowStyle}>{cells}</View>
      )}
      {open && actionButtons.length > 0 && (
        <ActionBar row={row} buttons={actionButtons} pending={pending} onPress={(button) => void run(button)} />
      )}
    </View>
  );
}

/** One field of a row as its column renders it. */
export function Cell<Row>({ row, index, column }: { row: Row; index: number; column: TableColumn<Row> }) {
  const color = useGlobalStore((state) => state.colors.text);
  const value = column.dataIndex === undefined ? undefined : row[column.dataIndex];
  const shown = column.render ? column.render(value as never, row, index) : String(value ?? '');
  if (typeof shown !== 'string') return shown;
  return <ValueText style={[styles.text, { color }]}>{shown}</ValueText>;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  pressed: { opacity: 0.5 },
  text: { ...globalFont.numberRegular, fontSize: 14, textAlign: 'center' },
});

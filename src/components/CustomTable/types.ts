import type { ReactNode } from 'react';
import type { DimensionValue, StyleProp, ViewStyle } from 'react-native';

export interface ColumnLook {
  /** Several texts are separated by a thin bar. */
  title: string | readonly string[] | ReactNode;
  /** Columns without a width share the remaining space. */
  width?: DimensionValue;
  position?: 'flex-start' | 'center' | 'flex-end' | 'left';
  style?: StyleProp<ViewStyle>;
}

/** One column, rendered from one field of the row; without `render` the cell shows that value as text. */
export type TableColumn<Row> = {
  [Field in keyof Row]-?: ColumnLook & {
    dataIndex?: Field;
    render?: (value: Row[Field], row: Row, index: number) => ReactNode;
  };
}[keyof Row];

/** A button in the action bar below a pressed row. */
export interface TableActionButton<Row> {
  label: string | ((row: Row) => string);
  icon?: ReactNode;
  /** In a `CustomTable` the bar closes when the action has finished, and stays open if it fails. */
  onPress: (row: Row) => unknown;
  actionStyle?: (row: Row) => StyleProp<ViewStyle>;
  /** Rows for which it returns false have the button disabled. */
  visibleRule?: (row: Row) => boolean;
}

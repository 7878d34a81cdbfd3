import type { ReactNode } from 'react';
import type { DimensionValue, StyleProp, ViewStyle } from 'react-native';

export interface ColumnLook {
  /** Several texts stand side by side with a thin bar between them. */
  title: string | readonly string[] | ReactNode;
  /** Columns without one share what the others leave. */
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

/** A button of the bar that opens under a pressed row. */
export interface TableActionButton<Row> {
  label: string | ((row: Row) => string);
  icon?: ReactNode;
  /** The bar closes when it has finished, and stays open when it fails. */
  onPress: (row: Row) => unknown;
  actionStyle?: (row: Row) => StyleProp<ViewStyle>;
}

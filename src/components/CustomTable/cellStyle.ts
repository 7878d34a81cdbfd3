import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { ColumnLook } from './types';

/** Width and alignment of a column, the same in the header and in every row. */
export function cellStyle({ width, position = 'center', style }: ColumnLook): StyleProp<ViewStyle> {
  return [
    styles.cell,
    width === undefined ? styles.remainder : { width },
    { alignItems: position === 'left' ? 'flex-start' : position },
    style,
  ];
}

const styles = StyleSheet.create({
  cell: { justifyContent: 'center', paddingHorizontal: 4 },
  remainder: { flex: 1 },
});

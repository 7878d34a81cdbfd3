/*
 * Draws the headings of the table. Each cell takes its width and alignment from the same function
 * as the cells of the rows, which keeps headings and values in line. What stands in a cell is left
 * to `Title`, which accepts one text, several texts or an element.
 */
import { Fragment } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { useGlobalStore } from '@/stores/global';
import { cellStyle } from './cellStyle';
import type { ColumnLook } from './types';

interface HeaderRowProps {
  columns: readonly ColumnLook[];
  rounded: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * Comes after the column's own style and so wins over it. It reaches the headings only: a width
   * given here would put them out of line with the rows.
   */
  cellStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

export function HeaderRow({ columns, rounded, style, cellStyle: ownCellStyle, textStyle }: HeaderRowProps) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  return (
    <View style={[styles.row, { backgroundColor }, rounded && styles.rounded, style]}>
      {columns.map((column, index) => (
        <View key={index} style={[cellStyle(column), ownCellStyle]}>
          <Title title={column.title} textStyle={textStyle} />
        </View>
      ))}
    </View>
  );
}

/** A heading: texts, or an element of its own. */
export function Title({ title, textStyle }: { title: ColumnLook['title']; textStyle?: StyleProp<TextStyle> }) {
  const color = useGlobalStore((state) => state.colors.text);
  const texts = typeof title === 'string' ? [title] : title;
  // Elements, and lists that hold anything but strings, are returned untouched, so `textStyle` has
  // no effect on them.
  if (!isTextList(texts)) return texts;
  // ['名称', '代码'] becomes two texts with a bar between them, as the first text gets none. The text
  // is the key, so the texts of one heading must differ.
  return (
    <View style={styles.texts}>
      {texts.map((text, index) => (
        <Fragment key={text}>
          {index > 0 && <View style={styles.bar} />}
          <Text maxFontSizeMultiplier={1} style={[styles.text, { color }, textStyle]} numberOfLines={1}>
            {text}
          </Text>
        </Fragment>
      ))}
    </View>
  );
}

const isTextList = (title: unknown): title is readonly string[] =>
  Array.isArray(title) && title.every((text) => typeof text === 'string');

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 40 },
  rounded: { borderTopLeftRadius: 5, borderTopRightRadius: 5 },
  texts: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%' },
  text: { flexShrink: 1, fontSize: 14 },
  bar: { width: 1, height: 10, marginHorizontal: 4, backgroundColor: 'rgb(152, 151, 151)' },
});

/*
 * Renders an item as one or two lines: HeaderLine takes `header`, BottomLine takes `bottom`, and
 * `handleSelect` decides whether a plain view or a button surrounds them. `renderItem` is the
 * short way for tables: it turns a flat record into such an item and fills in missing texts. The
 * title and the lower text take their colour from the item, else from the theme, and the styles in
 * `style` are applied last, so they win over both.
 */
import { isValidElement, type ReactElement, type ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont, marketTagColors } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { splitInstrumentId } from '@/utils/instrument';
import { isAmountText } from '@/utils/number';
import { HighlightedText } from './HighlightedText';

interface LineStyle {
  /**
   * During a search HighlightedText gives its pieces a size of 14 or 13 instead.
   */
  fontSize?: number;
  fontWeight?: TextStyle['fontWeight'];
  useNumberFont?: boolean;
}

interface LabelStyles {
  itemContainerStyle?: StyleProp<ViewStyle>;
  headerStyle?: StyleProp<TextStyle>;
  bottomStyle?: StyleProp<TextStyle>;
}

export interface InstrumentLabelItem {
  /**
   * An element as title is shown as it is: colour, font, `headerStyle` and search don't apply to
   * it.
   */
  header: LineStyle & { headerTitle?: string | ReactElement | null; headerColor?: string };
  /** Undefined for a single line. With `isShow`, `bottomTitle` is an instrument id. */
  bottom?: LineStyle & { bottomTitle?: string; bottomColor?: string };
  style?: LabelStyles;
}

interface InstrumentLabelProps {
  item: InstrumentLabelItem;
  /**
   * Marked in the title, and in the lower line only with `isShow`. There it is compared with the
   * code alone, so "600000" is found and "600000.SH" isn't.
   */
  highLightText?: string;
  /** Shows "600000.SH" as market tag and code. */
  isShow?: boolean;
  /** Makes the whole label a button. */
  handleSelect?: (item: InstrumentLabelItem) => void;
}

/** A cell with two lines for lists and tables, usually an instrument's name and code. */
export function InstrumentLabel({ item, highLightText, isShow = false, handleSelect }: InstrumentLabelProps) {
  const lines = (
    <>
      <HeaderLine item={item} search={highLightText} />
      {item.bottom && <BottomLine bottom={item.bottom} style={item.style} search={highLightText} isShow={isShow} />}
    </>
  );
  // The container style comes second, so it can replace the gap and the maximum width, for the
  // view and the button alike.
  const style = [styles.label, item.style?.itemContainerStyle];
  if (!handleSelect) return <View style={style}>{lines}</View>;
  return (
    <Pressable style={style} accessibilityRole="button" onPress={() => handleSelect(item)}>
      {lines}
    </Pressable>
  );
}

function HeaderLine({ item: { header, style }, search }: { item: InstrumentLabelItem; search?: string }) {
  const textSecondary = useGlobalStore((state) => state.colors.textSecondary);
  const { headerTitle, headerColor = textSecondary, fontSize = 14, fontWeight = 'normal', useNumberFont } = header;
  // Comes after the store hook, which must run on every render, and leaves only a string or
  // nothing for the lines below.
  if (isValidElement(headerTitle)) return headerTitle;
  const Line = headerTitle && isAmountText(headerTitle) ? FittedText : Text;
  return (
    <Line
      numberOfLines={1}
      style={[
        useNumberFont && globalFont.numberRegular,
        { color: headerColor, fontSize, lineHeight: fontSize + 2, fontWeight },
        style?.headerStyle,
      ]}
    >
      {headerTitle && <HighlightedText text={headerTitle} search={search} useNumberFont={useNumberFont} />}
    </Line>
  );
}

interface BottomLineProps {
  bottom: NonNullable<InstrumentLabelItem['bottom']>;
  style?: LabelStyles;
  search?: string;
  isShow: boolean;
}

function BottomLine({ bottom, style, search, isShow }: BottomLineProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // Unlike in HeaderLine, the line height doesn't follow `fontSize`: it is 16 unless `bottomStyle`
  // changes it.
  const { bottomTitle = '', fontSize = 13, fontWeight = 'normal', useNumberFont } = bottom;
  const font = useNumberFont && globalFont.numberRegular;
  // "600000.SH" gives the code "600000" and the market "SH". Both are used only with `isShow`;
  // otherwise the text appears whole and without a tag.
  const { code, market } = splitInstrumentId(bottomTitle);
  const tag = market.toUpperCase();
  const isAmount = isAmountText(bottomTitle);
  const Line = isAmount ? FittedText : Text;
  return (
    <View style={styles.bottom}>
      {isShow && tag !== '' && (
        <Text style={[font, styles.market, { color: marketTagColors[tag] ?? colors.text }]}>{tag}</Text>
      )}
      <Line
        numberOfLines={isAmount ? 1 : 2} // table rows have no room for a third line
        style={[
          styles.bottomText,
          font,
          { color: bottom.bottomColor ?? quietColor, fontSize, fontWeight },
          style?.bottomStyle,
        ]}
      >
        {isShow ? <HighlightedText text={code} search={search} useNumberFont={useNumberFont} /> : bottomTitle}
      </Line>
    </View>
  );
}

interface CellRecord {
  headerTitle?: InstrumentLabelItem['header']['headerTitle'];
  headerColor?: string;
  bottomTitle?: string;
  bottomColor?: string;
  /** False for a cell without a lower line. */
  isShowBottom?: boolean;
  style?: LabelStyles;
}

/** A label for table cells, with "--" for missing texts and an empty cell without a record. */
export function renderItem(record: CellRecord | null | undefined, isShow = false): ReactNode {
  if (!record) return null;
  // Left out, `isShowBottom` is true, so a record without a lower text still gets a lower line.
  const { headerTitle, headerColor, bottomTitle, bottomColor, isShowBottom = true, style } = record;
  // `||` replaces empty texts as well as missing ones. The colours may stay undefined, since the
  // two lines then use their defaults.
  const item: InstrumentLabelItem = {
    header: { headerTitle: headerTitle || '--', headerColor },
    bottom: isShowBottom ? { bottomTitle: bottomTitle || '--', bottomColor } : undefined,
    style,
  };
  // Neither a search nor `handleSelect` is passed on, so these cells have no highlights and aren't
  // buttons.
  return <InstrumentLabel item={item} isShow={isShow} />;
}

const styles = StyleSheet.create({
  label: { gap: 2, maxWidth: '100%' },
  bottom: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  market: { fontSize: 12 },
  // grows from its own width; from 0 it would disappear in a cell that shrinks to its content
  bottomText: { flexGrow: 1, flexShrink: 1, lineHeight: 16 },
});

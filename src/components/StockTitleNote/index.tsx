/*
 * Shows an instrument's price, its change and a grid of figures that can be folded away. The quote
 * is first completed from the instrument, then turned into a headline and a list of fields; the
 * parts below only lay out these finished texts and colours. A candle under the crosshair replaces
 * the quote's values in both. The only state kept here is whether the grid is open.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { globalFont } from '@/components/styles';
import type { CrosshairField } from '@/config/charts';
import { useGlobalStore } from '@/stores/global';
import type { Instrument, Quote } from '@/utils/instrument';
import { describedQuote, type Headline, headlineOf, quoteFields } from './fields';

interface StockTitleNoteProps {
  instrument: Pick<Instrument, 'instrumentId' | 'instrumentType' | 'securityExchange'>;
  /**
   * Until it arrives, the changes are left out and the grid shows dashes.
   */
  quote?: Quote;
  /** The values of the candle under the crosshair, shown instead of the quote's. */
  candle?: CrosshairField[];
  /** The adjustment factor for prices, when the candles below are back-adjusted. */
  hfqFactor?: number;
  /**
   * The line takes the place of the margin below the block, so the next element then follows
   * without a gap.
   */
  hasBorderBottom?: boolean;
  /** Next to the price, such as the star of the watchlist. */
  children?: ReactNode;
}

/** An instrument's price with its change, and the other figures of the day. */
export function StockTitleNote({
  instrument,
  quote,
  candle = [],
  hfqFactor,
  hasBorderBottom = false,
  children,
}: StockTitleNoteProps) {
  const colors = useGlobalStore((state) => state.colors);
  const [isExpanded, setIsExpanded] = useState(true);
  // Must come before the headline and the fields: the number of decimals and the choice of cells
  // depend on the type and market filled in here.
  const described = describedQuote(instrument, quote);
  const look = { colors, factor: hfqFactor };
  const headline = headlineOf(described, candle, look);
  // The candle's fields are shown as they come, without the factor. They need a quote as well:
  // without one the grid keeps its dashes even if a candle is passed.
  const fields = quote && candle.length > 0 ? candle : quoteFields(described, look);

  // The tag and the smaller price depend on whether a factor is given, not on its size: a factor
  // of 1 shows them too.
  return (
    <View
      style={[
        styles.block,
        { backgroundColor: colors.background },
        hasBorderBottom ? { borderBottomWidth: 1, borderBottomColor: colors.border } : styles.apart,
      ]}
    >
      <View style={styles.top}>
        <View style={styles.price}>
          {hfqFactor !== undefined && <BackAdjustedTag />}
          <Price headline={headline} isSmall={hfqFactor !== undefined} />
        </View>
        {quote && <Changes headline={headline} />}
        <View style={styles.buttons}>
          {children}
          <Pressable
            role="button"
            aria-label={isExpanded ? '收起行情' : '展开行情'}
            hitSlop={12}
            onPress={() => setIsExpanded(!isExpanded)}
          >
            <Icon name={isExpanded ? 'chevron-thin-up' : 'chevron-thin-down'} size={18} color={colors.textTertiary} />
          </Pressable>
        </View>
      </View>
      {isExpanded && <FieldContent fields={fields} />}
    </View>
  );
}

function Price({ headline: { price, color }, isSmall }: { headline: Headline; isSmall: boolean }) {
  // Longer prices get a smaller font: "9999.99" has 40, "10000.00" has 34. The "-" of a missing
  // price becomes NaN, which fails the comparison, so it has 40 as well. Beside the tag it is 20
  // for every price.
  const fontSize = isSmall ? 20 : Number(price) >= 10_000 ? 34 : 40;
  return (
    <FittedText style={[globalFont.numberBold, { color, fontSize, lineHeight: fontSize + 6 }]}>{price}</FittedText>
  );
}

function BackAdjustedTag() {
  const colors = useGlobalStore((state) => state.colors);
  const warning = useGlobalStore((state) => state.alertColorMap.warning);
  // The text colour stands after `warning` in the list, so it wins over a colour set there. The
  // pointer takes the border colour of the tag, so that both look like one shape.
  return (
    <View style={styles.adjusted}>
      <Text style={[styles.tag, warning, { color: colors.textSecondary }]}>后复权价格</Text>
      <View style={[styles.pointer, { borderTopColor: warning.borderColor }]} />
    </View>
  );
}

/**
 * Both values share the headline's colour, so a change and its percentage can't differ in it, even
 * if one of them is "--".
 */
function Changes({ headline: { change, changePercentage, color } }: { headline: Headline }) {
  const titleColor = useQuietColor();
  return (
    <View style={styles.changes}>
      {[
        ['涨跌额', change],
        ['涨跌幅', changePercentage],
      ].map(([title, value]) => (
        <View key={title} style={styles.change}>
          <Text numberOfLines={1} style={[styles.changeTitle, { color: titleColor }]}>
            {title}
          </Text>
          <FittedText style={[globalFont.numberMedium, styles.changeValue, { color }]}>{value}</FittedText>
        </View>
      ))}
    </View>
  );
}

/**
 * A field without a colour, such as an opening price equal to yesterday's close, gets the
 * secondary text colour. The position is the key: when the candle's fields replace the day's, the
 * cells stay mounted and just get new texts.
 */
function FieldContent({ fields }: { fields: CrosshairField[] }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View style={[styles.grid, { borderTopColor: colors.border }]}>
      <View style={styles.cells}>
        {fields.map(({ label, value, color = colors.textSecondary }, index) => (
          <View key={index} style={styles.cell}>
            {/* limited, since the value needs the space more */}
            <Text maxFontSizeMultiplier={1.1} style={[styles.cellLabel, { color: quietColor }]}>
              {label}
            </Text>
            <FittedText style={[globalFont.numberRegular, styles.cellValue, { color }]}>{value}</FittedText>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * Used twice, and both uses must agree: as padding on the right of each cell and as the negative
 * margin of their container. In a grid 300 wide the container becomes 314 and a cell about 104.7,
 * so the third value ends at about 300, flush with the edge.
 */
const COLUMN_GAP = 14;

/**
 * In the top row the price may shrink and the changes take the free space. The automatic margin
 * keeps the buttons at the right even while there are no changes. Three cells of 33.33% stay just
 * under the full width, so the third doesn't wrap.
 */
const styles = StyleSheet.create({
  block: { paddingHorizontal: 16, paddingVertical: 10 },
  apart: { marginBottom: 10 },
  top: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  price: { flexShrink: 1 },
  adjusted: { alignSelf: 'flex-start', alignItems: 'center' },
  tag: { paddingHorizontal: 4, borderWidth: 1, borderRadius: 2, fontSize: 10, lineHeight: 14 },
  // a triangle: the edges of a view without a size meet in its middle
  pointer: {
    borderTopWidth: 4,
    borderRightWidth: 4,
    borderLeftWidth: 4,
    borderRightColor: 'transparent',
    borderLeftColor: 'transparent',
  },
  changes: { flexGrow: 1, gap: 4 },
  change: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  changeTitle: { flexShrink: 0, fontSize: 12 },
  changeValue: { flexShrink: 1, fontSize: 14 },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 18, marginLeft: 'auto' },
  grid: { marginTop: 10, paddingTop: 8, borderTopWidth: 1 },
  // compensates for the margin of the last column
  cells: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 6, marginRight: -COLUMN_GAP },
  cell: { flexDirection: 'row', alignItems: 'center', gap: 6, width: '33.33%', paddingRight: COLUMN_GAP },
  cellLabel: { fontSize: 12 },
  cellValue: { flex: 1, fontSize: 12, textAlign: 'right' },
});

/*
 * Lays out quotes as a table without a table component: a heading row, then one group per
 * structure with its name on the left and its quotes stacked on the right. The lines are grouped
 * by `structureOf`, and each becomes a `Quote` row with its figures, its state and the control for
 * ordering. Headings and cells take their widths from the same styles, which keeps the columns
 * aligned.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { StateMark } from '@/components/StateMark';
import { globalFont } from '@/components/styles';
import { ENQUIRY_STATES } from '@/config/options';
import { OrderFromQuote } from '@/features/options/enquiries/OrderFromQuote';
import { quotedPriceText, wanText } from '@/features/options/rules/enquiries';
import type { EnquirySubOrder } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';

/** The quotes of one enquiry, grouped by structure. */
export function QuoteTable({ lines }: { lines: readonly EnquirySubOrder[] }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // A Set keeps the order of first appearance: lines with structures A, B, A give the groups A and
  // B, the first holding two lines in their original order.
  const names = [...new Set(lines.map(structureOf))];
  return (
    <View>
      <View style={styles.row}>
        {HEADINGS.map(([title, style]) => (
          <Text key={title} style={[styles.heading, styles[style], { color: quietColor }]}>
            {title}
          </Text>
        ))}
      </View>
      {names.map((name) => (
        <View key={name} style={[styles.group, { borderTopColor: colors.border }]}>
          <Text style={[styles.structure, { color: colors.text }]}>{name}</Text>
          <View style={styles.lines}>
            {lines
              .filter((line) => structureOf(line) === name)
              .map((line) => (
                <Quote key={line.subOrderId} line={line} />
              ))}
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * Lines without a name, or with an empty one, share the group "--". The list of names and the
 * filter of each group must both use this function, or such lines would drop out of the table.
 */
const structureOf = ({ strategyName }: EnquirySubOrder) => strategyName || '--';

/**
 * The second item is the key of a column style. The sequence must follow the layout below: the
 * structure from the group, then the cells of `Quote` from left to right.
 */
const HEADINGS = [
  ['结构', 'structure'],
  ['期限', 'term'],
  ['报价', 'price'],
  ['可用规模', 'size'],
  ['状态', 'state'],
  ['操作', 'order'],
] as const;

function Quote({ line }: { line: EnquirySubOrder }) {
  const color = useGlobalStore((state) => state.colors.text);
  const { termWithType, enquiryOrderStatus: state } = line;
  // The first item is both the key and the column style, as in `HEADINGS`. A missing term is shown
  // as "-".
  const cells = [
    ['term', termWithType || '-'],
    ['price', quotedPriceText(line, '-')],
    ['size', wanText(line.quotedNotional, '-')],
  ] as const;
  // A state that `ENQUIRY_STATES` doesn't know is shown by its bare code, with no other properties
  // for the mark.
  return (
    <View style={styles.row}>
      {cells.map(([name, text]) => (
        <FittedText key={name} style={[styles.number, styles[name], { color }]}>
          {text}
        </FittedText>
      ))}
      <View style={styles.state}>
        <StateMark {...(ENQUIRY_STATES[state] ?? { text: state })} />
      </View>
      <View style={styles.order}>
        <OrderFromQuote line={line} />
      </View>
    </View>
  );
}

/**
 * The price column takes what the fixed ones leave: at a width of 360, the others need 234 and the
 * five gaps 20, so it gets 106. `row` and `group` need the same gap for that to hold in headings
 * and quotes alike.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 36, gap: 4 },
  group: { flexDirection: 'row', alignItems: 'center', gap: 4, borderTopWidth: StyleSheet.hairlineWidth },
  lines: { flex: 1 },
  heading: { fontSize: 12 },
  structure: { width: 60, paddingVertical: 4, paddingRight: 6, fontSize: 13, lineHeight: 18 },
  number: { ...globalFont.numberRegular, fontSize: 14 },
  term: { width: 28 },
  price: { flex: 1, textAlign: 'right' },
  size: { width: 56, textAlign: 'right' },
  state: { width: 60, paddingLeft: 4 },
  order: { width: 30, alignItems: 'flex-end', textAlign: 'right' },
});

/*
 * Lays out a record in fixed order: title and state, instrument, size and time, then whatever the
 * caller adds as children. It loads nothing and keeps no state; callers hand in finished texts,
 * apart from the size, which is formatted here. Extras such as a fold button come in through
 * `timeExtra`, so the card needn't know what they do.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { StateMark } from '@/components/StateMark';
import { globalColor, globalFont } from '@/components/styles';
import { InstrumentLine } from '@/features/options/InstrumentLine';
import { wanText } from '@/features/options/rules/enquiries';
import { useGlobalStore } from '@/stores/global';

interface OptionRecordCardProps {
  /** Such as "订单编号: 1". */
  title: string;
  /**
   * Spread into StateMark as its props, so an entry of a state table such as ENQUIRY_STATES fits
   * without conversion.
   */
  state: { text: string; color?: string };
  instrumentId: string;
  instrumentName?: string;
  sizeLabel: string;
  /** In 万. */
  size: unknown;
  /**
   * Both the text after the size and the key into globalColor. A currency without an entry there
   * gets no style of its own and takes the colour of the text around it.
   */
  currency?: string;
  /**
   * Printed as it is, so callers format it first if needed.
   */
  time: string;
  /** Rendered next to the time. */
  timeExtra?: ReactNode;
  children?: ReactNode;
}

/** The card of an enquiry or an order, with its instrument, size and status. */
export function OptionRecordCard({ title, state, timeExtra, children, ...record }: OptionRecordCardProps) {
  const colors = useGlobalStore((store) => store.colors);
  const quietColor = useQuietColor();
  // Only these values are taken from the rest; the currency defaults to an empty text, so that a
  // missing one prints nothing.
  const { instrumentId, instrumentName, sizeLabel, size, currency = '', time } = record;
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      <View style={[styles.line, styles.head, { borderBottomColor: colors.border }]}>
        <FittedText style={[styles.title, { color: quietColor }]}>{title}</FittedText>
        <View style={styles.fixed}>
          <StateMark {...state} />
        </View>
      </View>
      <InstrumentLine instrumentId={instrumentId} instrumentName={instrumentName} />
      <View style={[styles.line, styles.wrapping]}>
        <Text style={[styles.number, { color: colors.text }]}>
          {sizeLabel}: {wanText(size)} <Text style={globalColor[currency]}>{currency}</Text>
        </Text>
        <View style={styles.time}>
          <Text style={[styles.number, { color: quietColor }]}>{time}</Text>
          {timeExtra}
        </View>
      </View>
      {children}
    </View>
  );
}

/**
 * In the head the title may shrink and the state may not, so a long number gives way to the
 * status. The line with size and time wraps when both don't fit; its rowGap of 4 then replaces the
 * 12 that `gap` would put between the rows.
 */
const styles = StyleSheet.create({
  card: { gap: 8, padding: 14, borderRadius: 8 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  wrapping: { flexWrap: 'wrap', rowGap: 4 },
  head: { paddingBottom: 8, borderBottomWidth: StyleSheet.hairlineWidth },
  title: { ...globalFont.numberRegular, flexShrink: 1, fontSize: 13 },
  fixed: { flexShrink: 0 },
  number: { ...globalFont.numberRegular, fontSize: 13 },
  time: { flexDirection: 'row', alignItems: 'center', gap: 10 },
});

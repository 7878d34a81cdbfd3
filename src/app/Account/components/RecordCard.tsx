/*
 * Draws a record of a log as a card: a head with the title and an optional element on the right,
 * then the labelled values. Each value goes through `FieldValue`, which chooses the text component
 * and colours the currency codes. `AmountText` is exported for callers that put an amount into
 * `right`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FieldsCard } from '@/components/FieldsCard';
import { FittedText } from '@/components/FittedText';
import { globalColor, globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { isAmountText } from '@/utils/number';

interface RecordCardProps {
  /**
   * A string gets the title style; an element is rendered as it is and brings its own style.
   */
  title: ReactNode;
  /** On the right of the title: a status or an amount. */
  right?: ReactNode;
  fields: { label: string; value: string }[];
}

/** The card of one record in a log, with its title, status and details. */
export function RecordCard({ title, right, fields }: RecordCardProps) {
  const { background, text, border } = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.card, { backgroundColor: background }]}>
      <View style={[styles.head, { borderColor: border }]}>
        {typeof title === 'string' ? <Text style={[styles.title, { color: text }]}>{title}</Text> : title}
        {right}
      </View>
      <FieldsCard
        list={fields.map(({ label, value }) => ({ label, value: <FieldValue text={value} /> }))}
        styles={{ containerStyle: styles.fields }}
      />
    </View>
  );
}

/** Highlights the names of currencies. */
function FieldValue({ text }: { text: string }) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  // The group in the pattern below makes `split` keep the codes, which then stand at the odd
  // indexes: "5 USD" becomes "5 ", "USD" and "". A text that starts with a code gets an empty
  // first piece, so the rule still holds. Without the parentheses the codes would vanish from the
  // text.
  const Line = isAmountText(text) ? FittedText : Text;
  return (
    <Line style={[styles.value, { color }]}>
      {text.split(/(CNY|USD|HKD)/).map((piece, index) => (
        <Text key={index} style={index % 2 === 1 && globalColor[piece]}>
          {piece}
        </Text>
      ))}
    </Line>
  );
}

/** The lighter orange has too little contrast on white. */
const amountColors = { light: 'rgb(178, 92, 0)', dark: 'rgb(233, 157, 66)' };

/**
 * The selector returns the finished colour, so a change elsewhere in the store doesn't render the
 * amount again.
 */
export function AmountText({ text }: { text: string }) {
  const color = useGlobalStore((state) => amountColors[state.theme]);
  return <FittedText style={[styles.amount, { color }]}>{text}</FittedText>;
}

/**
 * In the head the title gives way: it shrinks and wraps, while the amount keeps its width up to
 * 65% of the line.
 */
const styles = StyleSheet.create({
  card: { borderRadius: 8 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    marginHorizontal: 16,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: { flexShrink: 1, fontSize: 16, lineHeight: 22, fontWeight: '500' },
  fields: { paddingTop: 8, paddingBottom: 8 },
  // without `minWidth: 0`, browsers don't wrap long words
  value: { ...globalFont.numberRegular, flexShrink: 1, minWidth: 0, textAlign: 'right' },
  amount: { ...globalFont.numberMedium, flexShrink: 0, maxWidth: '65%', fontSize: 16 },
});

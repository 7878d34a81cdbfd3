/*
 * Shows what is being ordered: a head with the title, the underlying, its live price and an
 * optional size, followed by rows of labels and values. The order pages pass their own rows, and
 * the trade account is added in front of them here. `NoTerms` takes the place of this card as long
 * as there is no quote to describe.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FieldsCard } from '@/components/FieldsCard';
import { FittedText } from '@/components/FittedText';
import { FormCard } from '@/components/FormCard';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';
import { globalColor, globalFont } from '@/components/styles';
import { InstrumentLine } from '@/features/options/InstrumentLine';
import { LivePrice } from '@/features/options/LivePrice';
import { wanText } from '@/features/options/rules/enquiries';
import type { TradeParty } from '@/services/http/api/accounts';
import { titleOfParty, useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { QuotePause, useLiveQuotes } from '@/stores/market/useQuotes';
import { formatThousandSeparator } from '@/utils/number';
import type { Loaded } from './figures';

interface TermsProps {
  /** The trade account that places the order. */
  account: TradeParty;
  /** Such as "合约ID：1". */
  title: string;
  /**
   * May be empty if the underlying is unknown.
   */
  instrumentId: string;
  instrumentName?: string;
  /** In 万. */
  size?: { label: string; text: string };
  /**
   * Shown in this order, below the trade account. Values may be missing, so callers needn't
   * replace them.
   */
  rows: readonly (readonly [label: string, value: string | number | null | undefined])[];
}

/** The terms of an order, with the live price of the underlying. */
export function Terms({ account, title, instrumentId, instrumentName, size, rows }: TermsProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const accountTitle = useAccountStore(titleOfParty(account));
  // Hooks must run on every render, so a missing instrument becomes an empty list instead of a
  // skipped call.
  useLiveQuotes(instrumentId ? [instrumentId] : [], QuotePause.CARDS);
  // Label and size depend on the same `size`, so they appear in the two lines together or not at
  // all. Without it, name and price have the lines to themselves.
  const head = (
    <View style={[styles.head, { borderBottomColor: colors.border }]}>
      <Text style={[styles.title, { color: quietColor }]}>{title}</Text>
      <View style={styles.line}>
        <InstrumentLine instrumentId={instrumentId} instrumentName={instrumentName} />
        {size && (
          // the name needs the room more
          <Text maxFontSizeMultiplier={1} style={[styles.label, { color: quietColor }]}>
            {size.label}
          </Text>
        )}
      </View>
      <View style={styles.line}>
        <LivePrice instrumentId={instrumentId} />
        {size && (
          <FittedText style={[styles.size, { color: colors.text }]}>
            <Text>{size.text} </Text>
            <Text style={globalColor.CNY}>CNY</Text>
          </FittedText>
        )}
      </View>
    </View>
  );
  // The account leads the list, so the customer sees on each page which account will place the
  // order. `||` turns not only missing values but also an empty text and 0 into "--".
  const list = [['交易账户', accountTitle] as const, ...rows].map(([label, value]) => ({
    label,
    value: value || '--',
  }));
  // The head is passed as a custom entry, which puts it in the same card as the rows.
  return <FieldsCard list={[{ type: 'custom', content: head }, ...list]} />;
}

/** The quoted size and the requested one, both in 万. */
export const quotedSize = (quoted: number | undefined, asked: number | undefined) => ({
  label: '报价/询价规模',
  text: `${formatThousandSeparator(quoted)}/${wanText(asked)}`,
});

/** Shown instead of the terms while they are loading, or after that has failed. */
export function NoTerms({ freshness, reason, reload }: Pick<Loaded<unknown>, 'freshness' | 'reason' | 'reload'>) {
  // Any state other than loading counts as failed here, so the caller must use this only while it
  // has no value. The retry calls the same `reload` that belongs to the loaded figure.
  return (
    <FormCard>
      {freshness === 'loading' ? (
        <Loading style={styles.loading} />
      ) : (
        <LoadFailed text={reason} size={0} onRetry={reload} />
      )}
    </FormCard>
  );
}

/**
 * The label has `flexShrink: 0` and keeps its full width, while the size may shrink when the live
 * price next to it is long.
 */
const styles = StyleSheet.create({
  head: { gap: 8, marginBottom: 8, paddingBottom: 12, borderBottomWidth: StyleSheet.hairlineWidth },
  loading: { height: 160 },
  title: { ...globalFont.numberRegular, fontSize: 13 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  label: { flexShrink: 0, fontSize: 13 },
  size: { ...globalFont.numberRegular, flexShrink: 1, fontSize: 15 },
});

/*
 * Shows one option position: its profit, its terms and its events, above a button that leads to
 * closing it. `PositionDetail` fixes the account, picks the freshest record it can get and
 * subscribes to the underlying's quotes, then hands the record down to `Headline`, `Terms` and
 * `PositionEvents`. Numbers from the server may be texts or 0 for a missing value, so they pass
 * through `readDecimal` or `filled` before they are compared or shown.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { BottomBtn } from '@/components/BottomBtn';
import { ExplainButton } from '@/components/ExplainButton';
import { FieldsCard, type FieldsCardItem } from '@/components/FieldsCard';
import { FittedText } from '@/components/FittedText';
import { GroupTitle } from '@/components/GroupTitle';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont } from '@/components/styles';
import { CONTRACT_STATES } from '@/config/options';
import { goToOutstandingSubmitOrderScreen } from '@/navigation/goTo';
import type { OptionTrade } from '@/services/http/api/options';
import { selectedParty, useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { QuotePause, useLiveQuotes } from '@/stores/market/useQuotes';
import type { Id } from '@/utils/id';
import { formatAmount, formatThousandSeparator, readDecimal } from '@/utils/number';
import { InstrumentLine } from '../InstrumentLine';
import { LivePrice } from '../LivePrice';
import { usePosition } from '../presentRecords';
import { dateText } from '../rules/dates';
import { wanText } from '../rules/enquiries';
import { closeRefusal, inWan, netProfitOf, underlyingOf } from '../rules/positions';
import { explanations } from './explanations';
import { PositionEvents } from './PositionEvents';
import { percentText, useProfitColor } from './profit';
import { useRemainingDays } from './useRemainingDays';

/** The details of a position, for `CommonPage`. `listed` is its record in the list from which the page was opened. */
export function PositionDetail({ listed }: { listed: OptionTrade }) {
  const navigation = useNavigation();
  // The record's account, even if another one is selected later.
  const [account] = useState(() => selectedParty(useAccountStore.getState()));
  // Falls back to the record from the list when `usePosition` has none, so the page has something
  // to show from its first render.
  const position = usePosition(account.partyCode, listed.tradeId) ?? listed;
  const { instrumentId } = underlyingOf(position);
  // A hook can't be called conditionally, so a position without an underlying asks for an empty
  // list of quotes.
  useLiveQuotes(instrumentId ? [instrumentId] : [], QuotePause.CARDS);
  // The button is disabled as soon as `closeRefusal` gives a reason; `undefined` means that
  // closing is possible. The order page gets the fixed account together with the position, so the
  // two belong together.
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <Headline position={position} />
        <Terms position={position} account={account.partyCode} />
        <PositionEvents position={position} account={account.partyCode} />
      </ScrollView>
      <BottomBtn
        title="平仓"
        disabled={closeRefusal(position) !== undefined}
        onPress={() => goToOutstandingSubmitOrderScreen(navigation, { account, position })}
      />
    </View>
  );
}

/** The contract, and what it has brought so far. */
function Headline({ position }: { position: OptionTrade }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const { tradeConfirmationId, initialPremium } = position;
  const { instrumentId, instrumentName } = underlyingOf(position);
  const profit = netProfitOf(position);
  const premium = readDecimal(initialPremium);
  // A fraction of the premium: a profit of 500 on a premium of 2000 gives 0.25, which
  // `percentText` shows as 25 percent. A missing or zero premium gives null, which avoids a
  // division by zero. A profit of 0 is still an object and therefore passes the test, giving a
  // rate of 0.
  const rate = profit && premium && !premium.isZero() ? profit.div(premium) : null;
  const profitText = formatAmount(profit);
  // Taken from the formatted text, so that an amount rounded to zero, such as "-0.00", isn't
  // coloured as a loss. The rate below shares this colour.
  const color = useProfitColor(profitText);
  const figures = [
    ['净收益', profit ? `${profitText}元` : '--'],
    ['净收益率', percentText(rate)],
  ] as const;
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      <Text style={[styles.contract, { color: quietColor }]}>合约ID：{tradeConfirmationId || '--'}</Text>
      <InstrumentLine instrumentId={instrumentId} instrumentName={instrumentName} />
      <View style={styles.figures}>
        {figures.map(([label, value]) => (
          <View key={label} style={styles.figure}>
            <FittedText style={[styles.number, { color }]}>{value}</FittedText>
            <Text style={{ color: quietColor }}>{label}</Text>
          </View>
        ))}
      </View>
      <Text style={{ color: quietColor }}>期权费：{formatThousandSeparator(initialPremium)}元</Text>
    </View>
  );
}

/**
 * The rows of the contract's terms. Most come from the position, some from its underlying, and the
 * price and its change are drawn by `LivePrice`, which gets just the instrument's number.
 */
function Terms({ position, account }: { position: OptionTrade; account: Id }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const { exercisePrice, breakEvenPoint } = position;
  const currentPrice = readDecimal(position.currentPrice);
  const { instrumentId, instrumentName, dueDate, initialPremiumRate, underlyingSecurities } = underlyingOf(position);
  const remaining = useRemainingDays(position, account);
  // Used when the record itself has no name for the instrument.
  const knownName = useAppStore((state) => state.instrumentMap[instrumentId]);
  // What is still open comes first and the size at the opening second, in the order that the row's
  // label names them.
  const sizes = [position.notional, position.initialNotional].map((yuan) => wanText(inWan(yuan)));

  // The label is also the key into `explanations`. Rename one here without the other and the
  // button opens with an empty title and text.
  const explained = (label: string) => {
    const { title = '', lines = [] } = explanations[label] ?? {};
    const text = <Text style={{ color: quietColor }}>{label}</Text>;
    return <ExplainButton text={text} title={title} contentText={lines.join('\n')} iconColor={colors.primary} />;
  };
  /** The difference from another price in percent; red above it, green below. */
  const distance = (percent: number | undefined, price: number | undefined) => {
    // The percentage doesn't tell the direction, so the two prices are compared: with a current
    // price of 100.5, a strike of 95 gives red and a break-even point of 1000 gives green.
    const isAbove = currentPrice?.gt(readDecimal(price) ?? 0);
    return filled(percent) ? (
      <Text style={[styles.value, { color: isAbove ? colors.stockRed : colors.stockGreen }]}>
        {formatAmount(percent)}%
      </Text>
    ) : (
      '--'
    );
  };
  // The rows appear in this order. A premium rate of 0 is turned into null before it is formatted,
  // since it means that the rate is missing. A contract state that `CONTRACT_STATES` doesn't know
  // is shown as the server sent it.
  const list: FieldsCardItem[] = [
    { label: '标的', value: `${instrumentName || knownName || '--'} ${instrumentId || '--'}` },
    { label: '最新价', value: <LivePrice instrumentId={instrumentId} only="price" fontSize={14} /> },
    { label: '涨跌幅', value: <LivePrice instrumentId={instrumentId} only="change" fontSize={14} /> },
    { label: '结构', value: position.strategyName || '--' },
    {
      label: '期限',
      value: (
        <Text style={[styles.value, styles.term, { color: colors.text }]}>
          {position.term || '--'}
          <Text style={styles.remaining}>{remainingText(remaining)}</Text>
        </Text>
      ),
    },
    { label: explained('起始日'), value: dateText(position.initialDate) },
    { label: '到期日', value: dateText(dueDate) },
    { label: explained('存续/开仓规模'), value: sizes.join(' / ') },
    { label: explained('期初价格'), value: priceText(underlyingSecurities?.[0]?.initialPrice) },
    { label: '执行价', value: priceText(exercisePrice) },
    { label: explained('距执行价'), value: distance(position.exercisePriceDelta, exercisePrice) },
    { label: explained('期权费率'), value: percentText(initialPremiumRate || null) },
    { label: explained('盈亏平衡点'), value: priceText(breakEvenPoint) },
    { label: explained('距盈亏平衡点'), value: distance(position.breakEvenPointDelta, breakEvenPoint) },
    { label: '合约状态', value: CONTRACT_STATES[position.contractStatus] ?? (position.contractStatus || '--') },
  ];
  return <FieldsCard title={<GroupTitle title="持仓信息" />} list={list} />;
}

/** The number, which may come as a text. The server sends 0 for a missing price. */
const filled = (sent: unknown) => {
  // Both 0 and "0.0" end as null, while "95.0" becomes a decimal. Decimals are objects and so
  // truthy, which lets callers test the result directly.
  const number = readDecimal(sent);
  return number?.isZero() ? null : number;
};
const priceText = (price: number | undefined) => formatAmount(filled(price), 4);

/**
 * Trading days are compared with `undefined` because 0 is a valid count. With 3 natural days and
 * no trading days known the text is "(剩余3天自然日)"; with nothing known it is empty.
 */
function remainingText(remaining: ReturnType<typeof useRemainingDays>): string {
  if (!remaining) return '';
  const { natural, trading } = remaining;
  return trading === undefined ? `(剩余${natural}天自然日)` : `(剩余${trading}天交易日, ${natural}天自然日)`;
}

/**
 * React Native doesn't shrink items by default, so `term` needs `flexShrink` to wrap a long term
 * with its remaining days inside the row.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { gap: 10, padding: 12 },
  card: { gap: 10, padding: 16, borderRadius: 8 },
  contract: { fontSize: 13 },
  figures: { flexDirection: 'row', gap: 12 },
  figure: { flex: 1, gap: 2 },
  value: { ...globalFont.numberRegular, fontSize: 14 },
  term: { flexShrink: 1, textAlign: 'right' },
  remaining: { fontSize: 12 },
  number: { ...globalFont.numberBold, fontSize: 20, lineHeight: 26 },
});

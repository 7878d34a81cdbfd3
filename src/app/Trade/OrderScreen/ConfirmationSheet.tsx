/*
 * Turns an order draft into labelled rows on a sheet and passes the user's decision to reply. The
 * confirm button replies 'yes', while the back button and closing the sheet both reply 'no'. A
 * limit order gets a row for its price, and a market order gets a warning in red instead.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { ValueText } from '@/components/FittedText/ValueText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { ScrollSheet } from '@/components/ScrollSheet';
import { globalFont } from '@/components/styles';
import { OrderTypeTextMap, SideTextMap } from '@/config/orderTypes';
import { useGlobalStore } from '@/stores/global';
import { formatPriceByMarket, formatPriceWithPadding, priceDecimals } from '@/utils/instrumentPrice';
import { formatThousandSeparator, formatThousandsPreserveDecimalsText } from '@/utils/number';
import type { AskedProps } from './OrderQuestions';
import type { OrderDraft } from './orderFlow';
import { estimatedAmount } from './orderForm';

/** Shows the order as it will be sent, and asks for a confirmation. */
export function ConfirmationSheet({ draft, visible, reply }: AskedProps & { draft: OrderDraft }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // These values come from the draft and not from the live form, so the sheet describes the order
  // that the question is about.
  const { account, side, orderType, currency, instrumentId, instrumentType } = draft;
  // Never rounded: it must be the price that is sent.
  const price = formatPriceWithPadding(draft.price, priceDecimals(instrumentId, instrumentType));
  // An estimate for information, worked out from the draft by the same function that the order
  // form uses. It isn't part of what the user sets, so it may follow the market's usual price
  // format, unlike the price above.
  const amount = formatPriceByMarket(estimatedAmount(draft), instrumentId, instrumentType);
  // Each row is a label, a value and perhaps a colour. The labels are also the React keys, so they
  // must stay unique. The price row is spread from a list of one or none, which leaves no gap for
  // a market order. The cast is needed because TypeScript would infer plain arrays instead of
  // tuples. An account with an empty label falls back to its name and currency: 'A' and 'HKD' give
  // 交易账户（A）.HKD.
  const rows = [
    ['交易账户', account.label || `交易账户（${account.accountName || '--'}）.${currency}`],
    ['名称', draft.instrumentName || '--'],
    ['代码', instrumentId],
    ['方向', SideTextMap[side], side === 'Buy' ? colors.stockRed : colors.stockGreen],
    ['订单类型', OrderTypeTextMap[orderType]],
    ...(orderType === 'Limit' ? [['限价', formatThousandsPreserveDecimalsText(price)]] : []),
    ['数量', formatThousandSeparator(draft.quantity)],
    ['预估下单金额', `${formatThousandsPreserveDecimalsText(amount)} ${currency}`],
  ] as [label: string, value: string, color?: string][];
  return (
    <ScrollSheet
      title="订单详情"
      visible={visible}
      onClose={() => reply('no')}
      modalStyles={{ titleStyles: styles.title, bodyStyles: styles.body }}
    >
      {rows.map(([label, value, color]) => (
        <View key={label} style={styles.row}>
          <Text style={[styles.label, { color: quietColor }]}>{label}</Text>
          <ValueText style={[styles.value, { color: color ?? colors.text }]}>{value}</ValueText>
        </View>
      ))}
      {orderType === 'Market' && (
        <Text style={[styles.note, { color: colors.stockRed }]}>
          提醒：您正在提交市价单，请注意市价单的成交价格没有任何保证，这意味着您的订单可能以任何价格成交，请评估相关风险后谨慎下单。
        </Text>
      )}
      <Button title="确认" style={styles.confirm} onPress={() => reply('yes')} />
      <Button title="返回" type="secondary" onPress={() => reply('no')} />
    </ScrollSheet>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 18, fontWeight: '600' },
  body: { minHeight: 0, gap: 10 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 26 },
  label: { fontSize: 14 },
  value: { ...globalFont.numberMedium, flex: 1, fontSize: 16, textAlign: 'right' },
  note: { fontSize: 13, lineHeight: 20 },
  confirm: { marginTop: 8 },
});

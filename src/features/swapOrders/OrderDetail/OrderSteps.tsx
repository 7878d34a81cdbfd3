/*
 * Renders an order's course as a small table: a header row, the step of its entry and, once the
 * status is set and no longer 'New', a second step for its present state. Both steps are built
 * from the one order on each render, with no state of their own. The second starts as a copy of
 * the first and overrides what differs. Each step then becomes a row in which time and quantity
 * with price take two lines each.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont } from '@/components/styles';
import { OrderStatusTextMap } from '@/config/orderTypes';
import type { OmsOrder } from '@/services/http/api/orders';
import { useGlobalStore } from '@/stores/global';
import { recordTime } from '@/utils/chinaTime';
import { formatOrderPrice } from '@/utils/instrumentPrice';
import { formatAmount } from '@/utils/number';
import { orderedPrice } from '../orderedPrice';

/**
 * With these statuses the second step shows the filled quantity and the average price. An order
 * cancelled after a partial fill is among them, as it has traded too.
 */
const HAS_TRADED: readonly string[] = ['Filled', 'PartiallyFilled', 'PartiallyCanceled'];

interface Step {
  time?: string;
  quantity: string;
  price: string;
  status: string;
  color: string;
}

/** The time when the order was entered, and its present status. */
export function OrderSteps({ order }: { order: OmsOrder }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const { orderStatus, createTime, updateTime, instrumentId, instrumentType } = order;
  const entered: Step = {
    time: createTime,
    quantity: formatAmount(order.quantity),
    price: orderedPrice(order),
    status: '已委托',
    color: colors.warning,
  };
  // The order of the spreads matters, since later fields win. Spreading `false` adds nothing, so a
  // 'Rejected' or 'Canceled' order keeps the ordered quantity and price. A 'PartiallyFilled' order
  // with quantity 1000 and cumQty 300 shows 300 at its average price.
  const now: Step = {
    ...entered,
    time: updateTime || createTime,
    ...(HAS_TRADED.includes(orderStatus) && {
      quantity: formatAmount(order.cumQty),
      price: formatOrderPrice(order.avgPrice, instrumentId, instrumentType),
    }),
    status: OrderStatusTextMap[orderStatus] ?? orderStatus,
    color: orderStatus === 'Rejected' ? colors.stockRed : colors.text,
  };
  // With an empty status or 'New' there is nothing to tell beyond the entry.
  const steps = orderStatus && orderStatus !== 'New' ? [entered, now] : [entered];
  return (
    <View>
      <View style={styles.row}>
        <Text style={[styles.title, styles.time, { color: quietColor }]}>时间</Text>
        <Text style={[styles.title, styles.amounts, { color: quietColor }]}>数量/价格</Text>
        <Text style={[styles.status, styles.title, { color: quietColor }]}>状态</Text>
      </View>
      {steps.map(({ time, quantity, price, status, color }) => {
        // The defaults replace missing parts only: a text without a space gives '--' as the clock,
        // while an empty text leaves the date empty.
        const [date = '--', clock = '--'] = recordTime(time).split(' ');
        return (
          <View key={status} style={[styles.row, styles.step, { borderTopColor: colors.border }]}>
            <TwoLines top={date} bottom={clock} style={styles.time} />
            <TwoLines top={quantity} bottom={price} style={styles.amounts} />
            <Text style={[styles.status, { color }]}>{status}</Text>
          </View>
        );
      })}
    </View>
  );
}

function TwoLines({ top, bottom, style }: { top: string; bottom: string; style: StyleProp<ViewStyle> }) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return (
    <View style={style}>
      <FittedText style={[styles.text, { color }]}>{top}</FittedText>
      <FittedText style={[styles.text, { color }]}>{bottom}</FittedText>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  step: { paddingVertical: 10, borderTopWidth: StyleSheet.hairlineWidth },
  title: { paddingVertical: 6, fontSize: 13 },
  time: { width: 96 },
  amounts: { flex: 1, minWidth: 0 },
  status: { width: 84, fontSize: 14, textAlign: 'right' },
  text: { ...globalFont.numberRegular, fontSize: 14, lineHeight: 19 },
});

/*
 * Lays out an order's fields as cards of labelled values, grouped into identity, what was ordered,
 * what was dealt, and terms with costs. Texts for codes come from lookup tables and numbers from
 * the shared formatters, with "--" where a code is unknown or a text is missing. The account and
 * the order number go through `copyable`, which adds a copy button only if there is something to
 * copy.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { copyToClipboard } from '@/components/copyToClipboard';
import { FieldsCard, type FieldsCardItem } from '@/components/FieldsCard';
import { Icon } from '@/components/Icon';
import { sideColor } from '@/components/styles/priceColor';
import { OrderTypeTextMap, SideTextMap } from '@/config/orderTypes';
import { table } from '@/config/table';
import type { OmsOrder } from '@/services/http/api/orders';
import { useGlobalStore } from '@/stores/global';
import { formatOrderPrice } from '@/utils/instrumentPrice';
import { formatAmount, formatThousandSeparator } from '@/utils/number';
import { orderedPrice } from '../orderedPrice';

/**
 * A value outside this table shows as "--", not as the server's code.
 */
const TIME_IN_FORCE = table({ Day: '当日有效', FillAndKill: 'FAK', FillOrKill: 'FOK' });

/** Every field of an order, in four groups. */
export function DetailFields({ order }: { order: OmsOrder }) {
  const colors = useGlobalStore((state) => state.colors);
  const { partyName, currency, side, instrumentId, instrumentType } = order;
  // Built only when both parts are known, so that no half-filled account can be copied. For a
  // party P and the currency CNY it reads 交易账户(P).CNY.
  const account = partyName && currency ? `交易账户(${partyName}).${currency}` : '';
  // Undefined for an unknown side, which then shows "--" without a colour.
  const sideText = SideTextMap[side];
  const groups: FieldsCardItem[][] = [
    [
      copyable('交易账户', order.orderAccountLabel || account, account),
      copyable('订单编号', order.orderId ? String(order.orderId) : ''),
    ],
    [
      {
        label: '交易方向',
        value: sideText ? <Text style={{ color: sideColor(colors, side) }}>{sideText}</Text> : '--',
      },
      { label: '订单类型', value: OrderTypeTextMap[order.orderType ?? ''] ?? '--' },
      { label: '委托数量', value: formatAmount(order.quantity) },
      { label: '委托价', value: orderedPrice(order) },
    ],
    [
      { label: '成交数量', value: formatAmount(order.cumQty) },
      { label: '待成交数量', value: formatAmount(order.pendingQty) },
      { label: '成交均价', value: formatOrderPrice(order.avgPrice, instrumentId, instrumentType) },
      { label: '成交金额', value: formatThousandSeparator(order.cumFund) },
    ],
    [
      { label: '订单时效', value: TIME_IN_FORCE[order.timeInForce ?? ''] ?? '--' },
      { label: '交易币种', value: currency || '--' },
      { label: '交易费用', value: formatThousandSeparator(order.tradeFees) },
      { label: '交收金额', value: formatThousandSeparator(order.deliveryFund) },
    ],
  ];
  // The index can serve as key because the groups are fixed in number and order.
  return (
    <View style={styles.groups}>
      {groups.map((list, index) => (
        <FieldsCard key={index} list={list} styles={{ containerStyle: styles.group }} />
      ))}
    </View>
  );
}

/**
 * The shown and the copied text may differ: the account shows its label if it has one, but the
 * full account is copied. With a label and no currency there is nothing to copy, so the label
 * appears as plain text. Being a `const` below its user is fine, as it is called only on
 * rendering, after the module has loaded.
 */
const copyable = (label: string, text: string, copied = text): FieldsCardItem => ({
  label,
  value: copied ? <CopyButton label={label} text={text} copied={copied} /> : text || '--',
});

/**
 * A component of its own, so that its hook runs only where a button is shown. The spoken label
 * names the visible text, which for an account can differ from the copied one.
 */
function CopyButton({ label, text, copied }: { label: string; text: string; copied: string }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      style={({ pressed }) => [styles.copy, pressed && styles.pressed]}
      accessibilityRole="button"
      aria-label={`复制${label}：${text}`}
      hitSlop={6}
      onPress={() => void copyToClipboard(copied, `${label}已复制`)}
    >
      <Text numberOfLines={2} style={[styles.copyText, { color: colors.textSecondary }]}>
        {text}
      </Text>
      <Icon name="copy" size={14} color={colors.common600} />
    </Pressable>
  );
}

/**
 * `flexShrink` on both the button and its text lets a long account wrap to its two lines instead
 * of pushing the icon out of the row.
 */
const styles = StyleSheet.create({
  groups: { gap: 1 },
  group: { paddingVertical: 8, borderRadius: 0 },
  copy: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.5 },
  copyText: { flexShrink: 1, fontSize: 14, textAlign: 'right' },
});

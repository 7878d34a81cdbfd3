/*
 * Identifies an order by underlying, structure, term and size in one centred text; a missing name
 * or term renders as nothing, and only the space next to it remains.
 */
import { StyleSheet, Text } from 'react-native';
import type { BrokerOrder } from '@/services/http/api/options';
import { useGlobalStore } from '@/stores/global';
import { wanText } from '../rules/enquiries';

/** Names the order in a dialog about it. */
export function OrderName({ order }: { order: BrokerOrder }) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return (
    <Text style={[styles.name, { color }]}>
      {order.instrumentName} {order.strategyName} {order.termWithUnit} {wanText(order.orderNotional)}
    </Text>
  );
}

const styles = StyleSheet.create({ name: { marginBottom: 10, fontSize: 14, textAlign: 'center' } });

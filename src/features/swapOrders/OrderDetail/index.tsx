/*
 * Shows one order as a card with its status, instrument and steps, followed by its further fields.
 * The order handed in is only the starting point: `useNewestOf` follows the same order in the
 * account store, and the parts below receive that latest record, so they agree with each other.
 * When the order is no longer listed, the last record seen stays on display.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { globalFont, marketTagColors } from '@/components/styles';
import type { OmsOrder } from '@/services/http/api/orders';
import { isSameLoggedOrder, useAccountStore, withShownStatus } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { DetailFields } from './DetailFields';
import { OrderStatusMark } from './OrderStatusMark';
import { OrderSteps } from './OrderSteps';
import { parseInstrumentId } from './parseInstrumentId';

/** The details of an order, for `CommonPage`. */
export function OrderDetail({ order }: { order: OmsOrder }) {
  const colors = useGlobalStore((state) => state.colors);
  const newest = useNewestOf(order);
  return (
    <View style={{ backgroundColor: colors.secondBackground }}>
      <View style={[styles.card, { backgroundColor: colors.background }]}>
        <OrderStatusMark status={newest.orderStatus} />
        <InstrumentLine order={newest} />
        <OrderSteps order={newest} />
      </View>
      <DetailFields order={newest} />
    </View>
  );
}

/** The latest record of the order, kept when it leaves the list of today's orders. */
function useNewestOf(order: OmsOrder): OmsOrder {
  useUpToDate('orders');
  // The initializer runs on mount only; from then on, changes come from the store's list.
  const [newest, setNewest] = useState(() => withShownStatus(order));
  // The search compares with the latest record, not with the prop, so fields that an earlier
  // update brought in count for the match.
  const listed = useAccountStore(({ entrustedList }) => entrustedList.find((one) => isSameLoggedOrder(one, newest)));
  // Setting state during rendering makes React render again at once with the new record. The check
  // for a difference ends this after one round; without it the component would render endlessly.
  if (listed && listed !== newest) setNewest(listed);
  return listed ?? newest;
}

/**
 * An order without an instrument id gets '' here, which the parser turns into the code '--' and no
 * market, so the market tag is left out.
 */
function InstrumentLine({ order: { instrumentId = '', instrumentName } }: { order: OmsOrder }) {
  const colors = useGlobalStore((state) => state.colors);
  const knownName = useAppStore((state) => state.instrumentMap[instrumentId]);
  const { code, market } = parseInstrumentId(instrumentId);
  return (
    <View style={styles.instrument}>
      <Text numberOfLines={1} style={[styles.name, { color: colors.text }]}>
        {knownName || instrumentName || '--'}
      </Text>
      {market && (
        <Text style={[styles.code, { color: marketTagColors[market.toUpperCase()] ?? colors.warning }]}>{market}</Text>
      )}
      <Text style={[styles.code, { color: colors.common600 }]}>{code}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 14, marginBottom: 10, paddingHorizontal: 16, paddingVertical: 20 },
  instrument: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  name: { flexShrink: 1, fontSize: 18, fontWeight: '500' },
  code: { ...globalFont.numberRegular, fontSize: 16 },
});

/*
 * Supplies the cells that order lists have in common: instrument, side, status and plain quiet
 * text, with a wrapper for two lines. They read names and colours from the stores themselves, so a
 * list only passes the order or a value. Codes become display texts through the maps in the
 * config, and a code unknown there is shown as it stands.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { ExplainButton } from '@/components/ExplainButton';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { renderItem } from '@/components/InstrumentLabel';
import { sideColor } from '@/components/styles/priceColor';
import { OrderStatusTextMap, SideTextMap } from '@/config/orderTypes';
import type { OmsOrder } from '@/services/http/api/orders';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';

// The cells of order lists.

/** Two right-aligned lines. */
export const Lines = ({ children }: { children: ReactNode }) => <View style={styles.lines}>{children}</View>;

export function OrderInstrument({ order: { instrumentId = '', instrumentName } }: { order: OmsOrder }) {
  // The name in the app store takes precedence over the one in the order, which fills in when the
  // store has none.
  const knownName = useAppStore((state) => state.instrumentMap[instrumentId]);
  return renderItem({ headerTitle: knownName || instrumentName, bottomTitle: instrumentId }, true);
}

export function SideText({ side }: { side: string }) {
  // The colour is worked out inside the selector, so a store change that leaves it equal causes no
  // new render.
  const color = useGlobalStore((state) => sideColor(state.colors, side));
  // An unknown side appears as its raw code and an empty one as '--'. The parentheses are
  // required, as `??` and `||` cannot be mixed without them.
  return <Text style={[styles.text, { color }]}>{SideTextMap[side] ?? (side || '--')}</Text>;
}

/** The status of a rejected order shows the reason when pressed. */
export function StatusText({ order: { orderStatus, rejectReason } }: { order: OmsOrder }) {
  const color = useGlobalStore((state) => state.colors.text);
  const text = <Text style={[styles.text, { color }]}>{OrderStatusTextMap[orderStatus] ?? (orderStatus || '--')}</Text>;
  // Only a rejected order gets the button; with any other status a reason in the order is not
  // shown.
  if (orderStatus !== 'Rejected') return text;
  return <ExplainButton text={text} title="拒绝原因" contentText={rejectReason || '--'} />;
}

export function QuietText({ children }: { children: string }) {
  const color = useQuietColor();
  return <FittedText style={[styles.text, { color }]}>{children}</FittedText>;
}

const styles = StyleSheet.create({
  lines: { alignItems: 'flex-end', gap: 2, maxWidth: '100%' },
  text: { fontSize: 13, lineHeight: 16 },
});

import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { ApplicationPage } from '@/components/ApplicationPage';
import { reloadSmallestSizes } from '@/features/options/minimumSize';
import type { OrderSending } from './useOrderSending';

interface OrderPageProps {
  title: string;
  buttonTitle: string;
  disabled: boolean;
  sending: OrderSending;
  onSubmit: () => void;
  children: ReactNode;
}

/** The page around the form of an option order. */
export function OrderPage({ sending: { pending }, children, ...page }: OrderPageProps) {
  useEffect(reloadSmallestSizes, []);
  return (
    <ApplicationPage pending={pending} {...page}>
      {/* locked while the order is being sent: edits wouldn't change it */}
      <View style={[styles.cards, pending && styles.locked]}>{children}</View>
    </ApplicationPage>
  );
}

const styles = StyleSheet.create({ cards: { gap: 12 }, locked: { pointerEvents: 'none' } });

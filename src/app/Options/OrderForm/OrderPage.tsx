/*
 * Puts the form of an option order on an application page and reloads the smallest sizes when that
 * page opens.
 */
import { type ReactNode, useEffect } from 'react';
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
  // The empty list limits this to once per mount; otherwise every keystroke that renders the page
  // could reload them.
  useEffect(reloadSmallestSizes, []);
  return (
    <ApplicationPage pending={pending} {...page}>
      {children}
    </ApplicationPage>
  );
}

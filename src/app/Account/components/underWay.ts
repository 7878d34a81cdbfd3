import { useEffect, useEffectEvent } from 'react';
import { create } from 'zustand';
import { isSameCustomer } from '@/services/session';

interface Sending {
  /** The kind of form, and the account if it only concerns one. */
  form: string;
  /** The `sessionNumber()` at the press. */
  session: number;
}

const useSendingStore = create<{ underWay: readonly Sending[] }>(() => ({ underWay: [] }));

/** Sends a request that stays known until its response, even if the page of its form is closed. */
export async function sendKnown<Answer>(sending: Sending, send: () => Promise<Answer>): Promise<Answer> {
  useSendingStore.setState(({ underWay }) => ({ underWay: [...underWay, sending] }));
  try {
    return await send();
  } finally {
    useSendingStore.setState(({ underWay }) => ({ underWay: underWay.filter((one) => one !== sending) }));
  }
}

/** Whether the customer's last request from such a form has no response yet. */
export const useIsUnderWay = (form: string): boolean =>
  useSendingStore(({ underWay }) => underWay.some((one) => one.form === form && isSameCustomer(one.session)));

/** Loads again what a form shows once the request of an earlier one, which was left, has its response. */
export function useReloadAfterEarlier(isEarlierUnderWay: boolean, reload: () => unknown): void {
  const loadAgain = useEffectEvent(() => void reload());
  useEffect(() => (isEarlierUnderWay ? () => loadAgain() : undefined), [isEarlierUnderWay]);
}

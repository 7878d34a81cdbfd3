import { create } from 'zustand';
import { isSameCustomer } from '@/services/session';

interface Sending {
  /** What it is about: the kind of form, and the account, order or card if it only concerns one. */
  subject: string;
  /** The `sessionNumber()` at the press. */
  session: number;
}

const useSendingStore = create<{ underWay: readonly Sending[] }>(() => ({ underWay: [] }));

/** Sends a form's request. `useIsEarlierUnderWay` knows of it until the response, even if the form's page is closed. */
export async function sendTracked<Answer>(sending: Sending, send: () => Promise<Answer>): Promise<Answer> {
  useSendingStore.setState(({ underWay }) => ({ underWay: [...underWay, sending] }));
  try {
    return await send();
  } finally {
    useSendingStore.setState(({ underWay }) => ({ underWay: underWay.filter((one) => one !== sending) }));
  }
}

/** Whether something about this subject is being sent. */
export const isUnderWay = (subject: string, { underWay } = useSendingStore.getState()): boolean =>
  underWay.some((one) => one.subject === subject && isSameCustomer(one.session));

/** Props of a form's button while `useIsEarlierUnderWay`: text elsewhere would move the form when the response comes. */
export const EARLIER_UNDER_WAY = { title: '上一笔提交中...', accessibilityLabel: undefined, disabled: true };

/**
 * Whether the customer left such a form while it was being sent, and there is no response yet. `pending` tells whether
 * this page is sending one itself.
 */
export const useIsEarlierUnderWay = (subject: string, { pending }: { pending: boolean }): boolean =>
  useSendingStore((sending) => isUnderWay(subject, sending)) && !pending;

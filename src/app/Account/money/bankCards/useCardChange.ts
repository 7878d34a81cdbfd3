import { useEndOf } from '@/components/hooks/useEndOf';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { tellFailure, tellUnprepared } from '@/components/requests/tellFailure';
import { sendTracked, useIsEarlierUnderWay } from '@/components/requests/underWay';
import { Toast } from '@/components/Toast';
import type { Currency } from '@/config/currencies';
import {
  type BankAccountRecord,
  disableAccountBankApi,
  editBankAccountCurrencyApi,
  enableAccountBankApi,
  getAccountBankListApi,
} from '@/services/http/api/bankCards';
import { sessionNumber } from '@/services/session';
import { useAppStore } from '@/stores/app';
import type { LoadState } from '@/stores/realtime/reloads';
import { type Id, isSameId } from '@/utils/id';
import { useLatest } from '@/utils/useLatest';
import { bankOf } from './cardTexts';

const FAILED = '修改失败，请稍后再试';

interface CardToChange {
  card: BankAccountRecord;
  partyId: Id;
  /** Whether the card is up to date. */
  freshness: LoadState;
}

/**
 * Sends the changes of a bank card, one at a time, also when its page was left during one and opened again. `pending`
 * until the page shows the outcome.
 */
export function useCardChange({ card: { bankAccountId }, partyId, freshness }: CardToChange) {
  const subject = `card ${bankAccountId}`;
  const whenReloaded = useEndOf(freshness === 'loading');
  const latestFreshness = useLatest(freshness);
  const { run, pending } = usePendingAction(async (send: () => Promise<void>) => {
    await sendTracked({ subject, session: sessionNumber() }, send);
    await whenReloaded();
    if (latestFreshness() === 'failed') Toast.fail('请求银行卡列表失败'); // the old state is still shown
  });
  const isEarlierUnderWay = useIsEarlierUnderWay(subject, { pending });

  const setEnabled = async (enabled: boolean) => {
    const options = { session: sessionNumber() };
    // The server takes the whole card, so it must get the latest one.
    const list = await getAccountBankListApi({ id: partyId }, options);
    const card = list.data?.find((one) => isSameId(one.bankAccountId, bankAccountId));
    if (!card) return tellUnprepared(list, FAILED);
    const bankCode = card.bankCode || bankOf(card, useAppStore.getState().bankList)?.strBankCode || '';
    const body = { ...card, partyId, bankCode };
    const result = await (enabled
      ? enableAccountBankApi({ ...body, enabled }, options)
      : disableAccountBankApi({ ...body, enabled }, options));
    if (!result.success) tellFailure(result, FAILED);
  };

  const setCurrencies = async (currencies: Currency[], onResponse: () => void) => {
    const result = await editBankAccountCurrencyApi({ partyId, bankAccountId, currencies });
    onResponse();
    if (result.success) Toast.success('修改成功');
    else tellFailure(result, FAILED);
  };

  return {
    pending: pending || isEarlierUnderWay,
    setEnabled: (enabled: boolean) => void run(() => setEnabled(enabled)),
    /** `onResponse` is called before `pending` ends. */
    setCurrencies: (currencies: Currency[], onResponse: () => void) =>
      void run(() => setCurrencies(currencies, onResponse)),
  };
}

export type CardChange = ReturnType<typeof useCardChange>;

import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { accountTitle, type SelectedTradeAccount, selectedPartyCode, useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import type { LoadStatus } from '@/stores/realtime/reloads';

export type LoadState = LoadStatus['state'];

interface Form {
  /** Whether the account may do what the form is for. When the app has to choose one, it prefers such an account. */
  suits: (account: TradeAccountRecord) => boolean | undefined;
  /** From the press that sends the form until that press has ended: the account stays the same. */
  isSending: boolean;
  /** Called when the app has replaced the account while the page was open. */
  onReplaced?: () => void;
}

export interface TradingAccount {
  /** The accounts that can trade: logged in, and with the status NORMAL. */
  offered: TradeAccountRecord[];
  /** Always the selected trade account. */
  account: TradeAccountRecord | undefined;
  accountsState: LoadState;
  detail: SelectedTradeAccount;
  detailState: LoadState;
  pick: (partyCode: string) => void;
  reload: () => Promise<void>;
  /** Says that the app has replaced the account; undefined once the customer has closed it or picked another one. */
  notice: string | undefined;
  closeNotice: () => void;
}

/** Only the account's detail has its permissions. */
const isDetailed = ({ swapTradeOrderVariety, capitalAccounts }: SelectedTradeAccount) =>
  swapTradeOrderVariety !== undefined || capitalAccounts !== undefined;

/**
 * The trade account of a page with a form that sends orders or enquiries. If the selected account can't trade, for
 * example during its settlement, another one is selected instead, with a notice. So everything on the page concerns the
 * same account.
 */
export function useTradingAccount({ suits, isSending, onReplaced }: Form): TradingAccount {
  const list = useAccountStore((state) => state.trsAccountList);
  const loggedIn = useAccountStore((state) => state.hasLoginTradeAccounts);
  const selected = useAccountStore(selectedPartyCode);
  const detail = useAccountStore((state) => state.trsAccountDetail);
  const accountsLoad = useUpToDate('tradeAccounts');
  const detailLoad = useUpToDate('accountDetail');
  /** The account for which the form is being sent. */
  const [sending, setSending] = useState<string>();

  const offered = list.filter(({ partyCode, accountStatus }) => {
    const canTrade = accountStatus === 'NORMAL' && loggedIn.some((account) => account.partyCode === partyCode);
    return canTrade || partyCode === sending;
  });
  const account = offered.find(({ partyCode }) => partyCode === (sending ?? selected));
  const stillSending = isSending ? (sending ?? account?.partyCode) : undefined;
  if (stillSending !== sending) setSending(stillSending);
  // A page above this one may show the selected account, which must not change there without a notice.
  const isInFront = useIsFocused();
  const substitute = account || !isInFront ? undefined : (offered.find(suits) ?? offered[0])?.partyCode;

  useEffect(() => {
    if (substitute) select(substitute);
  }, [substitute]);
  const { isReplaced, acknowledge } = useReplacement(account?.partyCode, onReplaced);
  const detailState = isDetailed(detail) ? 'loaded' : detailLoad.state === 'loading' ? 'loading' : 'failed';
  return {
    offered,
    account,
    accountsState: accountsLoad.isKnown ? 'loaded' : accountsLoad.state,
    detail,
    detailState,
    pick: (partyCode) => {
      acknowledge(partyCode);
      select(partyCode);
    },
    reload: async () => {
      await Promise.all([!account && accountsLoad.reload(), detailState === 'failed' && detailLoad.reload()]);
    },
    notice: isReplaced && account ? `原账户暂不可用，已切换为${accountTitle(account)}` : undefined,
    closeNotice: () => acknowledge(account?.partyCode),
  };
}

/** Whether the page's account has changed without the customer's doing. */
function useReplacement(partyCode: string | undefined, onReplaced?: () => void) {
  const [isReplaced, setReplaced] = useState(false);
  /** The account that the customer knows to be the page's. */
  const known = useRef<string>(undefined);
  const follow = useEffectEvent((present: string) => {
    const isOther = known.current !== undefined && known.current !== present;
    known.current = present;
    if (!isOther) return;
    setReplaced(true);
    onReplaced?.();
  });
  useEffect(() => {
    if (partyCode) follow(partyCode);
  }, [partyCode]);
  const acknowledge = (present: string | undefined) => {
    known.current = present;
    setReplaced(false);
  };
  return { isReplaced, acknowledge };
}

function select(partyCode: string): void {
  const { trsAccountList, selectTradeAccount } = useAccountStore.getState();
  const account = trsAccountList.find((one) => one.partyCode === partyCode);
  if (account) selectTradeAccount(account);
}

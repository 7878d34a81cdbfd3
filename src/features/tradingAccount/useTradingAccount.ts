import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { accountTitle, type SelectedTradeAccount, selectedPartyCode, useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import type { LoadState } from '@/stores/realtime/reloads';
import { type Id, isSameId } from '@/utils/id';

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
  pick: (partyCode: Id) => void;
  reload: () => Promise<void>;
  /** Says that the app has replaced the account; undefined once the customer has closed it or picked another one. */
  notice: string | undefined;
  closeNotice: () => void;
}

/** Whether the detail has been loaded: the store doesn't take these fields from the list. */
const isDetailed = ({ swapTradeOrderVariety, capitalAccounts }: SelectedTradeAccount) =>
  swapTradeOrderVariety !== undefined || capitalAccounts !== undefined;

/** Some services send the permissions only in the list of accounts. */
const withListedPermissions = (detail: SelectedTradeAccount, listed: SelectedTradeAccount = {}) => ({
  ...detail,
  swapTradeOrderVariety: detail.swapTradeOrderVariety ?? listed.swapTradeOrderVariety ?? undefined,
});

/**
 * The trade account of a page with a form that sends orders or enquiries. If the selected account can't trade, for
 * example during its settlement or after its login has ended, the form gets another one that suits it, with a notice.
 * That one is selected, so everything on the page concerns the same account.
 */
export function useTradingAccount({ suits, isSending, onReplaced }: Form): TradingAccount {
  const list = useAccountStore((state) => state.trsAccountList);
  const loggedIn = useAccountStore((state) => state.hasLoginTradeAccounts);
  const selected = useAccountStore(selectedPartyCode);
  const storedDetail = useAccountStore((state) => state.trsAccountDetail);
  const accountsLoad = useUpToDate('tradeAccounts');
  const detailLoad = useUpToDate('permissions');
  /** The form's account as the customer knows it, and whether the app has put it in place of another. */
  const [known, setKnown] = useState<{ partyCode?: Id; isReplacement: boolean }>({ isReplacement: false });
  const sending = isSending ? known.partyCode : undefined;

  const offered = list.filter(({ partyCode, accountStatus }) => {
    const canTrade = accountStatus === 'NORMAL' && loggedIn.some((account) => isSameId(account.partyCode, partyCode));
    return canTrade || isSameId(partyCode, sending);
  });
  const account = offered.find(({ partyCode }) => isSameId(partyCode, sending ?? selected));

  // After the end of a login the store selects any other account: it doesn't know what the form needs.
  const isKnown = account && isSameId(known.partyCode ?? account.partyCode, account.partyCode);
  const fitting = isKnown || (account && suits(account)) ? account : (offered.find(suits) ?? account ?? offered[0]);
  const isSettled = fitting === account && isSameId(fitting?.partyCode, known.partyCode);
  // A page above this one may show the selected account, which must not change there without a notice.
  const next = useIsFocused() && !isSettled ? fitting?.partyCode : undefined;
  const take = useEffectEvent((partyCode: Id) => {
    const isReplacement = known.partyCode !== undefined && !isSameId(known.partyCode, partyCode);
    setKnown({ partyCode, isReplacement });
    if (!isSameId(partyCode, selected)) select(partyCode);
    if (isReplacement) onReplaced?.();
  });
  useEffect(() => {
    if (next) take(next);
  }, [next]);

  const isLoaded = detailLoad.isKnown || isDetailed(storedDetail);
  const detail = isLoaded ? withListedPermissions(storedDetail, account) : storedDetail;
  const detailState = isDetailed(detail) ? 'loaded' : detailLoad.state === 'loading' ? 'loading' : 'failed';
  return {
    offered,
    account,
    accountsState: accountsLoad.isKnown ? 'loaded' : accountsLoad.state,
    detail,
    detailState,
    pick: (partyCode) => {
      setKnown({ partyCode, isReplacement: false });
      select(partyCode);
    },
    reload: async () => {
      await Promise.all([!account && accountsLoad.reload(), detailState === 'failed' && detailLoad.reload()]);
    },
    notice: known.isReplacement && account ? `原账户暂不可用，已切换为${accountTitle(account)}` : undefined,
    closeNotice: () => setKnown({ ...known, isReplacement: false }),
  };
}

function select(partyCode: Id): void {
  const { trsAccountList, selectTradeAccount } = useAccountStore.getState();
  const account = trsAccountList.find((one) => isSameId(one.partyCode, partyCode));
  if (account) selectTradeAccount(account);
}

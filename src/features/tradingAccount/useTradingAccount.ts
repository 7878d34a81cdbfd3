import { useEffect, useState } from 'react';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { type SelectedTradeAccount, selectedPartyCode, useAccountStore } from '@/stores/account';
import type { LoadState } from './permission';

interface TradingAccount {
  /** The accounts that can trade: logged in, and with the status NORMAL. */
  offered: TradeAccountRecord[];
  /** Always the selected trade account. */
  account: TradeAccountRecord | undefined;
  accountsState: LoadState;
  detail: SelectedTradeAccount;
  detailState: LoadState;
  pick: (partyCode: string) => void;
  reload: () => Promise<void>;
}

/** Only the account's detail has its permissions. */
const isDetailed = ({ swapTradeOrderVariety, capitalAccounts }: SelectedTradeAccount) =>
  swapTradeOrderVariety !== undefined || capitalAccounts !== undefined;

/**
 * The trade account of the order screen. If the selected account can't trade, for example during its settlement, the
 * first one that can is selected instead. So everything on the screen concerns the same account. It doesn't change while
 * an order is running.
 */
export function useTradingAccount(isOrdering = false): TradingAccount {
  const list = useAccountStore((state) => state.trsAccountList);
  const loggedIn = useAccountStore((state) => state.hasLoginTradeAccounts);
  const selected = useAccountStore(selectedPartyCode);
  const detail = useAccountStore((state) => state.trsAccountDetail);
  const [accountsState, setAccountsState] = useState<LoadState>('loading');
  /** The account whose request for the detail has ended, successfully or not. */
  const [settled, setSettled] = useState('');
  /** The account of the running order. */
  const [ordering, setOrdering] = useState<string>();

  const offered = list.filter(({ partyCode, accountStatus }) => {
    const canTrade = accountStatus === 'NORMAL' && loggedIn.some((account) => account.partyCode === partyCode);
    return canTrade || partyCode === ordering;
  });
  const account = offered.find(({ partyCode }) => partyCode === (ordering ?? selected));
  const stillOrdering = isOrdering ? (ordering ?? account?.partyCode) : undefined;
  if (stillOrdering !== ordering) setOrdering(stillOrdering);
  const substitute = account ? undefined : offered[0]?.partyCode;

  const loadAccounts = async () => {
    const before = useAccountStore.getState().trsAccountList;
    const after = await useAccountStore.getState().syncTradeAccountListHandle();
    setAccountsState(after === before ? 'failed' : 'loaded');
  };
  const loadDetail = async (partyCode: string) => {
    setSettled('');
    await useAccountStore.getState().getTradeAccountDetailHandle({ partyCode });
    if (partyCode === selectedPartyCode(useAccountStore.getState())) setSettled(partyCode);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen opens
  useEffect(() => void loadAccounts(), []);
  useEffect(() => {
    if (substitute) select(substitute);
  }, [substitute]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another account is a reason to load
  useEffect(() => {
    if (selected) void loadDetail(selected);
  }, [selected]);

  const stateWithoutDetail = settled === selected ? 'failed' : 'loading';
  const detailState = isDetailed(detail) ? 'loaded' : stateWithoutDetail;
  return {
    offered,
    account,
    accountsState,
    detail,
    detailState,
    pick: select,
    reload: async () => {
      if (!account) setAccountsState('loading');
      await Promise.all([!account && loadAccounts(), detailState === 'failed' && loadDetail(selected)]);
    },
  };
}

function select(partyCode: string): void {
  const { trsAccountList, selectTradeAccount } = useAccountStore.getState();
  const account = trsAccountList.find((one) => one.partyCode === partyCode);
  if (account) selectTradeAccount(account);
}

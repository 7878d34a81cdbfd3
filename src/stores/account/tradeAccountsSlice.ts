import {
  getTradeAccountDetailApi,
  getTradeAccountListApi,
  getTradeAccountPendingListApi,
  type PendingTradeAccount,
  type TradeAccountRecord,
} from '@/services/http/api/accounts';
import { filterHasLoggedInTradeAccounts, getCurrentTradeAccount } from '@/services/session';
import { createLoaderSlot } from './loaderSlot';
import {
  mergeTradeAccount,
  normalizeTradeAccountDetail,
  type SelectedTradeAccount,
  selectedPartyCode,
} from './tradeAccount';
import type { SliceActions } from './types';

export const freshTradeAccountsState = () => ({
  trsAccountList: [] as TradeAccountRecord[],
  /** Applications for trade accounts that are not open yet. */
  trsPendingApprovalList: [] as PendingTradeAccount[],
  trsAccountDetail: {} as SelectedTradeAccount,
  tradeAccountDetailLoading: false,
  hasLoginTradeAccounts: [] as TradeAccountRecord[],
  swapEyeVisible: false,
  optionEyeVisible: false,
});
export type TradeAccountsState = ReturnType<typeof freshTradeAccountsState>;

type Callback = () => void;

interface DetailRequest {
  /** The account's `partyName`; the selected account's when missing. */
  orderAccountUsername?: string;
  /** Show at once what the list knows of the account. */
  preSet?: boolean;
  needLoading?: boolean;
}

export interface TradeAccountsActions {
  /** Both resolve to the new list, empty when there is no new one. */
  syncTradeAccountListHandle: () => Promise<TradeAccountRecord[]>;
  syncPendingTradeAccountListHandle: () => Promise<PendingTradeAccount[]>;
  /** Selects the account and loads its detail. */
  getTradeAccountDetailHandle: (request?: DetailRequest) => Promise<void>;
  /**
   * Tests which trade accounts are still logged in. When the selected one is not, the first that is takes its place.
   * The callback is called at the end in any case.
   */
  getHasLoginTradeAccountsHandle: (
    request?: Callback | { callback?: Callback; skipDetailFetch?: boolean },
  ) => Promise<void>;
}

export const createTradeAccountsActions: SliceActions<TradeAccountsActions> = (set, get) => {
  const selection = () => selectedPartyCode(get());
  const takeListTurn = createLoaderSlot();
  const takePendingTurn = createLoaderSlot();
  const takeDetailTurn = createLoaderSlot(selection);
  const takeLoginTestTurn = createLoaderSlot();
  const takeLoginDetailTurn = createLoaderSlot(selection);

  /** What the server says of an account is laid over what is held of it. */
  const select = (...newer: SelectedTradeAccount[]) =>
    set({ trsAccountDetail: mergeTradeAccount(get().trsAccountDetail, ...newer) });
  const listed = (partyName: string) => get().trsAccountList.find((account) => account.partyName === partyName);

  async function testLogins(skipDetailFetch: boolean) {
    const turn = takeLoginTestTurn();
    const loggedIn = await filterHasLoggedInTradeAccounts(get().trsAccountList);
    const remembered = await getCurrentTradeAccount<TradeAccountRecord>();
    if (!turn.isCurrent()) return;
    set({ hasLoginTradeAccounts: loggedIn });

    const partyCode = selection() || remembered.partyCode;
    const selected = loggedIn.find((account) => account.partyCode === partyCode);
    const target = selected ?? loggedIn[0];
    if (partyCode && !selected) {
      console.log(`[getHasLoginTradeAccountsHandle] 当前账户 ${partyCode} 已过期，清理 trsAccountDetail`);
      set({ trsAccountDetail: target ?? {} });
    }
    if (target) await selectLoggedIn(target, skipDetailFetch);
  }

  async function selectLoggedIn(account: TradeAccountRecord, skipDetailFetch: boolean) {
    const turn = takeLoginDetailTurn();
    const detail = skipDetailFetch
      ? null
      : (await getTradeAccountDetailApi({ orderAccountUsername: account.partyName }, { signal: turn.signal })).data;
    if (!turn.isCurrent()) return; // the user has chosen another account meanwhile
    select(account, normalizeTradeAccountDetail(detail ?? {}));
  }

  return {
    syncTradeAccountListHandle: async () => {
      const turn = takeListTurn();
      const { data } = await getTradeAccountListApi(true, { signal: turn.signal });
      if (!Array.isArray(data) || !turn.isCurrent()) return [];
      set({ trsAccountList: data });
      const selected = listed(get().trsAccountDetail.partyName ?? '');
      if (selected) select(selected);
      else if (data.length === 0) set({ trsAccountDetail: {} });
      return data;
    },

    syncPendingTradeAccountListHandle: async () => {
      const turn = takePendingTurn();
      const { data } = await getTradeAccountPendingListApi({ signal: turn.signal });
      if (!Array.isArray(data) || !turn.isCurrent()) return [];
      set({ trsPendingApprovalList: data });
      return data;
    },

    getTradeAccountDetailHandle: async ({ orderAccountUsername, preSet = true, needLoading = true } = {}) => {
      const partyName = orderAccountUsername || get().trsAccountDetail.partyName;
      if (!partyName) return;
      const known = listed(partyName);
      if (known && preSet) select(known);

      const turn = takeDetailTurn();
      if (needLoading) set({ tradeAccountDetailLoading: true });
      const { data } = await getTradeAccountDetailApi({ orderAccountUsername: partyName }, { signal: turn.signal });
      // A quiet load, too, ends the loading that an overtaken one has begun.
      if (turn.isNewest()) set({ tradeAccountDetailLoading: false });
      if (!data || !turn.isCurrent()) return;
      select({ partyName }, listed(partyName) ?? {}, normalizeTradeAccountDetail(data));
    },

    getHasLoginTradeAccountsHandle: async (request = {}) => {
      const { callback, skipDetailFetch = false } = typeof request === 'function' ? { callback: request } : request;
      try {
        await testLogins(skipDetailFetch);
      } catch (error) {
        console.error('[getHasLoginTradeAccountsHandle] Filter accounts error:', error);
      }
      callback?.();
    },
  };
};

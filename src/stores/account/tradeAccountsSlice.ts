import type { AccountBusinessType } from '@/config/accountTypes';
import {
  getTradeAccountDetailApi,
  getTradeAccountListApi,
  getTradeAccountOptionDetailApi,
  getTradeAccountPendingListApi,
  type PendingTradeAccount,
  type TradeAccountRecord,
} from '@/services/http/api/accounts';
import {
  filterHasLoggedInTradeAccounts,
  getTrsPartyCode,
  sessionNumber,
  setCurrentTradeAccount,
} from '@/services/session';
import { withoutNulls } from '@/utils/withoutNulls';
import { detailWithStatus, listWithStatus } from './accountStatus';
import { freshHoldings } from './holdingsSlice';
import { abortLoaders, createLoaderSlot, joinedByPolls, type QuietRequest } from './loaderSlot';
import { freshOrders } from './ordersSlice';
import { pushed } from './pushed';
import { type SelectedTradeAccount, selectedPartyCode, withNewerFields } from './tradeAccount';
import type { SliceActions } from './types';

export const freshTradeAccountsState = () => ({
  trsAccountList: [] as TradeAccountRecord[],
  /** The server has given the list since the start, so that an empty one means "no trade accounts". */
  trsAccountListReady: false,
  /** Applications for trade accounts that are not open yet. */
  trsPendingApprovalList: [] as PendingTradeAccount[],
  /** The selected trade account, with its detail once that has been loaded. Only `selectTradeAccount` selects. */
  trsAccountDetail: {} as SelectedTradeAccount,
  tradeAccountDetailLoading: false,
  /** Follows every login and logout of a trade account by itself. */
  hasLoginTradeAccounts: [] as TradeAccountRecord[],
  swapEyeVisible: false,
  optionEyeVisible: false,
  /** The business of the selected account that its page shows; transfers and withdrawals opened there are for the same. */
  shownBusiness: 'SWAP' as AccountBusinessType,
});
export type TradeAccountsState = ReturnType<typeof freshTradeAccountsState>;

export interface TradeAccountsActions {
  /**
   * The one way to select a trade account, or none. From this moment on the store and "trsAccountRecord" name it, nothing
   * of another account is shown, and late answers about that one are dropped. Load its detail and lists afterwards.
   */
  selectTradeAccount: (account: SelectedTradeAccount | null) => void;
  /**
   * Loads the detail of the account, if that is the selected one, as it is without a party code. `needLoading` false
   * keeps the loading sign off while there are funds to show.
   */
  getTradeAccountDetailHandle: (
    request?: QuietRequest & { partyCode?: string; needLoading?: boolean },
  ) => Promise<void>;
  /** Loads the selected account's option funds alone, as they are asked for again and again. */
  syncOptionFundsHandle: () => Promise<void>;
  /** Both resolve to the list held afterwards, whether or not a new one has come. */
  syncTradeAccountListHandle: (request?: QuietRequest) => Promise<TradeAccountRecord[]>;
  syncPendingTradeAccountListHandle: (request?: QuietRequest) => Promise<PendingTradeAccount[]>;
  /**
   * Tests which trade accounts are still logged in, and loads the selected one's detail anew. The selected account stays,
   * whatever its status, as long as it is logged in; else the first one that is takes its place.
   */
  getHasLoginTradeAccountsHandle: (request?: { skipDetailFetch?: boolean }) => Promise<void>;
}

export const createTradeAccountsActions: SliceActions<TradeAccountsActions> = (set, get) => {
  const selection = () => selectedPartyCode(get());
  const takeListTurn = createLoaderSlot();
  const takePendingTurn = createLoaderSlot();
  const takeDetailTurn = createLoaderSlot('selectedAccount');
  const takeOptionFundsTurn = createLoaderSlot('selectedAccount');

  /** A record of the list has less than the detail: what is null there takes nothing away. */
  const updateFromList = (record: SelectedTradeAccount) => update(withoutNulls(record));

  const update = (newer: SelectedTradeAccount) => {
    const held = get().trsAccountDetail;
    const trsAccountDetail = withNewerFields(held, newer);
    set({ trsAccountDetail });
    const { enableSwap, enableOption } = trsAccountDetail;
    const hasOtherBusinesses = enableSwap !== held.enableSwap || enableOption !== held.enableOption;
    if (hasOtherBusinesses && (enableSwap || enableOption)) set({ shownBusiness: enableSwap ? 'SWAP' : 'OPTION' });
  };

  /** What the next start needs to find the account again, and whoever names it to the user. */
  const remember = ({ accountName, partyCode, partyId, partyName }: SelectedTradeAccount) =>
    void setCurrentTradeAccount({ accountName, partyCode, partyId, partyName });

  async function testLogins(skipDetailFetch: boolean): Promise<void> {
    const session = sessionNumber();
    const remembered = await getTrsPartyCode();
    const { trsAccountList, trsAccountDetail } = get();
    const isListed = trsAccountList.some(({ partyCode }) => partyCode === selection());
    const known =
      isListed || !selection() ? trsAccountList : [...trsAccountList, trsAccountDetail as TradeAccountRecord];
    const loggedIn = await filterHasLoggedInTradeAccounts(known);
    if (session !== sessionNumber()) return;
    set({ hasLoginTradeAccounts: loggedIn });

    const wanted = selection() || remembered;
    const account = loggedIn.find(({ partyCode }) => partyCode === wanted) ?? loggedIn[0] ?? null;
    const isChange = (account?.partyCode ?? '') !== selection();
    if (isChange) get().selectTradeAccount(account);
    if (isChange || !skipDetailFetch) await get().getTradeAccountDetailHandle({ needLoading: false });
  }

  return {
    selectTradeAccount: (account) => {
      const partyCode = account?.partyCode ?? '';
      if (partyCode !== selection()) {
        abortLoaders('selectedAccount');
        if (selection()) set({ optionLists: {} }); // those of the last run are the new selection's own
        set({
          trsAccountDetail: {},
          tradeAccountDetailLoading: false,
          swapEyeVisible: false,
          optionEyeVisible: false,
          ...freshHoldings(),
          ...freshOrders(),
        });
      }
      remember(account ?? {});
      if (account) updateFromList(account);
    },

    getTradeAccountDetailHandle: joinedByPolls(async ({ partyCode = selection(), needLoading = true, isQuiet }) => {
      const { partyName, swapFundDetail, optionFundDetail } = get().trsAccountDetail;
      if (!partyName || partyCode !== selection()) return;
      const turn = takeDetailTurn();
      if (!isQuiet && (needLoading || !(swapFundDetail || optionFundDetail))) set({ tradeAccountDetailLoading: true });
      const [{ data }, newer] = await pushed.accountStatuses.during(
        getTradeAccountDetailApi({ orderAccountUsername: partyName }, { isQuiet, signal: turn.signal }),
      );
      // A quiet load, too, ends the loading that an overtaken one has begun.
      if (turn.isNewest()) set({ tradeAccountDetailLoading: false });
      if (!data || !turn.isCurrent()) return;
      update(data);
      set({ trsAccountDetail: newer.reduce(detailWithStatus, get().trsAccountDetail) });
    }),

    syncOptionFundsHandle: async () => {
      const { partyName } = get().trsAccountDetail;
      if (!partyName) return;
      const turn = takeOptionFundsTurn();
      const { data } = await getTradeAccountOptionDetailApi(
        { orderAccountUsername: partyName },
        { signal: turn.signal, isQuiet: true },
      );
      if (data && turn.isCurrent()) update({ optionFundDetail: data });
    },

    syncTradeAccountListHandle: joinedByPolls(async ({ isQuiet }) => {
      const turn = takeListTurn();
      const [{ data }, newer] = await pushed.accountStatuses.during(
        getTradeAccountListApi(true, { isQuiet, signal: turn.signal }),
      );
      if (!Array.isArray(data) || !turn.isCurrent()) return get().trsAccountList;
      const trsAccountList = newer.reduce(listWithStatus, data);
      set({ trsAccountList, trsAccountListReady: true });
      const selected = trsAccountList.find(({ partyCode }) => partyCode === selection());
      if (selected) updateFromList(selected);
      else if (data.length === 0) get().selectTradeAccount(null);
      await get().getHasLoginTradeAccountsHandle({ skipDetailFetch: true });
      return trsAccountList;
    }),

    syncPendingTradeAccountListHandle: joinedByPolls(async ({ isQuiet }) => {
      const turn = takePendingTurn();
      const { data } = await getTradeAccountPendingListApi({ isQuiet, signal: turn.signal });
      if (Array.isArray(data) && turn.isCurrent()) set({ trsPendingApprovalList: data });
      return get().trsPendingApprovalList;
    }),

    getHasLoginTradeAccountsHandle: async ({ skipDetailFetch = false } = {}) => {
      try {
        await testLogins(skipDetailFetch);
      } catch (error) {
        console.error('[getHasLoginTradeAccountsHandle] Filter accounts error:', error);
      }
    },
  };
};

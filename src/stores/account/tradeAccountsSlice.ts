import type { AccountBusinessType } from '@/config/accountTypes';
import {
  getTradeAccountDetailApi,
  getTradeAccountListApi,
  getTradeAccountOptionDetailApi,
  getTradeAccountPendingListApi,
  type PendingTradeAccount,
  type TradeAccountRecord,
} from '@/services/http/api/accounts';
import type { Turn } from '@/services/http/turns';
import type { QuietRequest } from '@/services/http/types';
import {
  filterHasLoggedInTradeAccounts,
  getTrsPartyCode,
  sessionNumber,
  setCurrentTradeAccount,
} from '@/services/session';
import { idText, isSameId } from '@/utils/id';
import { withoutSeparators } from '@/utils/number';
import { detailWithStatus, listWithStatus } from './accountStatus';
import { freshHoldings } from './holdingsSlice';
import { abortLoaders, createLoaderSlot } from './loaderSlot';
import { freshOrders } from './ordersSlice';
import { pushed } from './pushed';
import { type SelectedTradeAccount, selectedPartyCode, withListedIds, withNewerFields } from './tradeAccount';
import type { SliceActions } from './types';

export const freshTradeAccountsState = () => ({
  trsAccountList: [] as TradeAccountRecord[],
  /** Applications for trade accounts that are not open yet. */
  trsPendingApprovalList: [] as PendingTradeAccount[],
  /**
   * The selected trade account, with its detail once that has been loaded. Only `selectTradeAccount` may change the
   * selection.
   */
  trsAccountDetail: {} as SelectedTradeAccount,
  /** Updated automatically at every login and logout of a trade account. */
  hasLoginTradeAccounts: [] as TradeAccountRecord[],
  /** The stored logins have been read, so an empty list means that no account is logged in. */
  tradeLoginsReady: false,
  swapEyeVisible: false,
  optionEyeVisible: false,
  /**
   * The business (swap or option) of the selected account that is shown; transfers and withdrawals opened there concern
   * the same.
   */
  shownBusiness: 'SWAP' as AccountBusinessType,
});
export type TradeAccountsState = ReturnType<typeof freshTradeAccountsState>;

export interface TradeAccountsActions {
  /**
   * The only way to select a trade account, or none. Resets all data of the previous account at once and drops late
   * responses for it. The pages that show the account load its detail and lists.
   */
  selectTradeAccount: (account: SelectedTradeAccount | null) => void;
  /**
   * Loads the selected account's detail. Resolves to whether it succeeded, like the other loads. That includes the funds
   * for options, which some services leave out of the detail.
   */
  getTradeAccountDetailHandle: (request?: QuietRequest, options?: { withFunds?: boolean }) => Promise<boolean>;
  /** Loads only the selected account's option funds. */
  syncOptionFundsHandle: (request?: QuietRequest) => Promise<boolean>;
  syncTradeAccountListHandle: (request?: QuietRequest) => Promise<boolean>;
  syncPendingTradeAccountListHandle: (request?: QuietRequest) => Promise<boolean>;
  /**
   * Checks which trade accounts are still logged in. The selection stays while that account is logged in; otherwise the
   * first one that is gets selected.
   */
  getHasLoginTradeAccountsHandle: () => Promise<void>;
}

export const createTradeAccountsActions: SliceActions<TradeAccountsActions> = (set, get) => {
  const selection = () => selectedPartyCode(get());
  const isSelected = ({ partyCode }: SelectedTradeAccount) => isSameId(partyCode, selection());
  const takeListTurn = createLoaderSlot();
  const takePendingTurn = createLoaderSlot();
  const takeDetailTurn = createLoaderSlot('selectedAccount');
  const takeOptionFundsTurn = createLoaderSlot('selectedAccount');

  /** Some services send the detail's own fields in the list, too, but unfilled, such as funds of 0. */
  const updateFromList = ({
    swapFundDetail,
    optionFundDetail,
    capitalAccounts,
    swapTradeOrderVariety,
    ...record
  }: SelectedTradeAccount) => update(record);

  const update = (newer: SelectedTradeAccount) => {
    const held = get().trsAccountDetail;
    const trsAccountDetail = withNewerFields(held, newer);
    set({ trsAccountDetail });
    const { enableSwap, enableOption } = trsAccountDetail;
    const hasOtherBusinesses = enableSwap !== held.enableSwap || enableOption !== held.enableOption;
    if (hasOtherBusinesses && (enableSwap || enableOption)) set({ shownBusiness: enableSwap ? 'SWAP' : 'OPTION' });
  };

  const loadOptionFunds = async (turn: Turn, request?: QuietRequest): Promise<boolean> => {
    const { partyName } = get().trsAccountDetail;
    if (!partyName) return true;
    const { data } = await getTradeAccountOptionDetailApi(
      { orderAccountUsername: partyName },
      { ...request, signal: turn.signal },
    );
    if (!data || !turn.isCurrent()) return false;
    update({ optionFundDetail: data });
    return true;
  };

  /** Stored for the next start, and for texts that name the account. */
  const remember = ({ accountName, partyCode, partyId, partyName }: SelectedTradeAccount) =>
    void setCurrentTradeAccount({ accountName, partyCode, partyId, partyName });

  async function testLogins(): Promise<void> {
    const session = sessionNumber();
    const remembered = await getTrsPartyCode();
    const { trsAccountList, trsAccountDetail } = get();
    const isSelectionMissing = selection() !== '' && !trsAccountList.some(isSelected);
    const known = isSelectionMissing ? [...trsAccountList, trsAccountDetail as TradeAccountRecord] : trsAccountList;
    const loggedIn = await filterHasLoggedInTradeAccounts(known);
    if (session !== sessionNumber()) return;
    set({ hasLoginTradeAccounts: loggedIn, tradeLoginsReady: true });

    const wanted = selection() || remembered;
    const account = loggedIn.find(({ partyCode }) => isSameId(partyCode, wanted)) ?? loggedIn[0] ?? null;
    if (idText(account?.partyCode) !== idText(selection())) get().selectTradeAccount(account);
  }

  return {
    selectTradeAccount: (account) => {
      if (idText(account?.partyCode) !== idText(selection())) {
        abortLoaders('selectedAccount');
        if (selection()) set({ optionRows: {} }); // the last run's lists belong to the first selection
        set({
          trsAccountDetail: {},
          swapEyeVisible: false,
          optionEyeVisible: false,
          ...freshHoldings(),
          ...freshOrders(),
        });
      }
      remember(account ?? {});
      if (account) updateFromList(account);
    },

    getTradeAccountDetailHandle: async (request, { withFunds = true } = {}) => {
      const { partyName } = get().trsAccountDetail;
      if (!partyName) return true;
      const turn = takeDetailTurn();
      const [{ data }, newer] = await pushed.accountStatuses.during(
        getTradeAccountDetailApi({ orderAccountUsername: partyName }, { ...request, signal: turn.signal }),
      );
      if (!data || !turn.isCurrent()) return false;
      update(withListedIds(get().trsAccountDetail, data));
      set({ trsAccountDetail: newer.reduce(detailWithStatus, get().trsAccountDetail) });
      if (!withFunds || !get().trsAccountDetail.enableOption || data.optionFundDetail) return true;
      // in the detail's turn, which the poll of the option funds doesn't abort
      if (get().shownBusiness === 'SWAP') {
        void loadOptionFunds(turn, { isQuiet: true }); // swaps don't depend on them
        return true;
      }
      const isLoaded = await loadOptionFunds(turn, request);
      return isLoaded || !get().trsAccountDetail.optionFundDetail; // only known ones can be outdated
    },

    syncOptionFundsHandle: (request) => loadOptionFunds(takeOptionFundsTurn(), request),

    syncTradeAccountListHandle: async (request) => {
      const turn = takeListTurn();
      const [{ data, isEmpty }, newer] = await pushed.accountStatuses.during(
        getTradeAccountListApi(true, { ...request, signal: turn.signal }),
      );
      if (!Array.isArray(data) || !turn.isCurrent()) return false;
      // rather a fault than the end of all accounts
      if (isEmpty && (selection() || get().trsAccountList.length > 0)) return false;
      const trsAccountList = newer.reduce(listWithStatus, data);
      set({ trsAccountList });
      const selected = trsAccountList.find(isSelected);
      if (selected) updateFromList(selected);
      else if (data.length === 0) get().selectTradeAccount(null);
      await get().getHasLoginTradeAccountsHandle();
      return true;
    },

    syncPendingTradeAccountListHandle: async (request) => {
      const turn = takePendingTurn();
      const { data } = await getTradeAccountPendingListApi({ ...request, signal: turn.signal });
      if (!Array.isArray(data) || !turn.isCurrent()) return false;
      set({ trsPendingApprovalList: withoutSeparators(data) });
      return true;
    },

    getHasLoginTradeAccountsHandle: async () => {
      try {
        await testLogins();
      } catch (error) {
        console.error('[getHasLoginTradeAccountsHandle] Filter accounts error:', error);
      }
    },
  };
};

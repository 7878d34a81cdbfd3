import {
  type CapitalAccount,
  type CapitalAccountStatusInfo,
  type FundSummary,
  getAccountListApi,
  getCapitalAccountStatusApi,
} from '@/services/http/api/accounts';
import type { ApiResult } from '@/services/http/types';
import { preciseAdditionWithBigNumber } from '@/utils/number';
import { createLoaderSlot } from './loaderSlot';
import type { SliceActions } from './types';

/** A capital account with all its money: `asset` is the exact sum of what is available and what is frozen. */
export type CapitalAccountRecord = CapitalAccount & { asset: string };

export const withAsset = (account: CapitalAccount): CapitalAccountRecord => ({
  ...account,
  asset: preciseAdditionWithBigNumber(account.balance, account.frozenFund),
});

export const freshCapitalState = () => ({
  capitalAccountStatusLoading: false,
  /** How far the user's capital account is opened. */
  capitalAccountStatusInfo: null as CapitalAccountStatusInfo | null,
  /** Goes up with every refused application; the opening screen then loads again. */
  capitalAuditRefreshFlag: 1,
  /** The saved draft of the application for a capital account. */
  latestAccountRequestDetail: null as Record<string, unknown> | null,
  /** The capital page draws its skeleton. */
  capitalLoadingFlag: true,
  /** One per currency; the `partyCode` that they share is the capital party's. */
  capitalAccountList: [] as CapitalAccountRecord[],
  /** All capital accounts together in each currency. */
  capitalSummary: { balanceExchangeMap: {}, frozenFundExchangeMap: {} } as FundSummary,
  /** The capital accounts have no trade password yet. */
  capitalPayPasswordEmpty: true,
  capitalEyeVisible: false,
});
export type CapitalState = ReturnType<typeof freshCapitalState>;

export interface CapitalActions {
  /** Resolves to the server's answer, also when a newer call has overtaken it in the store. */
  getCapitalAccountStatusHandle: () => Promise<ApiResult<CapitalAccountStatusInfo>>;
  /** Resolves to the new list, empty when there is no new one. */
  syncCapitalAccountListHandle: () => Promise<CapitalAccountRecord[]>;
}

export const createCapitalActions: SliceActions<CapitalActions> = (set) => {
  const takeStatusTurn = createLoaderSlot();
  const takeListTurn = createLoaderSlot();

  return {
    getCapitalAccountStatusHandle: async () => {
      const turn = takeStatusTurn();
      set({ capitalAccountStatusLoading: true });
      const result = await getCapitalAccountStatusApi(); // not aborted: every caller wants the answer itself
      if (turn.isNewest()) set({ capitalAccountStatusLoading: false });
      if (!result.data || !turn.isCurrent()) return result;
      set({ latestAccountRequestDetail: result.data.formData ?? {} });
      if (result.data.approvalStatus) set({ capitalAccountStatusInfo: result.data });
      return result;
    },

    syncCapitalAccountListHandle: async () => {
      const turn = takeListTurn();
      const { data } = await getAccountListApi({}, { signal: turn.signal });
      if (!Array.isArray(data) || !turn.isCurrent()) return [];
      const capitalAccountList = data.map(withAsset);
      set({ capitalAccountList });
      return capitalAccountList;
    },
  };
};

import { checkTradePassword } from '@/services/credentials/tradePassword';
import {
  type CapitalAccountStatusInfo,
  getAccountListApi,
  getCapitalAccountStatusApi,
  getSummaryInfoApi,
} from '@/services/http/api/accounts';
import type { ApiResult, LoadRequest } from '@/services/http/types';
import { withoutNulls } from '@/utils/withoutNulls';
import { type CapitalAccountRecord, noSummary, toSummary, withAsset, withPushedAccounts } from './capitalFunds';
import { createLoaderSlot, joinedByPolls } from './loaderSlot';
import { pushed } from './pushed';
import type { SliceActions } from './types';

export const freshCapitalState = () => ({
  capitalAccountStatusLoading: false,
  /** The progress of the user's application for a capital account. */
  capitalAccountStatusInfo: null as Omit<CapitalAccountStatusInfo, 'formData'> | null,
  /** The saved draft of the application for a capital account. */
  latestAccountRequestDetail: null as Record<string, unknown> | null,
  /** One per currency; the `partyCode` that they share is the capital party's. */
  capitalAccountList: [] as CapitalAccountRecord[],
  /** The latest request for the list failed. */
  hasCapitalListFailed: false,
  /** The total of all capital accounts, converted into each currency. */
  capitalSummary: noSummary(),
  /** False once the capital accounts are known to have a trade password. */
  capitalPayPasswordEmpty: true,
  /** The check has been made since the start of the app, successfully or not. */
  isCapitalPasswordChecked: false,
  capitalEyeVisible: false,
});
export type CapitalState = ReturnType<typeof freshCapitalState>;

export interface CapitalActions {
  /** Resolves to the server's response, even if a newer call has replaced it in the store. */
  getCapitalAccountStatusHandle: (request?: LoadRequest) => Promise<ApiResult<CapitalAccountStatusInfo>>;
  /** Resolves to the list in the store, whether or not loading succeeded. */
  syncCapitalAccountListHandle: (request?: LoadRequest) => Promise<CapitalAccountRecord[]>;
  /** Loads the summary of the accounts in the store. */
  syncCapitalSummaryHandle: (request?: LoadRequest) => Promise<void>;
  /** Checks whether the capital accounts have a trade password, unless that is known. */
  checkCapitalPasswordHandle: () => Promise<void>;
}

export const createCapitalActions: SliceActions<CapitalActions> = (set, get) => {
  const takeStatusTurn = createLoaderSlot();
  const takeListTurn = createLoaderSlot();
  const takeSummaryTurn = createLoaderSlot();
  const takePasswordTurn = createLoaderSlot();

  return {
    getCapitalAccountStatusHandle: joinedByPolls(async ({ isQuiet }) => {
      const turn = takeStatusTurn();
      set({ capitalAccountStatusLoading: true });
      const answer = await getCapitalAccountStatusApi({ isQuiet }); // not aborted: every caller needs its response
      const result = answer.data ? { ...answer, data: withoutNulls(answer.data) } : answer;
      if (turn.isNewest()) set({ capitalAccountStatusLoading: false });
      if (!result.data || !turn.isCurrent()) return result;
      // The draft is kept out of the status, which is also written to the phone's storage.
      const { formData = {}, ...status } = result.data;
      set({ latestAccountRequestDetail: formData });
      if (status.approvalStatus) set({ capitalAccountStatusInfo: status });
      return result;
    }),

    syncCapitalAccountListHandle: joinedByPolls(async ({ isQuiet }) => {
      const turn = takeListTurn();
      const [{ data }, newer] = await pushed.capitalAccounts.during(
        getAccountListApi({}, { isQuiet, signal: turn.signal }),
      );
      if (turn.isCurrent()) {
        if (Array.isArray(data)) {
          const capitalAccountList = withPushedAccounts(data.map(withAsset), newer);
          set({ capitalAccountList, hasCapitalListFailed: false });
        } else set({ hasCapitalListFailed: true });
      }
      return get().capitalAccountList;
    }),

    syncCapitalSummaryHandle: joinedByPolls(async ({ isQuiet }) => {
      const partyCode = get().capitalAccountList[0]?.partyCode;
      if (!partyCode) return;
      const turn = takeSummaryTurn();
      const [{ data }, newer] = await pushed.summaries.during(
        getSummaryInfoApi(partyCode, { isQuiet, signal: turn.signal }),
      );
      if (data && turn.isCurrent()) set({ capitalSummary: newer.at(-1) ?? toSummary(data) });
    }),

    checkCapitalPasswordHandle: async () => {
      if (!get().capitalPayPasswordEmpty) return;
      const turn = takePasswordTurn();
      const { state } = await checkTradePassword('capital');
      if (!turn.isCurrent()) return;
      set({ isCapitalPasswordChecked: true });
      if (state === 'exists') set({ capitalPayPasswordEmpty: false });
    },
  };
};

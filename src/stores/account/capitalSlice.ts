import { checkTradePassword } from '@/services/credentials/tradePassword';
import {
  type CapitalAccountStatusInfo,
  getAccountListApi,
  getCapitalAccountStatusApi,
  getSummaryInfoApi,
} from '@/services/http/api/accounts';
import type { ApiResult, QuietRequest } from '@/services/http/types';
import { withoutNulls } from '@/utils/withoutNulls';
import { type CapitalAccountRecord, noSummary, toSummary, withAsset, withPushedAccounts } from './capitalFunds';
import { createLoaderSlot } from './loaderSlot';
import { pushed } from './pushed';
import type { SliceActions } from './types';

export const freshCapitalState = () => ({
  /** The progress of the user's application for a capital account. */
  capitalAccountStatusInfo: null as Omit<CapitalAccountStatusInfo, 'formData'> | null,
  /** The saved draft of the application for a capital account. */
  latestAccountRequestDetail: null as Record<string, unknown> | null,
  /** One per currency; the `partyCode` that they share is the capital party's. */
  capitalAccountList: [] as CapitalAccountRecord[],
  /** The total of all capital accounts, converted into each currency. */
  capitalSummary: noSummary(),
  /** False once the capital accounts are known to have a trade password. */
  capitalPayPasswordEmpty: true,
  capitalEyeVisible: false,
});
export type CapitalState = ReturnType<typeof freshCapitalState>;

export interface CapitalActions {
  /** Resolves to the server's response, even if a newer call has replaced it in the store. */
  getCapitalAccountStatusHandle: (request?: QuietRequest) => Promise<ApiResult<CapitalAccountStatusInfo>>;
  /** The others resolve to whether they succeeded. */
  syncCapitalAccountListHandle: (request?: QuietRequest) => Promise<boolean>;
  /** Loads the summary of the accounts in the store. */
  syncCapitalSummaryHandle: (request?: QuietRequest) => Promise<boolean>;
  /** Asks whether the capital accounts have a trade password, unless they are known to have one. */
  checkCapitalPasswordHandle: () => Promise<boolean>;
}

export const createCapitalActions: SliceActions<CapitalActions> = (set, get) => {
  const takeStatusTurn = createLoaderSlot();
  const takeListTurn = createLoaderSlot();
  const takeSummaryTurn = createLoaderSlot();
  const takePasswordTurn = createLoaderSlot();

  return {
    getCapitalAccountStatusHandle: async (request) => {
      const turn = takeStatusTurn();
      const answer = await getCapitalAccountStatusApi(request); // not aborted: every caller needs its response
      const { approvalStatus: known = 'NOT_OPENED' } = get().capitalAccountStatusInfo ?? {};
      // rather a fault than the end of a known application, whose draft an empty form would replace
      if (answer.isEmpty && known !== 'NOT_OPENED') return { ...answer, data: null };
      const result = answer.data ? { ...answer, data: withoutNulls(answer.data) } : answer;
      if (!result.data || !turn.isCurrent()) return result;
      // The draft is kept out of the status, which is also written to the phone's storage.
      const { formData = {}, ...status } = result.data;
      set({ latestAccountRequestDetail: formData });
      if (status.approvalStatus) set({ capitalAccountStatusInfo: status });
      return result;
    },

    syncCapitalAccountListHandle: async (request) => {
      const turn = takeListTurn();
      const [{ data, isEmpty }, newer] = await pushed.capitalAccounts.during(
        getAccountListApi({}, { ...request, signal: turn.signal }),
      );
      if (!turn.isCurrent() || !Array.isArray(data)) return false;
      // rather a fault than the end of all accounts
      if (isEmpty && get().capitalAccountList.length > 0) return false;
      set({ capitalAccountList: withPushedAccounts(data.map(withAsset), newer) });
      return true;
    },

    syncCapitalSummaryHandle: async (request) => {
      const partyCode = get().capitalAccountList[0]?.partyCode;
      if (!partyCode) return true;
      const turn = takeSummaryTurn();
      const [{ data, isEmpty }, newer] = await pushed.summaries.during(
        getSummaryInfoApi(partyCode, { ...request, signal: turn.signal }),
      );
      if (!data || !turn.isCurrent()) return false;
      if (isEmpty && get().capitalSummary.partyCode) return false; // as for the accounts
      set({ capitalSummary: newer.at(-1) ?? toSummary(data) });
      return true;
    },

    checkCapitalPasswordHandle: async () => {
      if (!get().capitalPayPasswordEmpty) return true;
      const turn = takePasswordTurn();
      const { state } = await checkTradePassword('capital');
      if (turn.isCurrent() && state === 'exists') set({ capitalPayPasswordEmpty: false });
      return state === 'exists' || state === 'missing';
    },
  };
};

// Hooks that send requests. Unused, and stay: new pages load with `useAnswer` or `useUpToDate`, and send with
// `usePendingAction`.

import { useEffect, useEffectEvent, useState } from 'react';
import { calculate, resultAbout } from '@/app/Trade/OrderScreen/calculation';
import {
  buildScaleLimitMap,
  clearScaleLimitConfigCache,
  fetchScaleLimitConfigList,
} from '@/features/options/minimumSize';
import { checkSecondFactor, checkTradePassword } from '@/services/credentials/tradePassword';
import { getTradeAccountListApi } from '@/services/http/api/accounts';
import { getRiskAssessmentHandleApi, getRiskAssessmentStatusApi } from '@/services/http/api/applications';
import type { OrderCalcBody, OrderCalcResult } from '@/services/http/api/orders';
import { latestOnly } from '@/services/http/latestOnly';
import { getTrsPartyCode, getTrsToken, type LoginOwner } from '@/services/session';

/**
 * Starts a request when the screen asks for it; one without arguments also by itself, for each new `subject`. The newest
 * request gives the result, and without an answer the result before stays.
 */
function useRequest<Args extends unknown[], Result>(
  request: (...args: Args) => Promise<Result | null>,
  subject?: string | false | null,
) {
  const [state, setState] = useState<{ pending: Promise<Result | null> | null; result: Result | null }>({
    pending: null,
    result: null,
  });
  const start = async (...args: Args): Promise<Result | null> => {
    const mine = request(...args);
    setState(({ result }) => ({ pending: mine, result }));
    const answer = await mine;
    setState((held) => (held.pending === mine ? { pending: null, result: answer ?? held.result } : held));
    return answer;
  };
  const startByItself = useEffectEvent(start as () => Promise<unknown>);
  useEffect(() => {
    if (subject) void startByItself();
  }, [subject]);
  return { result: state.result, isLoading: state.pending !== null, start };
}

/** The capital accounts, or the selected trade account. */
type AccountType = 'capital' | 'trs';

const ownerOf = async (type: AccountType): Promise<LoginOwner> =>
  type === 'capital' ? type : { partyCode: await getTrsPartyCode() };

interface PasswordCheckOptions {
  accountType: AccountType;
  /** That of the selected trade account. Its request gets the token by itself; a new one here means another account. */
  trsToken?: string | null;
  /** Checks at once, and again for another account. */
  init?: boolean;
}

/** Whether the trade password is still to be set; undefined while that is unknown. */
export function useCheckTradePassword({ accountType, trsToken, init }: PasswordCheckOptions) {
  const check = async () => {
    const password = await checkTradePassword(await ownerOf(accountType));
    if (password.state === 'exists') return { payPasswordEmpty: false, message: '' };
    return { payPasswordEmpty: password.state === 'missing' || undefined, message: password.message };
  };
  const { result, isLoading, start } = useRequest(check, init && (accountType === 'capital' ? accountType : trsToken));
  return {
    payPasswordEmpty: result?.payPasswordEmpty,
    payPasswordEmptyMessage: result?.message ?? '',
    payPasswordEmptyChecking: isLoading,
    checkTradePasswordNotExist: start,
  };
}

/** Whether the trade password was entered a short while ago. `init` asks at once. */
export function useCheckTfaValid({ type, init }: { type: AccountType; init?: boolean }) {
  const check = async (kind = type) => checkSecondFactor(await ownerOf(kind));
  const { result, start } = useRequest(check, init && type);
  return { tfaValid: result ?? false, checkTfaValid: start };
}

/** The token of the selected trade account. Call `getTrsToken` again after another one was selected. */
export function useGetSubAccountToken() {
  const { result, start } = useRequest(async () => getTrsToken(await getTrsPartyCode()), 'selected account');
  return { trsToken: result, getTrsToken: start };
}

const unknownStatus = { allow: false };

export const useGetRiskAssessmentStatus = () => ({
  getRiskAssessmentStatusHandle: async () => (await getRiskAssessmentStatusApi()).data ?? unknownStatus,
  newGetRiskAssessmentStatusHandle: async () =>
    (await getRiskAssessmentHandleApi({ type: 'RISK_ASSESSMENT' })).data ?? unknownStatus,
});

/** The trade accounts, in spite of the name without those whose contract has ended. */
export function useListWithExpired() {
  const { result, isLoading, start } = useRequest(async () => (await getTradeAccountListApi()).data);
  return { listData: result, loading: isLoading, fetchListData: start };
}

/** What the account can buy or sell with an order. Await `currentCalcFetch` before sending one. */
export function useOrderCalc() {
  const [ask] = useState(() => latestOnly(calculate));
  useEffect(() => ask.abort, [ask]);
  const [current, setCurrent] = useState<{ order: OrderCalcBody; fetch: Promise<OrderCalcResult | undefined> }>();
  const { result, isLoading, start } = useRequest(async (order: OrderCalcBody) => {
    const data = (await ask(order))?.data;
    return data ? { order, result: data } : null;
  });
  const fetchOrderCalcHandle = (order: OrderCalcBody) => {
    const fetch = start(order).then((answer) => answer?.result);
    setCurrent({ order, fetch });
    return fetch;
  };
  return {
    calcContent: resultAbout(current?.order, result),
    calcLoading: isLoading,
    currentCalcFetch: current?.fetch,
    fetchOrderCalcHandle,
  };
}

/** The smallest sizes of option orders, loaded anew when the screen opens. */
export function useScaleLimitConfig({ autoFetch = true } = {}) {
  const load = () => {
    clearScaleLimitConfigCache();
    return fetchScaleLimitConfigList();
  };
  const { result, isLoading, start } = useRequest(load, autoFetch && 'limits');
  const scaleLimitList = result ?? [];
  const scaleLimitMap = buildScaleLimitMap(scaleLimitList);
  const getMinScale = (productType: string) => scaleLimitMap.get(productType);
  return { scaleLimitList, scaleLimitMap, getMinScale, loading: isLoading, refresh: start };
}

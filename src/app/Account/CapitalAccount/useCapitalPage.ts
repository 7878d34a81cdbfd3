import { useEffect, useState } from 'react';
import type { LoadRequest } from '@/services/http/types';
import { useAccountStore } from '@/stores/account';
import { usePoll } from '@/stores/realtime/usePoll';
import { useAccountPage, useIsAccountPageShown } from '../useAccountPage';
import { capitalPageOf } from './capitalPage';

const POLL_MS = 10_000;

/** Keeps the capital accounts up to date, and returns which page to render. */
export function useCapitalPage() {
  const status = useAccountStore((state) => state.capitalAccountStatusInfo?.approvalStatus);
  const hasPassword = useAccountStore((state) => !state.capitalPayPasswordEmpty);
  const isPasswordChecked = useAccountStore((state) => state.isCapitalPasswordChecked);
  const isShown = useIsAccountPageShown('资金账户');
  const [answer, setAnswer] = useState<'pending' | 'given' | 'failed'>('pending');

  const loadStatus = async (request: LoadRequest) => {
    const { data } = await useAccountStore.getState().getCapitalAccountStatusHandle(request);
    if (data || !(request.isQuiet || request.isPoll)) setAnswer(data ? 'given' : 'failed');
    loadTradeAccounts(request);
  };
  const load = (request: LoadRequest = {}) => {
    const { checkCapitalPasswordHandle, syncCapitalAccountListHandle, syncCapitalSummaryHandle } =
      useAccountStore.getState();
    return Promise.all([
      loadStatus(request),
      checkCapitalPasswordHandle(),
      syncCapitalAccountListHandle(request).then(() => syncCapitalSummaryHandle(request)),
    ]);
  };
  const isInSight = useAccountPage({ title: '资金账户', load });
  useEffect(() => {
    if (!isShown) setAnswer('pending');
  }, [isShown]);
  usePoll({
    id: 'capitalAccounts',
    intervalMs: POLL_MS,
    run: () => isInSight && pollAccounts(),
  });
  return { page: capitalPageOf({ status, answer, hasPassword, isPasswordChecked }), load };
}

/** Updates of the summary are pushed; it is polled only while it is missing, as after a failed request. */
async function pollAccounts(): Promise<void> {
  const { syncCapitalAccountListHandle, syncCapitalSummaryHandle } = useAccountStore.getState();
  await syncCapitalAccountListHandle({ isPoll: true });
  if (!useAccountStore.getState().capitalSummary.partyCode) await syncCapitalSummaryHandle({ isPoll: true });
}

/** Only customers with a capital account can have or apply for trade accounts. */
function loadTradeAccounts(request: LoadRequest): void {
  const { capitalAccountStatusInfo, trsAccountList, ...store } = useAccountStore.getState();
  if (capitalAccountStatusInfo?.approvalStatus !== 'PASSED') return;
  if (trsAccountList.length === 0) void store.syncTradeAccountListHandle(request);
  void store.syncPendingTradeAccountListHandle(request);
}

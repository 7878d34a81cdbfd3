import type { FundEvent } from '@/services/realtime/frames';
import { detailWithStatus, listWithStatus } from './accountStatus';
import { noSummary, toSummary, withPushedAccounts } from './capitalFunds';
import { withPushedPositions } from './holdings';
import { withPushedOrders } from './orders';
import { pushed } from './pushed';
import { selectedPartyCode } from './tradeAccount';
import type { AccountStore, SliceActions } from './types';

export interface FundActions {
  /**
   * Takes in an event of the fund channel. Every page that listens to the channel may hand it on: it counts once. The two
   * option topics are for the lists that are on screen.
   */
  applyFundEvent: (event: Readonly<FundEvent>) => void;
}

export const createFundActions: SliceActions<FundActions> = (set, get) => {
  let newest: Readonly<FundEvent> | undefined;
  const reloadFunds = oneAfterAnother(() => get().getTradeAccountDetailHandle({ needLoading: false }));
  return {
    applyFundEvent: (event) => {
      if (event === newest) return;
      newest = event;
      set(changesBy(event, get()));
      if (event.topic === 'ORDER_FUND_UPDATE') void reloadFunds();
      else reloadAfter(event, get());
    },
  };
};

/** What the records of an event change in the store. */
function changesBy(event: Readonly<FundEvent>, state: AccountStore): Partial<AccountStore> {
  const isOfSelected = ({ partyCode }: { partyCode: string }) =>
    partyCode !== '' && partyCode === selectedPartyCode(state);
  switch (event.topic) {
    case 'FUND_UPDATE':
      pushed.capitalAccounts.add(event.data);
      return { capitalAccountList: withPushedAccounts(state.capitalAccountList, event.data) };
    case 'FUND_SUMMARY_UPDATE': {
      const summary = toSummary(event.data[0] ?? noSummary());
      pushed.summaries.add([summary]);
      return { capitalSummary: summary };
    }
    case 'POSITION_UPDATE': {
      const positions = event.data.filter(isOfSelected);
      pushed.positions.add(positions);
      return positions.length > 0 ? { holdingInfo: withPushedPositions(state.holdingInfo, positions) } : {};
    }
    case 'ORDER_UPDATE': {
      const orders = event.data.filter(isOfSelected);
      pushed.orders.add(orders);
      return orders.length > 0 ? { entrustedList: withPushedOrders(state.entrustedList, orders) } : {};
    }
    case 'ACCOUNT_STATUS_UPDATE':
      pushed.accountStatuses.add(event.data);
      return {
        trsAccountList: event.data.reduce(listWithStatus, state.trsAccountList),
        trsAccountDetail: event.data.reduce(detailWithStatus, state.trsAccountDetail),
      };
    default:
      return {};
  }
}

/** Most events say only that something has changed. */
function reloadAfter(event: Readonly<FundEvent>, store: AccountStore): void {
  const reloadTradeAccounts = () => {
    void store.syncTradeAccountListHandle();
    void store.syncPendingTradeAccountListHandle();
  };
  switch (event.topic) {
    case 'ORDER_ACCOUNT_STATUS_CHANGE':
      reloadTradeAccounts();
      return;
    case 'ACCOUNT_STATUS_UPDATE':
      if (event.data.some(({ accountStatus }) => accountStatus === 'SETTLED')) reloadTradeAccounts();
      return;
    case 'FUND_ACCOUNT_CREATE':
      void store.getCapitalAccountStatusHandle();
      void store.syncCapitalAccountListHandle().then(() => store.syncCapitalSummaryHandle());
      return;
    case 'FUND_ACCOUNT_REJECT':
      void store.getCapitalAccountStatusHandle();
  }
}

/**
 * Of all calls that come while the load is running, one runs after it. Each would abort the last one otherwise, and in a
 * lively market nothing would ever arrive.
 */
function oneAfterAnother(load: () => Promise<unknown>) {
  let isRunning = false;
  let isOutdated = false;
  return async () => {
    isOutdated = true;
    if (isRunning) return;
    isRunning = true;
    while (isOutdated) {
      isOutdated = false;
      await load();
    }
    isRunning = false;
  };
}

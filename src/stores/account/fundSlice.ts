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
   * Applies an event of the fund channel to the store. Several pages may pass on the same event; it is applied once.
   * The two option topics are handled by the lists on screen.
   */
  applyFundEvent: (event: Readonly<FundEvent>) => void;
}

export const createFundActions: SliceActions<FundActions> = (set, get) => {
  let newest: Readonly<FundEvent> | undefined;
  const reloadFunds = oneAfterAnother(() => get().getTradeAccountDetailHandle({ needLoading: false, isQuiet: true }));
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

/** Most events have no data and only say that something must be loaded again, which the user hasn't asked for. */
function reloadAfter(event: Readonly<FundEvent>, store: AccountStore): void {
  const quietly = { isQuiet: true };
  const reloadTradeAccounts = () => {
    void store.syncTradeAccountListHandle(quietly);
    void store.syncPendingTradeAccountListHandle(quietly);
  };
  switch (event.topic) {
    case 'ORDER_ACCOUNT_STATUS_CHANGE':
      reloadTradeAccounts();
      return;
    case 'ACCOUNT_STATUS_UPDATE':
      if (event.data.some(({ accountStatus }) => accountStatus === 'SETTLED')) reloadTradeAccounts();
      return;
    case 'FUND_ACCOUNT_CREATE':
      void store.getCapitalAccountStatusHandle(quietly);
      void store.syncCapitalAccountListHandle(quietly).then(() => store.syncCapitalSummaryHandle(quietly));
      return;
    case 'FUND_ACCOUNT_REJECT':
      void store.getCapitalAccountStatusHandle(quietly);
  }
}

/**
 * Runs one load at a time, and one more afterwards if there were calls meanwhile. Otherwise each call would abort the
 * load before, and in a busy market none would ever complete.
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

import type { FundEvent } from '@/services/realtime/frames';
import { type Id, isSameId } from '@/utils/id';
import { detailWithStatus, listWithStatus } from './accountStatus';
import { noSummary, toSummary, withPushedAccounts } from './capitalFunds';
import { withPushedPositions } from './holdings';
import { withPushedOrders } from './orders';
import { pushed } from './pushed';
import { selectedPartyCode } from './tradeAccount';
import type { AccountStore, SliceActions } from './types';

export interface FundActions {
  /**
   * Applies an event of the fund channel to the store. Events without records only say that something has changed, which
   * the pages that show it load again.
   */
  applyFundEvent: (event: Readonly<FundEvent>) => void;
}

export const createFundActions: SliceActions<FundActions> = (set, get) => ({
  applyFundEvent: (event) => set(changesBy(event, get())),
});

/**
 * What the records of an event change in the store. Single records are no list: until that is loaded, they are only kept
 * for its response.
 */
function changesBy(event: Readonly<FundEvent>, state: AccountStore): Partial<AccountStore> {
  const isOfSelected = ({ partyCode }: { partyCode: Id }) => isSameId(partyCode, selectedPartyCode(state));
  switch (event.topic) {
    case 'FUND_UPDATE':
      pushed.capitalAccounts.add(event.data);
      return state.capitalAccountList.length > 0
        ? { capitalAccountList: withPushedAccounts(state.capitalAccountList, event.data) }
        : {};
    case 'FUND_SUMMARY_UPDATE': {
      const summary = toSummary(event.data[0] ?? noSummary());
      pushed.summaries.add([summary]);
      return { capitalSummary: summary };
    }
    case 'POSITION_UPDATE': {
      const positions = event.data.filter(isOfSelected);
      pushed.positions.add(positions);
      return positions.length > 0 && state.holdingApiReady
        ? { holdingInfo: withPushedPositions(state.holdingInfo, positions) }
        : {};
    }
    case 'ORDER_UPDATE': {
      const orders = event.data.filter(isOfSelected);
      pushed.orders.add(orders);
      return orders.length > 0 && state.entrustedApiReady
        ? { entrustedList: withPushedOrders(state.entrustedList, orders) }
        : {};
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

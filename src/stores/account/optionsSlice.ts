/*
 * Loads the enquiries and orders of the selected trade account's options into the account store,
 * beside lists of option positions that callers hand in through setters. A refresh first takes a
 * turn for each list it is to fill, then checks the account's login, then asks the server. The
 * rows go only into those lists whose turn is still current when the answer arrives. Without a
 * login, or when the request fails, the stored lists stay as they are.
 */
import {
  type BrokerOrder,
  type EnquiryLine,
  type EnquiryOrder,
  getOptionPlaceOrderListApi,
  type OptionTrade,
  queryEnquiryOrderApi,
} from '@/services/http/api/options';
import type { Amount } from '@/services/http/api/records';
import type { Turn } from '@/services/http/turns';
import { getTrsToken } from '@/services/session';
import { createLoaderSlot } from './loaderSlot';
import { selectedPartyCode } from './tradeAccount';
import type { SliceActions } from './types';

/** One line of an enquiry with what it shares with the others; "--" where the server left something out. */
export type EnquirySubOrder = EnquiryLine & {
  instrumentCode: string;
  instrumentName: string;
  expectationType: string;
  enquiryNotional: Amount;
};

/**
 * The selected trade account's options. Of each kind the option home has a list of its own, beside the "all" one of the
 * full screen.
 */
export const freshOptionsState = () => ({
  enquiryList: [] as EnquirySubOrder[],
  allEnquiryList: [] as EnquirySubOrder[],
  orderList: [] as BrokerOrder[],
  allOrderList: [] as BrokerOrder[],
  /** Live positions. The option screens load them. */
  outstandingList: [] as OptionTrade[],
  allOutstandingList: [] as OptionTrade[],
  outstandingTodayExpireList: [] as OptionTrade[],
});
export type OptionsState = ReturnType<typeof freshOptionsState>;

/** Which lists get the answer: the option home's, the full screen's, or both. */
type UpdateType = 'index' | 'list' | 'all';

export interface OptionsActions {
  setEnquiryList: (enquiryList: EnquirySubOrder[]) => void;
  setOrderList: (orderList: BrokerOrder[]) => void;
  setOutstandingList: (outstandingList: OptionTrade[]) => void;
  setAllOutstandingList: (allOutstandingList: OptionTrade[]) => void;
  refreshEnquiryListHandle: (request?: { updateType?: UpdateType; instrumentId?: string }) => Promise<void>;
  refreshOrderListHandle: (request?: {
    updateType?: UpdateType;
    today?: boolean;
    status?: string;
    instrumentId?: string;
  }) => Promise<{ list: BrokerOrder[]; total: number }>;
}

/**
 * An enquiry with two lines gives two rows that repeat its instrument, and one with an empty list
 * of lines gives none. Because of `||`, an empty text or a notional of 0 is shown as "--" too.
 */
export const enquiryRows = (enquiries: readonly EnquiryOrder[]): EnquirySubOrder[] =>
  enquiries.flatMap(({ instrumentCode, instrumentName, subOrderList = [] }) =>
    subOrderList.map((line) => ({
      ...line,
      instrumentCode,
      instrumentName,
      expectationType: line.additionalInfo?.STRATEGY?.detail?.dataSource?.[0]?.optionalData?.expectationType || '--',
      enquiryNotional: line.additionalInfo?.ENQUIRY_NOTIONAL || '--',
    })),
  );

export const createOptionsActions: SliceActions<OptionsActions> = (set, get) => {
  const selection = () => selectedPartyCode(get());
  const slots = {
    enquiryList: createLoaderSlot(selection),
    allEnquiryList: createLoaderSlot(selection),
    orderList: createLoaderSlot(selection),
    allOrderList: createLoaderSlot(selection),
  };
  type Field = keyof typeof slots;

  /** Each list takes the newest answer that was asked for it, so a refresh of one leaves the other's alone. */
  const takeTurns = (home: Field, full: Field, updateType: UpdateType) => {
    const fields = { index: [home], list: [full], all: [full, home] }[updateType];
    // Suppose an "all" refresh of the enquiries is followed by an "index" one: the second outdates
    // the turn of `enquiryList`, while the first may still fill `allEnquiryList`.
    return fields.map((field): [Field, Turn] => [field, slots[field]()]);
  };
  // The turns are checked when the answer is there, not when it was asked for. If none is current
  // any more, the update is an empty object and changes no list.
  const store = (turns: [Field, Turn][], rows: EnquirySubOrder[] | BrokerOrder[]) =>
    set(Object.fromEntries(turns.filter(([, turn]) => turn.isCurrent()).map(([field]) => [field, rows])));

  /** The selected trade account, as long as it is logged in. */
  const askingAccount = async () => {
    // Read once, so that the token check and the request concern the same account even if the
    // selection changes during the wait.
    const account = selection();
    return account && (await getTrsToken(account)) ? { account } : null;
  };

  return {
    // The setters take no turn, so a refresh of enquiries or orders that is still under way
    // replaces what they put in.
    setEnquiryList: (enquiryList) => set({ enquiryList }),
    setOrderList: (orderList) => set({ orderList }),
    setOutstandingList: (outstandingList) => set({ outstandingList }),
    setAllOutstandingList: (allOutstandingList) => set({ allOutstandingList }),

    refreshEnquiryListHandle: async ({ updateType = 'all', instrumentId } = {}) => {
      // The turns must be taken before the first `await`. Then the order of the calls decides
      // which answer is the newest, and not how long each token lookup takes.
      const turns = takeTurns('enquiryList', 'allEnquiryList', updateType);
      const options = await askingAccount();
      if (!options) return;
      const { success, data } = await queryEnquiryOrderApi(
        {
          pageSize: 100_000_000,
          page: 1,
          datetimeSort: 'desc',
          today: true,
          instrumentCodeList: instrumentId && btoa(encodeURI(instrumentId)),
        },
        options,
      );
      // A successful answer without a list empties the stored ones; a failed request keeps the old
      // rows.
      if (success) store(turns, enquiryRows(data?.payLoad?.list ?? []));
    },

    refreshOrderListHandle: async ({ updateType = 'all', today = true, status, instrumentId } = {}) => {
      const turns = takeTurns('orderList', 'allOrderList', updateType);
      const options = await askingAccount();
      // The caller gets an empty result here, although the store still holds the rows of the last
      // load.
      if (!options) return { list: [], total: 0 };
      const { success, data } = await getOptionPlaceOrderListApi(
        {
          today,
          pageSize: 100_000,
          page: 1,
          datetimeSort: 'desc',
          status,
          instrumentCode: instrumentId ? [instrumentId] : undefined,
        },
        options,
      );
      const list = data?.payLoad?.list ?? [];
      if (success) store(turns, list);
      // The caller receives the rows of its own request, even if a newer refresh has taken over
      // the lists and `store` skipped them.
      return { list, total: data?.payLoad?.total ?? 0 };
    },
  };
};

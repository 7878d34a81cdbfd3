import { getTrsToken } from '@/services/session';
import { createLoaderSlot } from './loaderSlot';
import {
  loadOptionRows,
  type OptionListKind,
  type OptionQuery,
  type OptionRow,
  type OptionRowsResult,
  optionListKey,
} from './optionLists';
import { selectedPartyCode } from './tradeAccount';
import type { AccountStoreState, SliceActions } from './types';

/** Without `rows` the list is loading, or has failed. A failed load keeps the old rows. */
export interface OptionList<Row = unknown> {
  rows?: readonly Row[];
  hasFailed?: boolean;
}

export const freshOptionListsState = () => ({
  /** By `optionListKey`: read them with `optionListOf`. */
  optionLists: {} as Record<string, OptionList>,
});
export type OptionListsState = ReturnType<typeof freshOptionListsState>;

interface OptionLoad {
  /** Shows no toast for a failure. */
  isQuiet?: boolean;
  /** Joins a load that is under way instead of starting another. */
  isPoll?: boolean;
}

export interface OptionListsActions {
  /**
   * Loads a list of the selected trade account's options. Resolves to the response if it contained no list; a load that
   * a newer one replaces resolves like that one.
   */
  loadOptionListHandle: <Kind extends OptionListKind>(
    kind: Kind,
    query: OptionQuery<Kind>,
    options?: OptionLoad,
  ) => Promise<OptionRowsResult | undefined>;
}

const notAsked: OptionList<never> = {};

/** The selected trade account's list for this query. */
export const optionListOf = <Kind extends OptionListKind>(
  state: Pick<AccountStoreState, 'optionLists' | 'trsAccountDetail'>,
  kind: Kind,
  query: OptionQuery<Kind>,
): OptionList<OptionRow<Kind>> =>
  (state.optionLists[optionListKey(kind, selectedPartyCode(state), query)] as OptionList<OptionRow<Kind>>) ?? notAsked;

export const createOptionListsActions: SliceActions<OptionListsActions> = (set, get) => {
  const slots = new Map<string, ReturnType<typeof createLoaderSlot>>();
  const slotOf = (key: string) => {
    const slot = slots.get(key) ?? createLoaderSlot('selectedAccount');
    slots.set(key, slot);
    return slot;
  };

  /** The pending load of each list. */
  const loads = new Map<string, { isQuiet: boolean; answer: Promise<OptionRowsResult | undefined> }>();

  async function load<Kind extends OptionListKind>(kind: Kind, query: OptionQuery<Kind>, isQuiet: boolean) {
    const account = selectedPartyCode(get());
    const key = optionListKey(kind, account, query);
    const turn = slotOf(key)();
    const put = (list: OptionList) => set({ optionLists: { ...get().optionLists, [key]: list } });
    if (!isQuiet && get().optionLists[key]?.hasFailed) put({});

    const isLoggedIn = account !== '' && (await getTrsToken(account)) !== '';
    const options = { account, isQuiet, signal: turn.signal };
    const answer = isLoggedIn && turn.isCurrent() ? await loadOptionRows[kind](query, options) : undefined;
    if (!turn.isCurrent()) return undefined;
    if (answer?.rows) {
      put({ rows: answer.rows });
      return undefined;
    }
    if (!get().optionLists[key]?.rows) put({ hasFailed: true });
    return answer;
  }

  return {
    loadOptionListHandle: async (kind, query, { isQuiet = false, isPoll = false } = {}) => {
      const key = optionListKey(kind, selectedPartyCode(get()), query);
      const earlier = loads.get(key);
      if (isPoll && earlier) return earlier.answer;
      // A load that replaces one the user asked for also reports failures.
      const isMineQuiet = isQuiet && (earlier?.isQuiet ?? true);
      const mine = { isQuiet: isMineQuiet, answer: load(kind, query, isMineQuiet) };
      loads.set(key, mine);
      const answer = await mine.answer;
      const newest = loads.get(key);
      if (newest !== mine) return newest?.answer;
      loads.delete(key);
      return answer;
    },
  };
};

import type { QuietRequest } from '@/services/http/types';
import { getTrsToken } from '@/services/session';
import { createLoaderSlot, replacing } from './loaderSlot';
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

export interface OptionListsActions {
  /**
   * Loads a list of the selected trade account's options. Resolves to the response if it contained no list; a load that
   * a newer one replaces resolves like that one.
   */
  loadOptionListHandle: <Kind extends OptionListKind>(
    kind: Kind,
    query: OptionQuery<Kind>,
    request?: QuietRequest,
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
  const loaders = new Map<string, (request?: QuietRequest) => Promise<OptionRowsResult | undefined>>();

  function createLoader<Kind extends OptionListKind>(key: string, kind: Kind, query: OptionQuery<Kind>) {
    const account = selectedPartyCode(get());
    const takeTurn = createLoaderSlot('selectedAccount');
    const put = (list: OptionList) => set({ optionLists: { ...get().optionLists, [key]: list } });
    return replacing(async ({ isQuiet }: QuietRequest) => {
      const turn = takeTurn();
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
    });
  }

  return {
    loadOptionListHandle: (kind, query, request) => {
      const key = optionListKey(kind, selectedPartyCode(get()), query);
      const load = loaders.get(key) ?? createLoader(key, kind, query);
      loaders.set(key, load);
      return load(request);
    },
  };
};

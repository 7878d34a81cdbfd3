import { notifyFailure, reportUntoldFailure } from '@/services/http/failures';
import { createReloads, type Load, type Reloads } from '@/stores/realtime/reloads';
import { type UpToDate, useShownReloads } from '@/stores/realtime/useReloads';
import { createLoaderSlot } from '../loaderSlot';
import {
  loadOptionRows,
  OPTION_UPDATES,
  type OptionListKind,
  type OptionQuery,
  type OptionRow,
  optionListKey,
} from '../optionLists';
import { useAccountStore } from '../store';
import { selectedPartyCode } from '../tradeAccount';

const lists = new Map<string, Reloads>();

/** All who show or refresh a list share its loads. */
function reloadsOf<Kind extends OptionListKind>(kind: Kind, query: OptionQuery<Kind>): Reloads {
  const name = JSON.stringify([kind, query]);
  const reloads = lists.get(name) ?? createListReloads(kind, query);
  lists.set(name, reloads);
  return reloads;
}

function createListReloads<Kind extends OptionListKind>(kind: Kind, query: OptionQuery<Kind>): Reloads {
  const takeTurn = createLoaderSlot('selectedAccount');
  const load: Load = async ({ isQuiet }) => {
    const account = selectedPartyCode(useAccountStore.getState());
    if (!account) return true;
    const key = optionListKey(kind, account, query);
    const turn = takeTurn();
    const result = await loadOptionRows[kind](query, { account, isQuiet, signal: turn.signal });
    if (!turn.isCurrent()) return false;
    const { success, refusal } = result;
    const rows = result.isEmpty ? [] : result.data;
    if (rows) useAccountStore.setState(({ optionRows }) => ({ optionRows: { ...optionRows, [key]: rows } }));
    // these services also refuse with a 2xx status, of which the client doesn't tell
    else if (success && !isQuiet) refusal ? notifyFailure(refusal) : reportUntoldFailure();
    return rows !== null;
  };
  const hasRecord = () => {
    const state = useAccountStore.getState();
    return Boolean(state.optionRows[optionListKey(kind, selectedPartyCode(state), query)]?.length);
  };
  return createReloads(load, { ...OPTION_UPDATES[kind], hasRecord });
}

/** For a refresh of the page by the customer. */
export const reloadOptionList = <Kind extends OptionListKind>(kind: Kind, query: OptionQuery<Kind>) =>
  reloadsOf(kind, query).reload();

export interface OptionList<Row> extends Pick<UpToDate, 'reload'> {
  /** Missing until they have been loaded, unless there are some of the last run. */
  rows?: readonly Row[];
  /** The latest load has failed. Rows that are there are kept. */
  hasFailed: boolean;
}

const NOTHING: readonly never[] = [];

/**
 * A list of the selected trade account's options, kept up to date while it is visible. It is empty when no account is
 * selected.
 */
export function useOptionList<Kind extends OptionListKind>(
  kind: Kind,
  query: OptionQuery<Kind>,
  { isShown }: { isShown?: boolean } = {},
): OptionList<OptionRow<Kind>> {
  // Changes with the account, and at midnight in China.
  const key = useAccountStore((state) => optionListKey(kind, selectedPartyCode(state), query));
  const held = useAccountStore((state) => state.optionRows[key] ?? (selectedPartyCode(state) ? undefined : NOTHING));
  const { state, isKnown, reload } = useShownReloads(reloadsOf(kind, query), { subject: key, isShown });
  const rows = isKnown || held?.length ? held : undefined; // that there were none in the last run is no answer
  return { rows: rows as readonly OptionRow<Kind>[] | undefined, hasFailed: state === 'failed', reload };
}

import { create } from 'zustand';
import { readJson, writeJson } from '@/platform/storage';
import {
  addToWatchlistApi,
  getCustomerInstrumentSimpleInfoApi,
  getWatchlistApi,
  type InstrumentPage,
  removeFromWatchlistApi,
} from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiResult, QuietRequest } from '@/services/http/types';
import { onSessionEnded, sessionNumber } from '@/services/session';
import { useAppStore } from '@/stores/app';
import type { Instrument } from '@/utils/instrument';
import { readDecimal } from '@/utils/number';
import { readInstruments, readKept, withQuotes } from './instrumentRows';

interface WatchlistState {
  /** In the user's order; undefined until a list has been loaded or restored. */
  rows: Instrument[] | undefined;
  /** The instruments whose star is filled. Loaded without the rows on pages that only show stars. */
  listedIds: ReadonlySet<string>;
  hasFailed: boolean;
}

const fresh: WatchlistState = { rows: undefined, listedIds: new Set(), hasFailed: false };

/** The user's watchlist, which the server stores. */
export const useWatchlistStore = create<WatchlistState>()(() => fresh);

const { getState, setState } = useWatchlistStore;

const listRows = withQuotes(getCustomerInstrumentSimpleInfoApi);
const requestRows = latestOnly((quiet: QuietRequest | undefined, options) =>
  listRows({ options: { includeQuote: true } }, { ...options, ...quiet }),
);
const requestIds = latestOnly((_: undefined, options) => getWatchlistApi({}, options));

/** Incremented when the user changes the list: a list requested earlier may lack the change. */
let changes = 0;

const storageKey = (username: string) => `optional_list_cache_${username}`;
const idsOf = (rows: readonly Instrument[]) => new Set(rows.map(({ instrumentId }) => instrumentId));

/**
 * Restores the user's stored list, shown until the server has responded. If it has done so before the user's name was
 * known, that list is stored now.
 */
export async function restoreWatchlist(username: string): Promise<void> {
  const loaded = getState().rows;
  if (loaded) return keepRows(username, loaded);
  const session = sessionNumber();
  const { data } = await readJson<{ data?: unknown }>(storageKey(username), {});
  const rows = readKept(data);
  if (rows.length > 0 && session === sessionNumber() && !getState().rows) setState({ rows, listedIds: idsOf(rows) });
}

export async function loadWatchlist(quiet?: QuietRequest): Promise<void> {
  const before = changes;
  setState({ hasFailed: false });
  const result = await requestRows(quiet);
  if (!result) return;
  const rows = result.data ? rowsIn(result.data) : undefined;
  setState({ hasFailed: !rows });
  if (!rows || before !== changes) return;
  setState({ rows, listedIds: idsOf(rows) });
  const { username } = useAppStore.getState().userInfo;
  if (username) await keepRows(username, rows);
}

/** A response without a list says that there is none. Rows that are known only go with an empty list or a count of 0. */
function rowsIn({ content, totalCount }: Partial<InstrumentPage>): Instrument[] | undefined {
  const isEmpty = readDecimal(totalCount)?.isZero() || !getState().rows?.length;
  return readInstruments(content) ?? (isEmpty ? [] : undefined);
}

const keepRows = (username: string, rows: readonly Instrument[]) =>
  writeJson(storageKey(username), { data: rows, ts: Date.now() }).catch((error) =>
    console.warn('The watchlist was not kept:', error),
  );

/** For pages that show stars but not the list. */
export async function loadListedIds(): Promise<void> {
  const before = changes;
  const list = (await requestIds(undefined))?.data;
  if (Array.isArray(list) && before === changes) setState({ listedIds: idsOf(list) });
}

/** Adds an instrument to the watchlist or removes it, after the server has done so. */
export async function setListed(instrumentId: string, isListed: boolean): Promise<ApiResult<unknown>> {
  const session = sessionNumber();
  const change = isListed ? addToWatchlistApi : removeFromWatchlistApi;
  const { username: userId = '' } = useAppStore.getState().userInfo;
  const result = await change({ instrumentId, userId });
  if (!result.success || session !== sessionNumber()) return result;
  changes += 1;
  noteListed(instrumentId, isListed);
  // The list needs a request of its own for the new row; one that is already running may lack it.
  if (isListed) void loadWatchlist({ isQuiet: true });
  return result;
}

/**
 * For responses that contain an instrument's watchlist status, such as its detail. Call it before the request and pass
 * the status to the returned function, which ignores it if the user has changed the list meanwhile.
 */
export function expectListed(): typeof noteListed {
  const before = changes;
  return (instrumentId, isListed) => {
    if (before === changes) noteListed(instrumentId, isListed);
  };
}

function noteListed(instrumentId: string, isListed: boolean): void {
  const { rows, listedIds } = getState();
  if (listedIds.has(instrumentId) === isListed) return;
  const others = [...listedIds].filter((id) => id !== instrumentId);
  setState({
    listedIds: new Set(isListed ? [...others, instrumentId] : others),
    rows: isListed ? rows : rows?.filter((row) => row.instrumentId !== instrumentId),
  });
}

export const useIsListed = (instrumentId: string): boolean =>
  useWatchlistStore(({ listedIds }) => listedIds.has(instrumentId));

onSessionEnded(() => setState(fresh));

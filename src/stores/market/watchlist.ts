import { create } from 'zustand';
import { readJson, writeJson } from '@/platform/storage';
import {
  addToWatchlistApi,
  getCustomerInstrumentSimpleInfoApi,
  getWatchlistApi,
  removeFromWatchlistApi,
} from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { onSessionEnded, sessionNumber } from '@/services/session';
import { useAppStore } from '@/stores/app';
import type { Instrument } from '@/utils/instrument';
import { readInstruments, readKept, withQuotes } from './instrumentRows';

type Quiet = Pick<CallOptions, 'isQuiet'>;

interface WatchlistState {
  /** In the user's order; undefined until a list has come from the server or from the last start. */
  rows: Instrument[] | undefined;
  /** What stars show as listed. Known earlier than the rows where only stars are on screen. */
  listedIds: ReadonlySet<string>;
  hasFailed: boolean;
}

const fresh: WatchlistState = { rows: undefined, listedIds: new Set(), hasFailed: false };

/** The instruments that the user watches. The server keeps them. */
export const useWatchlistStore = create<WatchlistState>()(() => fresh);

const { getState, setState } = useWatchlistStore;

const listRows = withQuotes(getCustomerInstrumentSimpleInfoApi);
const requestRows = latestOnly((quiet: Quiet | undefined, options) =>
  listRows({ options: { includeQuote: true } }, { ...options, ...quiet }),
);
const requestIds = latestOnly((_: undefined, options) => getWatchlistApi({}, options));

/** Counts the user's changes: a list that was asked for before one may not know of it. */
let changes = 0;

const storageKey = (username: string) => `optional_list_cache_${username}`;
const idsOf = (rows: readonly Instrument[]) => new Set(rows.map(({ instrumentId }) => instrumentId));

/** The last list of this user, shown until the server has answered. */
export async function restoreWatchlist(username: string): Promise<void> {
  const session = sessionNumber();
  const { data } = await readJson<{ data?: unknown }>(storageKey(username), {});
  const rows = readKept(data);
  if (rows.length > 0 && session === sessionNumber() && !getState().rows) setState({ rows, listedIds: idsOf(rows) });
}

export async function loadWatchlist(quiet?: Quiet): Promise<void> {
  const before = changes;
  setState({ hasFailed: false });
  const result = await requestRows(quiet);
  if (!result) return;
  const rows = readInstruments(result.data?.content);
  setState({ hasFailed: !rows });
  if (!rows || before !== changes) return;
  setState({ rows, listedIds: idsOf(rows) });
  const { username } = useAppStore.getState().userInfo;
  if (!username) return;
  await writeJson(storageKey(username), { data: rows, ts: Date.now() }).catch((error) =>
    console.warn('The watchlist was not kept:', error),
  );
}

/** For pages that show stars and no quotes of the list. */
export async function loadListedIds(): Promise<void> {
  const before = changes;
  const list = (await requestIds(undefined))?.data;
  if (Array.isArray(list) && before === changes) setState({ listedIds: idsOf(list) });
}

/** Puts an instrument on the user's list or takes it off, once the server has done so. */
export async function setListed(instrumentId: string, isListed: boolean): Promise<ApiResult<unknown>> {
  const session = sessionNumber();
  const change = isListed ? addToWatchlistApi : removeFromWatchlistApi;
  const { username: userId = '' } = useAppStore.getState().userInfo;
  const result = await change({ instrumentId, userId });
  if (!result.success || session !== sessionNumber()) return result;
  changes += 1;
  noteListed(instrumentId, isListed);
  // A list that was asked for meanwhile, as on a quick return to it, may lack the new row.
  if (isListed) void loadWatchlist({ isQuiet: true });
  return result;
}

/**
 * For an answer that says of one instrument whether it is listed, as its detail does: call it before the request. What it
 * returns takes the answer, unless the user has changed the list meanwhile.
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

import { useEffect, useState } from 'react';
import { getInstrumentDetailApi } from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import type { QuietRequest } from '@/services/http/types';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { usePoll } from '@/stores/realtime/usePoll';
import { getSecurityExchange, type Instrument, splitInstrumentId } from '@/utils/instrument';
import { withTimeout } from '@/utils/withTimeout';
import { quoteBoard, quoteClock } from './quoteBoard';
import { expectListed } from './watchlist';

/** After this time the tapped record has to do, though the detail is still used when it arrives. */
const PATIENCE_MS = 5000;
/** A failed load is repeated after this pause, which doubles with each further failure. */
const RETRY_MS = 5000;
const LONGEST_RETRY_MS = 30_000;

interface InstrumentDetail {
  /** The tapped record, merged with the detail once that is loaded. */
  instrument: Instrument | undefined;
  /** State of the detail. After a failure, or while it takes too long, only the tapped record is available. */
  state: 'loading' | 'loaded' | 'failed';
  reload: () => Promise<void>;
}

/**
 * Loads the detail of a tapped instrument, with the trading rules of the selected trade account. Late responses for
 * another instrument are ignored. A failed load is repeated.
 */
export function useInstrumentDetail(record: Instrument | undefined): InstrumentDetail {
  const orderAccountUsername = useAccountStore(({ trsAccountDetail }) => trsAccountDetail.partyName);
  const [load] = useState(() =>
    latestOnly(({ isQuiet, ...query }: Parameters<typeof getInstrumentDetailApi>[0] & QuietRequest, options) =>
      getInstrumentDetailApi(query, { ...options, isQuiet }),
    ),
  );
  const [detail, setDetail] = useState<Instrument>();
  /** The record whose request has completed; opening the same instrument again gives a new record. */
  const [settled, setSettled] = useState<{
    record: Instrument;
    account?: string;
    state: 'loaded' | 'failed' | 'late';
  }>();
  const [retryMs, setRetryMs] = useState(RETRY_MS);

  const request = async (wanted: Instrument, account: string | undefined, quiet?: QuietRequest) => {
    const { instrumentId } = wanted;
    const noteListed = expectListed();
    const sentAt = quoteClock();
    const result = await load({ instrumentId, orderAccountUsername: account, ...quiet });
    if (!result) return;
    const isLoaded = result.data?.instrumentId === instrumentId;
    setSettled({ record: wanted, account, state: isLoaded ? 'loaded' : 'failed' });
    setRetryMs((current) => (quiet && !isLoaded ? Math.min(current * 2, LONGEST_RETRY_MS) : RETRY_MS));
    if (!result.data || !isLoaded) return;
    setDetail(result.data);
    quoteBoard.putLoaded([result.data], sentAt);
    const { isSelected } = result.data;
    if (typeof isSelected === 'boolean') noteListed(instrumentId, isSelected);
  };
  const loadDetail = (wanted: Instrument, account: string | undefined, quiet?: QuietRequest) => {
    const answer = request(wanted, account, quiet);
    // a record without the permissions won't do, and a press to load them again would only restart the request
    if (!quiet && complete(wanted, detail).enableSwap === undefined) return answer;
    return withTimeout(answer, PATIENCE_MS, 'The instrument detail takes too long').catch(() =>
      setSettled({ record: wanted, account, state: 'late' }),
    );
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: only another record or account is a reason to load
  useEffect(() => {
    if (!record) return;
    void loadDetail(record, orderAccountUsername);
    loadMissingNames();
  }, [record, orderAccountUsername]);
  useEffect(() => load.abort, [load]);

  const isSettled = settled?.record === record && settled?.account === orderAccountUsername;
  const state = isSettled ? settled?.state : undefined;
  usePoll({
    id: 'instrument-detail',
    intervalMs: retryMs,
    run: () => record && state === 'failed' && loadDetail(record, orderAccountUsername, { isQuiet: true }),
  });
  return {
    instrument: record && complete(record, detail),
    state: state === 'late' ? 'failed' : (state ?? 'loading'),
    reload: async () => {
      if (!record) return;
      setSettled(undefined);
      await loadDetail(record, orderAccountUsername);
    },
  };
}

/** The names of all instruments are loaded at the login. If that has failed, lists would show "--" until the next one. */
function loadMissingNames(): void {
  const { instrumentMap, getInstrumentMapHandle } = useAppStore.getState();
  if (Object.keys(instrumentMap).length === 0) void getInstrumentMapHandle({ isQuiet: true });
}

/** In the detail, null means "none" for these, which may have changed since the record was loaded. */
const CHANGING = ['quote', 'enableSwap', 'enableOption'];

function complete(record: Instrument, detail: Instrument | undefined): Instrument {
  const sent = Object.entries(detail ?? {}).filter(([field, value]) => value !== null || CHANGING.includes(field));
  const known = detail?.instrumentId === record.instrumentId ? { ...record, ...Object.fromEntries(sent) } : record;
  const exchange = getSecurityExchange(known, record.securityExchange) ?? splitInstrumentId(record.instrumentId).market;
  return { ...known, securityExchange: exchange };
}

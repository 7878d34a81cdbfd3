import { useEffect, useState } from 'react';
import { getInstrumentDetailApi } from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { getSecurityExchange, type Instrument, splitInstrumentId } from '@/utils/instrument';
import { quoteBoard, quoteClock } from './quoteBoard';
import { expectListed } from './watchlist';

interface InstrumentDetail {
  /** The tapped record, merged with the detail once that is loaded. */
  instrument: Instrument | undefined;
  /** State of the detail. After a failure only the tapped record is available. */
  state: 'loading' | 'loaded' | 'failed';
  reload: () => Promise<void>;
}

/**
 * Loads the detail of a tapped instrument, with the trading rules of the selected trade account. Late responses for
 * another instrument are ignored.
 */
export function useInstrumentDetail(record: Instrument | undefined): InstrumentDetail {
  const orderAccountUsername = useAccountStore(({ trsAccountDetail }) => trsAccountDetail.partyName);
  const [load] = useState(() => latestOnly(getInstrumentDetailApi));
  const [detail, setDetail] = useState<Instrument>();
  /** The record whose request has completed; opening the same instrument again gives a new record. */
  const [settled, setSettled] = useState<{ record: Instrument; account?: string; isLoaded: boolean }>();

  const loadDetail = async (wanted: Instrument, account: string | undefined) => {
    const { instrumentId } = wanted;
    const noteListed = expectListed();
    const sentAt = quoteClock();
    const result = await load({ instrumentId, orderAccountUsername: account });
    if (!result) return;
    const isLoaded = result.data?.instrumentId === instrumentId;
    setSettled({ record: wanted, account, isLoaded });
    if (!result.data || !isLoaded) return;
    setDetail(result.data);
    quoteBoard.putLoaded([result.data], sentAt);
    const { isSelected } = result.data;
    if (typeof isSelected === 'boolean') noteListed(instrumentId, isSelected);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: only another record or account is a reason to load
  useEffect(() => {
    if (!record) return;
    void loadDetail(record, orderAccountUsername);
    loadMissingNames();
  }, [record, orderAccountUsername]);
  useEffect(() => load.abort, [load]);

  const isSettled = settled?.record === record && settled?.account === orderAccountUsername;
  return {
    instrument: record && complete(record, detail),
    state: isSettled ? (settled?.isLoaded ? 'loaded' : 'failed') : 'loading',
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

function complete(record: Instrument, detail: Instrument | undefined): Instrument {
  const known = detail?.instrumentId === record.instrumentId ? { ...record, ...detail } : record;
  const exchange = getSecurityExchange(known, record.securityExchange) ?? splitInstrumentId(record.instrumentId).market;
  return { ...known, securityExchange: exchange };
}

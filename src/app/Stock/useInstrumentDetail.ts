/*
 * Completes a tapped record with the server's detail and settles its exchange. The record is
 * returned at once; when the detail arrives it is merged over the record, so its fields win.
 */
import { useEffect, useState } from 'react';
import { getInstrumentDetailApi } from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import { useAccountStore } from '@/stores/account';
import { expectListed } from '@/stores/market/watchlist';
import { getSecurityExchange, type Instrument, splitInstrumentId } from '@/utils/instrument';

const loadDetail = latestOnly(getInstrumentDetailApi);

/** The tapped instrument, completed by what the server knows of it. An answer for another one is not taken. */
export function useInstrumentDetail(record: Instrument | undefined): Instrument | undefined {
  const [detail, setDetail] = useState<Instrument>();

  useEffect(() => {
    if (!record) return;
    const { instrumentId } = record;
    const { partyName: orderAccountUsername } = useAccountStore.getState().trsAccountDetail;
    const noteListed = expectListed();
    void loadDetail({ instrumentId, orderAccountUsername }).then((result) => {
      if (result?.data?.instrumentId !== instrumentId) return;
      setDetail(result.data);
      noteListed(instrumentId, result.data.isSelected === true);
    });
  }, [record]);

  if (!record) return undefined;
  // The detail of the previous instrument stays in the state until a new answer comes. Comparing
  // the ids keeps it from being mixed into the new record.
  const known = detail?.instrumentId === record.instrumentId ? { ...record, ...detail } : record;
  // The market in the id is the last resort, when the first call finds no exchange.
  const exchange = getSecurityExchange(known, record.securityExchange) ?? splitInstrumentId(record.instrumentId).market;
  return { ...known, securityExchange: exchange };
}

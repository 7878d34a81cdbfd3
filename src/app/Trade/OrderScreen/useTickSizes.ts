/*
 * Loads the tick sizes for an instrument's exchange, type and own tick size, and keeps them
 * together with the key they were asked for. A table is returned only while its key matches the
 * present instrument.
 */
import { useEffect, useState } from 'react';
import { Toast } from '@/components/Toast';
import { getTickSizeListApi, type TickSizes } from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import type { Instrument } from '@/utils/instrument';

/**
 * One shared object, so that the empty table keeps its identity between renders.
 */
const NONE: TickSizes = {};

/** The table of tick sizes of an instrument's market; empty until it is loaded. */
export function useTickSizes({ securityExchange, instrumentType, tickSize }: Instrument): TickSizes {
  const [load] = useState(() => latestOnly(getTickSizeListApi));
  const [held, setHeld] = useState({ kind: '', table: NONE });
  const kind = [securityExchange, instrumentType, tickSize].join();

  useEffect(() => {
    if (!securityExchange || !instrumentType) return;
    void load({ exchange: securityExchange, instrumentType, instrumentTickSize: tickSize }).then((result) => {
      if (result?.data) setHeld({ kind, table: result.data });
      else if (result) Toast.fail('获取oms的tick数据失败');
    });
  }, [load, kind, securityExchange, instrumentType, tickSize]);
  useEffect(() => load.abort, [load]);

  // After a change of instrument the former table is still held until the new one arrives, and
  // must not be used for it.
  return held.kind === kind ? held.table : NONE;
}

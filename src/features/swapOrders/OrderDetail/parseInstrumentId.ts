const MARKET = /^(SH|SZ|HK|US)$/i;

/** The code and market of an order's instrument. Old orders have the market first, as "SH.600000". */
export function parseInstrumentId(instrumentId: string): { code: string; market?: string } {
  const parts = instrumentId.split('.').filter(Boolean);
  const [first = '--', second] = parts;
  const isReversed = parts.length === 2 && MARKET.test(first) && !MARKET.test(second ?? '');
  return isReversed ? { code: second ?? '', market: first } : { code: first, market: second };
}

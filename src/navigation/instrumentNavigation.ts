import type { SystemConfig } from '@/config/systemConfig';
import { goToBuyOrSellScreen, goToStockScreen } from './goTo';
import type { Navigation } from './openPage';
import type { PageToReturnTo, TappedInstrument } from './routes';

interface InstrumentSelection {
  navigation: Navigation;
  item: TappedInstrument;
  /** Where the stock page returns to. */
  fromPage: PageToReturnTo;
  systemConfig?: SystemConfig;
  /** "yes" for an instrument known to be on the watchlist. */
  addOptionalFlag?: 'yes' | 'no';
}

/** Opens the stock page of a tapped instrument, or the order screen where the server offers no such page. */
export function navigateForInstrumentSelection({
  navigation,
  item,
  fromPage,
  systemConfig,
  addOptionalFlag = 'no',
}: InstrumentSelection): void {
  const variable = systemConfig?.systemVariable;
  if (variable && isChartHidden(item, variable.HIDDEN_STOCK_CHART_MODULE)) {
    goToBuyOrSellScreen(navigation, { record: item, addOptionalFlag });
  } else if (isMarketSupported(item, variable?.SUPPORT_MARKET)) {
    goToStockScreen(navigation, { record: { ...item }, fromPage, addOptionalFlag });
  } else {
    goToBuyOrSellScreen(navigation, { record: item, addOptionalFlag, moduleType: 'SWAP', quote: item.quote ?? {} });
  }
}

const marketOf = ({ instrumentId }: TappedInstrument) => instrumentId.split('.')[1];

function isChartHidden(
  item: TappedInstrument,
  hidden: Partial<SystemConfig['systemVariable']['HIDDEN_STOCK_CHART_MODULE']> = {},
): boolean {
  if (hidden.hiddenKline === 'true' || hidden.hiddenKline === true) return true;
  const exchange = item.exchange || item.securityExchange || marketOf(item);
  return (
    includes(hidden.hiddenKlineByInstrumentType, item.instrumentType) ||
    includes(hidden.hiddenKlineByExchange, exchange === 'HK' ? 'HKEX' : exchange)
  );
}

const includes = (list: readonly string[] | undefined, value: string | undefined) =>
  Boolean(value && list?.includes(value));

function isMarketSupported(item: TappedInstrument, supportedMarkets = ''): boolean {
  const markets = supportedMarkets.split(',').map((market) => market.trim());
  return includes(markets, marketOf(item));
}

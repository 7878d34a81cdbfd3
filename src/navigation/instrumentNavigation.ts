import { listSupportedMarkets, type SystemConfig } from '@/config/systemConfig';
import { type Instrument, splitInstrumentId } from '@/utils/instrument';
import { goToBuyOrSellScreen, goToStockScreen } from './goTo';
import type { Navigation } from './openPage';
import type { PageToReturnTo } from './routes';

interface InstrumentSelection {
  navigation: Navigation;
  item: Instrument;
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
  } else if (variable && includes(listSupportedMarkets(variable), marketOf(item))) {
    goToStockScreen(navigation, { record: { ...item, addOptionalFlag }, fromPage, addOptionalFlag });
  } else {
    goToBuyOrSellScreen(navigation, { record: item, addOptionalFlag, moduleType: 'SWAP', quote: item.quote ?? {} });
  }
}

const marketOf = ({ instrumentId }: Instrument) => splitInstrumentId(instrumentId).market;

/** Whether the server wants no charts of this instrument. */
export function isChartHidden(
  item: Instrument,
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

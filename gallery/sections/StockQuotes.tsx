/*
 * Shows the heading of a stock and its price levels from one constant quote, so that the examples
 * differ only in the props beside it: a candle, a factor or no quote.
 */
import { FiveLevelQuotes } from '@/components/FiveLevelQuotes';
import { HeaderTitle } from '@/components/HeaderTitle';
import { StockTitleNote } from '@/components/StockTitleNote';
import { Toast } from '@/components/Toast';
import { TradingStatus } from '@/utils/instrument';
import { Example, Examples } from '../Example';

const instrument = { instrumentId: '00700.HK', instrumentName: '示例控股', instrumentType: 'STOCK' };
/**
 * The numbers agree with each other: 350.2 − 348 = 2.2, and 2.2 / 348 ≈ 0.0063, so the percentage
 * is a fraction. Just one bid and two asks are given, the second ask with 0 stocks; the other
 * levels are absent.
 */
const quote = {
  instrumentId: '00700.HK',
  latestPrice: 350.2,
  openingPrice: 349,
  highPrice: 352.4,
  lowPrice: 347.8,
  yesterdayClosePrice: 348,
  priceChange: 2.2,
  priceChangePercentage: 0.0063,
  tradeVolume: 4_812_345_678,
  tradedQuantities: 13_740_000,
  b1Price: 350.2,
  b1Stocks: 12_400,
  s1Price: 350.4,
  s1Stocks: 800,
  s2Price: 350.6,
  s2Stocks: 0,
};
/**
 * Texts already formatted, with their own numbers: −3.400 from 345 gives 341.600, or −0.99%.
 */
const candle = [
  { label: '收盘', value: '341.600', color: '#00B89A' },
  { label: '涨跌额', value: '-3.400' },
  { label: '涨跌幅', value: '-0.99%' },
];

export function Section() {
  return (
    <Examples>
      <Example name="HeaderTitle: halted">
        <HeaderTitle instrument={instrument} tradingStatus={TradingStatus.HALTED} />
      </Example>
      <Example name="StockTitleNote: live, a candle under the crosshair, beside back-adjusted candles, without a quote">
        <StockTitleNote instrument={instrument} quote={quote} />
        <StockTitleNote instrument={instrument} quote={quote} candle={candle} />
        <StockTitleNote instrument={instrument} quote={quote} hfqFactor={5.2} />
        <StockTitleNote instrument={instrument} />
      </Example>
      <Example name="FiveLevelQuotes: a pressed row tells its price">
        <FiveLevelQuotes quote={quote} handlePress={(price) => Toast.show(price || '-')} />
      </Example>
    </Examples>
  );
}

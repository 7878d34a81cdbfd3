import { CandlestickSeries, HistogramSeries, LineSeries, type LogicalRange, type Time } from 'lightweight-charts';
import type { AverageKey, AveragePoint, CandleDataMessage, CandlePoint, ChartColors, ChartSettings } from '../messages';
import { post, select } from './app';
import { createFrame, frameColors, latestPriceLine, priceFormat, VOLUME_SCALE, VOLUME_SERIES } from './chartFrame';
import { describeCandle } from './selectedCandle';
import { continueList, showChange } from './series';
import type { TabChart } from './tabChart';
import { minuteText, tickText, toLibraryTime } from './times';

const AVERAGES: { key: AverageKey; bars: number; color: string }[] = [
  { key: 'ma5', bars: 5, color: '#FF9800' },
  { key: 'ma10', bars: 10, color: '#2196F3' },
  { key: 'ma20', bars: 20, color: '#4CAF50' },
  { key: 'ma30', bars: 30, color: '#FF5722' },
];
const BAR_SPACING = 6;
const FEWEST_PLACES = 30;
/** Older bars are asked for while there are still some left to scroll through. */
const ALMOST_THE_OLDEST = 10;

/** Candles with volume and moving averages. */
export function createCandleChart(
  settings: ChartSettings,
  { activeKey, priceDecimals: decimals }: CandleDataMessage,
): TabChart<CandleDataMessage> {
  let { colors } = settings;
  const bars: CandlePoint[] = [];
  const format = priceFormat(decimals);
  const chart = createFrame(colors, {
    timeScale: {
      barSpacing: 6,
      minBarSpacing: 1.5,
      maxBarSpacing: 40,
      fixRightEdge: true,
      tickMarkFormatter: tickText,
    },
    localization: { timeFormatter: timeText },
  });
  const candles = chart.addSeries(CandlestickSeries, {
    priceFormat: format,
    priceLineVisible: false,
    ...candleColors(colors),
  });
  const volume = chart.addSeries(HistogramSeries, VOLUME_SERIES);
  volume.priceScale().applyOptions(VOLUME_SCALE);
  const averages = AVERAGES.map(({ key, bars: length, color }) => {
    const points: AveragePoint[] = [];
    const series = chart.addSeries(LineSeries, {
      color,
      lineWidth: 1,
      visible: settings.maVisible,
      priceFormat: format,
      lastValueVisible: false,
      priceLineVisible: false,
      crosshairMarkerVisible: false,
    });
    return { key, length, points, series };
  });

  function timeText(time: Time) {
    const bar = bars[chart.timeScale().timeToIndex(time) ?? -1];
    return typeof bar?.time === 'number' ? minuteText(bar.time) : (bar?.time ?? '');
  }

  const toVolume = ({ time, open, close, volume: value }: CandlePoint) => ({
    time: toLibraryTime(time),
    value,
    color: `${close < open ? colors.stockGreen : colors.stockRed}99`,
  });

  chart.subscribeCrosshairMove(({ time, logical }) => {
    const index = time === undefined || logical === undefined ? -1 : logical;
    const bar = bars[index];
    if (!bar) return select();
    const values = averages.map(({ key, length, points }) => [key, points[index - length + 1]] as const);
    const present = Object.fromEntries(values.filter(([, value]) => value));
    select(describeCandle({ bar, previous: bars[index - 1], averages: present, decimals, colors }));
  });

  let askedBefore: CandlePoint['time'] | undefined;
  /** Asks for older bars once for each time that the user gets to the left end. */
  function askForOlder(range: LogicalRange | null) {
    const oldest = bars[0]?.time;
    if (!range || !oldest) return;
    if (range.from > ALMOST_THE_OLDEST) askedBefore = undefined;
    else if (askedBefore !== oldest) {
      askedBefore = oldest;
      post({ type: 'getPreChartData', activeKey });
    }
  }
  chart.timeScale().subscribeVisibleLogicalRangeChange(askForOlder);

  let placed = 0;
  /** A few bars start at the left, as a line does. With more, the newest one never leaves the right edge for good. */
  function placeFewBars() {
    if (bars.length === placed) return;
    placed = bars.length;
    const isFew = placed < chart.paneSize().width / BAR_SPACING;
    chart.timeScale().applyOptions({ fixRightEdge: !isFew });
    if (isFew) chart.timeScale().setVisibleLogicalRange({ from: 0, to: Math.max(placed, FEWEST_PLACES) - 1 });
  }

  /** The library moves the view while one series after the other gets its new list: this leaves it where it was. */
  function keepView(change: () => void) {
    const scale = chart.timeScale();
    const view = scale.getVisibleLogicalRange();
    const { length } = bars;
    const left = Math.max(0, Math.ceil(view?.from ?? 0));
    const leftTime = bars[left]?.time;
    change();
    if (!view || length === 0) return;
    const showsNewest = view.to > length - 1.5;
    const found = showsNewest ? -1 : bars.findIndex(({ time }) => time === leftTime);
    const shift = found < 0 ? bars.length - length : found - left;
    scale.setVisibleLogicalRange({ from: view.from + shift, to: view.to + shift });
  }

  return {
    draw(message) {
      keepView(() => {
        const change = continueList(bars, message.data);
        showChange(candles, change, toCandle);
        showChange(volume, change, toVolume);
        for (const { key, points, series } of averages) showChange(series, continueList(points, message[key]), toPoint);
      });
      placeFewBars();
      return bars.length;
    },
    showLatestPrice: latestPriceLine(candles, colors),
    showAverages(visible) {
      for (const { series } of averages) series.applyOptions({ visible });
    },
    changeColors(changed) {
      colors = changed;
      chart.applyOptions(frameColors(colors));
      candles.applyOptions(candleColors(colors));
      volume.setData(bars.map(toVolume));
    },
    remove: () => chart.remove(),
  };
}

const toCandle = ({ time, open, high, low, close }: CandlePoint) => ({
  time: toLibraryTime(time),
  open,
  high,
  low,
  close,
});

const toPoint = ({ time, value }: AveragePoint) => ({ time: toLibraryTime(time), value });

const candleColors = ({ stockRed, stockGreen }: ChartColors) => ({
  upColor: stockRed,
  borderUpColor: stockRed,
  wickUpColor: stockRed,
  downColor: stockGreen,
  borderDownColor: stockGreen,
  wickDownColor: stockGreen,
});

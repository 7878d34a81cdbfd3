import { CandlestickSeries, HistogramSeries, type Logical, type LogicalRange, type Time } from 'lightweight-charts';
import { type ChartBar, isPeriodTab, MOVING_AVERAGES } from '@/config/charts';
import { movingAverage } from '@/utils/barValues';
import { toChinaTime } from '@/utils/chinaTime';
import type { ChartColors, ChartDataMessage, ChartSettings } from '../messages';
import { post, select } from './app';
import { drawAverages } from './averageLines';
import { createFrame, frameColors, latestPriceLine, priceFormat, VOLUME_SCALE, VOLUME_SERIES } from './chartFrame';
import { describeCandle } from './selectedCandle';
import { continueBars, showItems } from './series';
import type { TabChart } from './tabChart';
import { createTimeLabels } from './timeLabels';
import { minuteText, toLibraryTime } from './times';

const BAR_SPACING = 6;
const FEWEST_PLACES = 30;
/** Width of the plot in points from which the middle label fits, too. */
const ROOM_FOR_THREE = 200;
/** Older bars are requested when fewer than this are left on the left. */
const ALMOST_THE_OLDEST = 10;

/** Candles with volume and moving averages. */
export function createCandleChart(settings: ChartSettings, first: ChartDataMessage): TabChart {
  const { activeKey, priceDecimals: decimals } = first;
  const isWholeDay = isPeriodTab(activeKey);
  let { colors } = settings;
  const bars: ChartBar[] = [];
  const format = priceFormat(decimals, () => bars.some(({ low }) => low < 0));
  const chart = createFrame(colors, {
    timeScale: { barSpacing: BAR_SPACING, minBarSpacing: 1.5, maxBarSpacing: 40 },
    localization: { timeFormatter: (time: Time) => timeText(bars[chart.timeScale().timeToIndex(time) ?? -1]) },
  });
  const candles = chart.addSeries(CandlestickSeries, {
    priceFormat: format,
    priceLineVisible: false,
    ...candleColors(colors),
  });
  const volume = chart.addSeries(HistogramSeries, VOLUME_SERIES);
  volume.priceScale().applyOptions(VOLUME_SCALE);
  const averages = drawAverages({
    bars,
    isVisible: settings.maVisible,
    series: candles,
    scale: chart.timeScale(),
  });

  const timeOf = (bar: ChartBar) => toLibraryTime(bar.openTime, isWholeDay);
  const timeText = (bar?: ChartBar) => {
    if (!bar) return '';
    return isWholeDay ? toChinaTime(bar.openTime).date : minuteText(bar.openTime);
  };

  function showBars(from: number) {
    /** The data items of a series: the time of each bar and the values that `valuesOf` reads from it. */
    const items = <Values extends object>(valuesOf: (bar: ChartBar, index: number) => Values) => ({
      count: bars.length,
      from,
      item: (index: number) => {
        const bar = bars[index] as ChartBar;
        return { time: timeOf(bar) as Time, ...valuesOf(bar, index) };
      },
    });
    showItems(
      candles,
      items(({ open, high, low, close }) => ({ open, high, low, close })),
    );
    showItems(
      volume,
      items(({ open, close, volume: value }) => ({
        value,
        color: `${close < open ? colors.stockGreen : colors.stockRed}99`,
      })),
    );
  }

  chart.subscribeCrosshairMove(({ time, logical }) => {
    const index = time === undefined || logical === undefined ? -1 : logical;
    const bar = bars[index];
    labels.hide(Boolean(bar)); // the library labels the crosshair in the same place
    if (!bar) return select();
    const quantity = isWholeDay ? bar.volume : bar.volume * 100; // minute bars count in hundreds of the quote's unit
    const fieldList = describeCandle({
      bar,
      previous: bars[index - 1],
      time: timeText(bar),
      quantity,
      unit: first.businessUnit,
      decimals,
      colors,
    });
    const values = MOVING_AVERAGES.map((length) => [length, movingAverage(bars, { index, length })]);
    select({ fieldList, averages: Object.fromEntries(values) });
  });

  let askedBefore: number | undefined;
  /** Requests older bars once each time the user scrolls to the left end. */
  function askForOlder(range: LogicalRange | null) {
    const oldest = bars[0]?.openTime;
    if (!range || !oldest) return;
    if (range.from > ALMOST_THE_OLDEST) askedBefore = undefined;
    else if (askedBefore !== oldest) {
      askedBefore = oldest;
      post({ type: 'getPreChartData', activeKey });
    }
  }
  const labels = createTimeLabels(colors);
  /** Shows the times of the first, the middle and the last visible bar. */
  function label(range: LogicalRange | null) {
    const scale = chart.timeScale();
    const left = Math.round(range?.from ?? 0);
    const right = Math.round(range?.to ?? 0);
    const newest = Math.min(right, bars.length - 1);
    // With few bars the labels end at the last one, not at the edge of the plot.
    const width = newest < right ? (scale.logicalToCoordinate(newest as Logical) ?? 0) : scale.width();
    const middle = Math.round((left + newest) / 2);
    const texts = [
      timeText(bars[left]),
      width > ROOM_FOR_THREE ? timeText(bars[middle]) : '',
      newest > left ? timeText(bars[newest]) : '',
    ];
    labels.show(texts, width);
  }
  chart.timeScale().subscribeVisibleLogicalRangeChange((range) => {
    askForOlder(range);
    label(range);
  });

  let placed = 0;
  /** Few bars are aligned to the left, like a line. With more, scrolling stops at the newest one on the right edge. */
  function placeFewBars() {
    if (bars.length === placed) return;
    placed = bars.length;
    const isFew = placed < chart.paneSize().width / BAR_SPACING;
    chart.timeScale().applyOptions({ fixRightEdge: !isFew });
    if (isFew) chart.timeScale().setVisibleLogicalRange({ from: 0, to: Math.max(placed, FEWEST_PLACES) - 1 });
  }

  /** Restores the scroll position, since the library shifts the view while one series after the other gets new data. */
  function keepView(change: () => void) {
    const scale = chart.timeScale();
    const view = scale.getVisibleLogicalRange();
    const { length } = bars;
    const left = Math.max(0, Math.ceil(view?.from ?? 0));
    const leftTime = bars[left]?.openTime;
    change();
    if (!view || length === 0) return;
    const showsNewest = view.to > length - 1.5;
    const found = showsNewest ? -1 : bars.findIndex(({ openTime }) => openTime === leftTime);
    const shift = found < 0 ? bars.length - length : found - left;
    scale.setVisibleLogicalRange({ from: view.from + shift, to: view.to + shift });
  }

  /** The library can only add items at the end, or replace the last one by another of the same time. */
  function canContinue({ from, bars: [newer] }: ChartDataMessage): boolean {
    const replaced = bars[from];
    if (!replaced) return true;
    return from === bars.length - 1 && (!newer || timeOf(newer) === timeOf(replaced));
  }

  return {
    draw(data) {
      keepView(() => {
        const from = canContinue(data) ? data.from : 0;
        continueBars(bars, data);
        showBars(from);
      });
      placeFewBars();
      label(chart.timeScale().getVisibleLogicalRange());
    },
    showLatestPrice: latestPriceLine(candles, colors),
    showAverages: averages.show,
    changeColors(changed) {
      colors = changed;
      chart.applyOptions(frameColors(colors));
      labels.changeColors(colors);
      candles.applyOptions(candleColors(colors));
      showBars(0);
    },
    remove() {
      labels.remove();
      chart.remove();
    },
  };
}

const candleColors = ({ stockRed, stockGreen }: ChartColors) => ({
  upColor: stockRed,
  borderUpColor: stockRed,
  wickUpColor: stockRed,
  downColor: stockGreen,
  borderDownColor: stockGreen,
  wickDownColor: stockGreen,
});

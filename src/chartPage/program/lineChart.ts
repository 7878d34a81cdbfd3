/*
 * Draws prices and volumes by minute on a time axis that counts places on the plot instead of real
 * instants. `draw` splices the new bars into `bars` and `minutes`, lets `placeMinutes` turn them
 * into the `byPlace` map, and fills the three series from that map. The crosshair handler looks up
 * the touched bar in the same map. This state lives in the closure of `createLineChart`, so it
 * lasts as long as the chart and is shared by its callbacks.
 */
import {
  AreaSeries,
  type AutoscaleInfo,
  HistogramSeries,
  LineSeries,
  LineStyle,
  type Time,
  type UTCTimestamp,
} from 'lightweight-charts';
import { type ChartBar, type CrosshairField, LINE_COLORS } from '@/config/charts';
import { minuteOnLine } from '@/utils/tradingMinutes';
import type { ChartDataMessage, ChartSettings } from '../messages';
import { select } from './app';
import { createFrame, frameColors, latestPriceLine, priceFormat, VOLUME_SCALE, VOLUME_SERIES } from './chartFrame';
import { placeMinutes } from './minutePlaces';
import { continueBars } from './series';
import type { TabChart } from './tabChart';
import { minuteText } from './times';

/** The library's time values only position the minutes on the plot; the app draws the labels. */
const timeOf = (place: number) => (place * 60) as UTCTimestamp;

/** Today's line, or that of five days. All minutes of trading fit the plot, so there is no zoom and no scrolling. */
export function createLineChart({ colors }: ChartSettings, first: ChartDataMessage): TabChart {
  // Read once from the first message and kept for the chart's life, so data for another tab,
  // instrument or number of decimals needs a new chart.
  const { businessUnit: unit, isIndex } = first;
  const isToday = first.activeKey === 'time';
  const format = priceFormat(first.priceDecimals);
  const chart = createFrame(colors, {
    handleScroll: false,
    handleScale: false,
    timeScale: { minBarSpacing: 0.01, shiftVisibleRangeOnNewBar: false },
    crosshair: { vertLine: { labelVisible: false } },
  });
  const price = chart.addSeries(AreaSeries, {
    lineColor: LINE_COLORS.price,
    topColor: `${LINE_COLORS.price}33`,
    bottomColor: `${LINE_COLORS.price}05`,
    lineWidth: 1,
    priceFormat: format,
    priceLineVisible: false,
    // Centring applies to today's line; the other tab keeps the range that the library computes.
    autoscaleInfoProvider: (original: () => AutoscaleInfo | null) => (isToday ? aroundClose(original()) : original()),
  });
  const average = chart.addSeries(LineSeries, {
    color: LINE_COLORS.average,
    lineWidth: 1,
    visible: !isIndex,
    priceFormat: format,
    priceLineVisible: false,
    lastValueVisible: false,
    crosshairMarkerVisible: false,
  });
  const volume = chart.addSeries(HistogramSeries, VOLUME_SERIES);
  volume.priceScale().applyOptions(VOLUME_SCALE);
  // Created hidden at price 0, because the close arrives with the data; `draw` then moves and
  // shows it.
  const closeLine = price.createPriceLine({
    price: 0,
    color: colors.textTertiary,
    lineWidth: 1,
    lineStyle: LineStyle.Dashed,
    lineVisible: false,
    axisLabelVisible: false,
  });

  // Runs parallel to `minutes`: the same index means the same bar, so both must be cut and
  // extended together.
  const bars: ChartBar[] = [];
  /** The trading minute of each bar. */
  const minutes: number[] = [];
  let byPlace: ReturnType<typeof placeMinutes>['byPlace'] = new Map();
  let close = 0;

  /**
   * Centres the price scale on yesterday's close, so that the user sees at a glance whether the price is up or down.
   */
  function aroundClose(info: AutoscaleInfo | null): AutoscaleInfo | null {
    // A close of 0 stands for "not given", see `draw`, and leaves the range as it was.
    if (!info?.priceRange || close <= 0) return info;
    const { minValue, maxValue } = info.priceRange;
    // The larger distance counts on both sides: with a close of 10 and prices from 9.9 to 10.3,
    // the reach is 0.3 and the scale runs from 9.7 to 10.3. The thousandth of the close keeps the
    // scale from collapsing to zero height while the price stands exactly at the close.
    const reach = Math.max(maxValue - close, close - minValue, close / 1000);
    return { ...info, priceRange: { minValue: close - reach, maxValue: close + reach } };
  }

  chart.subscribeCrosshairMove(({ time }) => {
    // Reverses `timeOf`: time 5400 is place 90. Off the plot or at a minute without a bar this is
    // undefined, and `select` is called without a selection.
    const bar = typeof time === 'number' ? byPlace.get(time / 60)?.bar : undefined;
    select(bar && { fieldList: describeMinute(bar, first), averages: {} });
  });

  function showBars() {
    // The -1 covers an empty map: the end is then 0 and the series get no items.
    const end = Math.max(-1, ...byPlace.keys()) + 1;
    /** An item for each place up to the last bar, empty ones included: the library leaves no gap for a missing item. */
    const items = <Values extends object>(valuesOf: (bar: ChartBar, endsDay: boolean) => Values) =>
      Array.from({ length: end }, (_, place) => {
        const placed = byPlace.get(place);
        // An empty place gets an item with a time and no value, which takes up room without being
        // drawn.
        return { time: timeOf(place) as Time, ...(placed && valuesOf(placed.bar, placed.endsDay)) };
      });
    price.setData(items(({ close: value }, endsDay) => ({ value, ...(endsDay && INVISIBLE_AREA) })));
    average.setData(
      items(({ avgPrice }, endsDay) => (avgPrice ? { value: avgPrice, ...(endsDay && { color: '#0000' }) } : {})),
    );
    volume.setData(
      items(({ volume: value, open, close }) => ({
        value,
        color: `${close < open ? colors.stockGreen : colors.stockRed}99`,
      })),
    );
  }

  // Starts at 1 so that a size change before the first `draw` asks for the range 0 to 0, not one
  // that ends at -1.
  let places = 1;
  // Covers places that have no bar yet: five days of 240 places give 0 to 1199, even if the last
  // bar is at place 1000.
  const showAllPlaces = () => chart.timeScale().setVisibleLogicalRange({ from: 0, to: places - 1 });
  chart.timeScale().subscribeSizeChange(showAllPlaces);

  return {
    draw(data) {
      continueBars(bars, data);
      // The same cut as in `continueBars`: with `from` 118 and two new bars, both lists end up
      // with 120 entries.
      minutes.length = data.from;
      for (const bar of data.bars) minutes.push(minuteOnLine(unit, bar.openTime));
      const placed = placeMinutes(bars, { minutes, dayLengths: data.dayLengths ?? [bars.length], unit });
      byPlace = placed.byPlace;
      // Must be set before the series are filled, since `aroundClose` reads it when the library
      // scales the prices.
      close = data.yesterdayClosePrice ?? 0;
      closeLine.applyOptions({ price: close, lineVisible: isToday && close > 0 });
      showBars();
      places = placed.places;
      showAllPlaces();
    },
    showLatestPrice: latestPriceLine(price, colors),
    changeColors(changed) {
      colors = changed;
      chart.applyOptions(frameColors(colors));
      closeLine.applyOptions({ color: colors.textTertiary });
      // Volume bars carry their colour in their items, so new colours need the items to be built
      // again.
      showBars();
    },
    remove: () => chart.remove(),
  };
}

const INVISIBLE_AREA = { lineColor: '#0000', topColor: '#0000', bottomColor: '#0000' };

function describeMinute(
  { openTime, close, avgPrice }: ChartBar,
  { activeKey, isIndex, priceDecimals }: ChartDataMessage,
): CrosshairField[] {
  const minute = minuteText(openTime);
  return [
    { label: '时间', value: activeKey === 'time' ? minute.slice(-5) : minute },
    { label: '价格', value: close.toFixed(priceDecimals), color: LINE_COLORS.price },
    ...(isIndex
      ? []
      : [{ label: '均价', value: avgPrice?.toFixed(priceDecimals) ?? '--', color: LINE_COLORS.average }]),
  ];
}

import {
  AreaSeries,
  type AutoscaleInfo,
  HistogramSeries,
  LineSeries,
  LineStyle,
  type Time,
  type UTCTimestamp,
} from 'lightweight-charts';
import type { ChartSettings, LineDataMessage, LinePoint, Selection } from '../messages';
import { select } from './app';
import { createFrame, frameColors, latestPriceLine, priceFormat, VOLUME_SCALE, VOLUME_SERIES } from './chartFrame';
import { placeFiveDays } from './fiveDays';
import { continueList } from './series';
import type { TabChart } from './tabChart';
import { minuteText } from './times';

const PRICE_COLOR = '#2572F6';
const AVERAGE_COLOR = '#F18126';

/** The library's times are only the places of the minutes on the plot: the app draws the labels. */
const timeOf = (place: number) => (place * 60) as UTCTimestamp;

/** Today's line, or that of five days. All minutes of trading fit the plot, so there is no zoom and no scrolling. */
export function createLineChart({ colors }: ChartSettings, first: LineDataMessage): TabChart<LineDataMessage> {
  const isToday = first.activeKey === 'time';
  const format = priceFormat(first.priceDecimals);
  const chart = createFrame(colors, {
    handleScroll: false,
    handleScale: false,
    timeScale: { minBarSpacing: 0.01, shiftVisibleRangeOnNewBar: false, tickMarkFormatter: () => '' },
    crosshair: { vertLine: { labelVisible: false } },
    grid: { vertLines: { visible: false } },
  });
  const price = chart.addSeries(AreaSeries, {
    lineColor: PRICE_COLOR,
    topColor: `${PRICE_COLOR}33`,
    bottomColor: `${PRICE_COLOR}05`,
    lineWidth: 1,
    priceFormat: format,
    priceLineVisible: false,
    autoscaleInfoProvider: (original: () => AutoscaleInfo | null) => (isToday ? aroundClose(original()) : original()),
  });
  const average = first.isIndexInstrument
    ? undefined
    : chart.addSeries(LineSeries, {
        color: AVERAGE_COLOR,
        lineWidth: 1,
        priceFormat: format,
        priceLineVisible: false,
        lastValueVisible: false,
        crosshairMarkerVisible: false,
      });
  const volume = chart.addSeries(HistogramSeries, VOLUME_SERIES);
  volume.priceScale().applyOptions(VOLUME_SCALE);

  const points: LinePoint[] = [];
  let byPlace = new Map<number, LinePoint>();
  let { yesterdayClosePrice } = first;
  const closeLine = isToday
    ? price.createPriceLine({
        price: yesterdayClosePrice,
        color: colors.textTertiary,
        lineWidth: 1,
        lineStyle: LineStyle.Dashed,
        lineVisible: yesterdayClosePrice > 0,
        axisLabelVisible: false,
      })
    : undefined;

  /** Yesterday's close lies in the middle, so that a glance tells how far up or down the day is. */
  function aroundClose(info: AutoscaleInfo | null): AutoscaleInfo | null {
    if (!info?.priceRange || yesterdayClosePrice <= 0) return info;
    const { minValue, maxValue } = info.priceRange;
    const reach = Math.max(maxValue - yesterdayClosePrice, yesterdayClosePrice - minValue, yesterdayClosePrice / 1000);
    return {
      ...info,
      priceRange: { minValue: yesterdayClosePrice - reach, maxValue: yesterdayClosePrice + reach },
    };
  }

  chart.subscribeCrosshairMove(({ time }) => {
    const point = typeof time === 'number' ? byPlace.get(time / 60) : undefined;
    select(point && selectionOf(point, first));
  });

  return {
    draw({ data, rightOffset, dayStarts, ...message }) {
      continueList(points, data);
      const minutes = points.length + rightOffset;
      const { places, slots } = isToday
        ? { places: points.map((_, index) => index), slots: Math.max(minutes, points.length, 1) }
        : placeFiveDays(points, { minutes, dayStarts });
      byPlace = new Map(points.map((point, index) => [places[index] ?? 0, point]));
      if (message.yesterdayClosePrice !== yesterdayClosePrice) {
        yesterdayClosePrice = message.yesterdayClosePrice;
        closeLine?.applyOptions({ price: yesterdayClosePrice, lineVisible: yesterdayClosePrice > 0 });
      }

      const toSeries = <Item>(item: (point: LinePoint, previous: LinePoint | undefined) => Item) =>
        fill(places, (index) => item(points[index] as LinePoint, points[index - 1]));
      price.setData(toSeries(({ value }) => ({ value })));
      average?.setData(toSeries(({ avgPrice }) => (avgPrice > 0 ? { value: avgPrice } : {})));
      volume.setData(
        toSeries((point, previous) => ({
          value: point.volume,
          color: `${point.value < (previous?.value ?? yesterdayClosePrice) ? colors.stockGreen : colors.stockRed}99`,
        })),
      );
      chart.timeScale().setVisibleLogicalRange({ from: 0, to: slots - 1 });
      return points.length;
    },
    showLatestPrice: latestPriceLine(price, colors),
    changeColors(changed) {
      colors = changed;
      chart.applyOptions(frameColors(changed));
    },
    remove: () => chart.remove(),
  };
}

/** An entry for every place up to the last, as the library leaves no room for a place without one. */
function fill<Item>(places: number[], item: (index: number) => Item): (Item & { time: Time })[] {
  const entries = Array.from({ length: (places.at(-1) ?? -1) + 1 }, (_, place) => ({ time: timeOf(place) }));
  for (const [index, place] of places.entries()) Object.assign(entries[place] ?? {}, item(index));
  return entries as (Item & { time: Time })[];
}

function selectionOf(point: LinePoint, { activeKey, isIndexInstrument }: LineDataMessage): Selection {
  const minute = minuteText(point.time);
  const fieldList = [
    { label: '时间', value: activeKey === 'time' ? minute.slice(-5) : minute },
    { label: '价格', value: point.value.toFixed(2), color: PRICE_COLOR },
  ];
  if (!isIndexInstrument) fieldList.push({ label: '均价', value: point.avgPrice.toFixed(2), color: AVERAGE_COLOR });
  return { chartType: 'line', fieldList, data: {} };
}

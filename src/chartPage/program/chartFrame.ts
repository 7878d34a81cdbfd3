import {
  type ChartOptions,
  CrosshairMode,
  createChart,
  type DeepPartial,
  type IPriceLine,
  type ISeriesApi,
  LineStyle,
  TrackingModeExitMode,
} from 'lightweight-charts';
import { CHART_HEIGHTS } from '@/config/charts';
import type { ChartColors } from '../messages';
import { post } from './app';

/** Options that all charts share. Also reports the plot's width, which the app needs for its own layout. */
export function createFrame(colors: ChartColors, options: DeepPartial<ChartOptions>) {
  const element = document.getElementById('chart') as HTMLElement;
  const chart = createChart(element, {
    autoSize: true,
    handleScroll: { vertTouchDrag: false }, // a vertical drag scrolls the app's page
    handleScale: { axisPressedMouseMove: false, axisDoubleClickReset: false },
    trackingMode: { exitMode: TrackingModeExitMode.OnTouchEnd },
    kineticScroll: { touch: true, mouse: false },
    crosshair: { mode: CrosshairMode.Normal },
    timeScale: {
      borderVisible: false,
      minimumHeight: CHART_HEIGHTS.timeAxis,
      tickMarkFormatter: () => '', // the library cuts off labels at the plot's edges, so each chart draws its own
    },
    rightPriceScale: { borderVisible: false, scaleMargins: { top: 0.06, bottom: 0.26 }, entireTextOnly: true },
  });
  chart.applyOptions(frameColors(colors));
  chart.applyOptions(options);

  chart.timeScale().subscribeSizeChange(reportWidth);
  return chart;
}

let reported = 0;

function reportWidth(width: number) {
  if (width === reported || width === 0) return;
  reported = width;
  post({ type: 'updateChartMainWidth', width });
}

export const frameColors = ({ background, textSecondary, textTertiary, border }: ChartColors) => ({
  layout: {
    background: { color: background },
    textColor: textSecondary,
    fontSize: 10,
    attributionLogo: false, // its link doesn't open inside the app; the about page names the library
  },
  grid: { vertLines: { visible: false }, horzLines: { color: border } },
  crosshair: {
    vertLine: { color: textTertiary, labelBackgroundColor: textSecondary },
    horzLine: { color: textTertiary, labelBackgroundColor: textSecondary },
  },
});

/**
 * The price scale extends below the volume bars and can get below zero there. Negative labels are hidden, unless there
 * are negative prices, which forward adjustment can produce.
 */
export const priceFormat = (decimals: number, hasNegative = () => false) =>
  ({
    type: 'custom',
    minMove: 10 ** -decimals,
    formatter: (price: number) => {
      const rounded = Number(price.toFixed(decimals)) || 0; // no "-0.00"
      return rounded < 0 && !hasNegative() ? '' : rounded.toFixed(decimals);
    },
  }) as const;

/** Volume bars at the bottom of the plot, with a scale of their own. */
export const VOLUME_SERIES = {
  priceScaleId: 'volume',
  priceFormat: { type: 'volume' },
  lastValueVisible: false,
  priceLineVisible: false,
} as const;
export const VOLUME_SCALE = { scaleMargins: { top: 0.8, bottom: 0 } };

/**
 * A line at the latest price, which is newer than the last bar. Until the first call the library marks the last close.
 */
export function latestPriceLine(series: ISeriesApi<'Area' | 'Candlestick'>, { primary }: ChartColors) {
  let line: IPriceLine | undefined;
  return (price: number) => {
    line ??= series.createPriceLine({ price, color: primary, lineWidth: 1, lineStyle: LineStyle.Dotted });
    line.applyOptions({ price });
    series.applyOptions({ lastValueVisible: false });
  };
}

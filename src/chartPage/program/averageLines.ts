import type {
  ISeriesApi,
  ISeriesPrimitive,
  ITimeScaleApi,
  Logical,
  SeriesAttachedParameter,
  Time,
} from 'lightweight-charts';
import { type ChartBar, MA_COLORS, MOVING_AVERAGES } from '@/config/charts';
import { movingAverage } from '@/utils/barValues';

interface DrawnLines {
  bars: ChartBar[];
  isVisible: boolean;
  series: ISeriesApi<'Candlestick'>;
  scale: ITimeScaleApi<Time>;
}

/**
 * Draws the moving averages and computes them only for the visible bars. As series of the library they would take four
 * times as long as the candles before the first drawing.
 */
export function drawAverages(lines: DrawnLines) {
  let redraw = () => {};
  const renderer: ReturnType<Views[number]['renderer']> = {
    draw: (target) =>
      target.useBitmapCoordinateSpace(({ context, horizontalPixelRatio, verticalPixelRatio }) => {
        context.lineJoin = 'round';
        context.lineWidth = verticalPixelRatio;
        for (const length of MOVING_AVERAGES) {
          context.strokeStyle = MA_COLORS[`MA${length}`];
          context.beginPath();
          for (const [x, y] of pointsOf(lines, length))
            context.lineTo(x * horizontalPixelRatio, y * verticalPixelRatio);
          context.stroke();
        }
      }),
  };
  const views: Views = [{ renderer: () => (lines.isVisible ? renderer : null) }];
  const primitive: ISeriesPrimitive<Time> = {
    attached({ requestUpdate }: SeriesAttachedParameter<Time>) {
      redraw = requestUpdate;
    },
    paneViews: () => views,
  };
  lines.series.attachPrimitive(primitive);
  return {
    show(isVisible: boolean) {
      lines.isVisible = isVisible;
      redraw();
    },
  };
}

type Views = ReturnType<NonNullable<ISeriesPrimitive<Time>['paneViews']>>;

/** One bar beyond each edge, so that the lines run to the edge of the plot. */
function pointsOf({ bars, series, scale }: DrawnLines, length: number) {
  const { from, to } = scale.getVisibleLogicalRange() ?? { from: 0, to: -1 };
  const points: [x: number, y: number][] = [];
  for (let index = Math.max(0, Math.floor(from) - 1); index <= Math.min(bars.length - 1, Math.ceil(to) + 1); index++) {
    const value = movingAverage(bars, { index, length });
    const x = scale.logicalToCoordinate(index as Logical);
    const y = value === undefined ? null : series.priceToCoordinate(value);
    if (x !== null && y !== null) points.push([x, y]);
  }
  return points;
}

/*
 * Puts the chart page in a frame and lays native parts around it: a legend above, time grids over
 * the plot and a cover on top. `useChartPage` connects the frame and reports what has been drawn,
 * the plot's width and the selected point; the rest comes from the chart store's item for the
 * active tab. The grids wait until the width is above 0.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { chartPage } from '@/chartPage';
import { CHART_HEIGHTS, isLineTab, isPeriodTab } from '@/config/charts';
import { HtmlFrame } from '@/platform/HtmlFrame';
import { useChartStore } from '@/stores/chart';
import { unitOf } from '@/stores/chart/liveBars';
import { ChartCover } from './ChartCover';
import { AdjustmentShow, CandleHeader, LineHeader } from './legends';
import { fiveDays, shownDecimals } from './pageFeed';
import { FiveDayGrid, TimeGrid } from './timeAxes';
import { useChartPage } from './useChartPage';

/** The chart with its legend and time labels, or a cover without data. */
export function ChartWebView({ style }: { style: ViewStyle }) {
  // A selection also makes the frame keep the touch, so that the gesture stays with the chart.
  const { frameProps, hasDrawn, plotWidth, selection } = useChartPage();
  const activeKey = useChartStore((state) => state.activeKey);
  // This `adjustment` belongs to the loaded bars; the one in `chartConfig` is the user's choice.
  // They can differ during a change.
  const { bars, adjustment } = useChartStore((state) => state.items[state.activeKey]);
  const instrument = useChartStore((state) => state.instrument);
  const decimals = useChartStore(shownDecimals);
  const dayLines = useChartStore((state) => state.dayLines);
  const showMa = useChartStore((state) => state.chartConfig.showMa);
  // Loading shows only while the bars still have another adjustment than the chosen one.
  const isAdjusting = useChartStore((state) => state.adjustmentLoading && adjustment !== state.chartConfig.adjustment);

  // Both headers take the same three values, so they are built once.
  const legend = { bars, selection, decimals };
  return (
    <View style={style}>
      <View style={styles.legend}>
        {isLineTab(activeKey) ? (
          <LineHeader {...legend} isIndex={instrument?.isIndex ?? false} />
        ) : (
          <CandleHeader {...legend} showMa={showMa} />
        )}
        {isPeriodTab(activeKey) && <AdjustmentShow adjustment={adjustment} loading={isAdjusting} />}
      </View>
      <View style={styles.page}>
        <HtmlFrame {...frameProps} title="走势图" html={chartPage} keepsTouch={selection !== undefined} />
        {instrument && activeKey === 'time' && plotWidth > 0 && (
          <TimeGrid width={plotWidth} unit={unitOf(instrument)} bars={bars} />
        )}
        {activeKey === 'fiveDay' && plotWidth > 0 && <FiveDayGrid width={plotWidth} days={fiveDays(dayLines)} />}
      </View>
      <ChartCover hasDrawn={hasDrawn} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  legend: {
    height: CHART_HEIGHTS.webviewHeader,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
});

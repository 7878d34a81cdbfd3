/*
 * Puts together the tabs, the chart and the settings sheet, and keeps only whether the sheet is
 * open. The tabs open the sheet through a callback.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CHART_HEIGHTS } from '@/config/charts';
import { useGlobalStore } from '@/stores/global';
import { ChartSettings } from './ChartSettings';
import { ChartWebView } from './ChartWebView';
import { TabBar } from './TabBar';

/** The chart of the instrument in the chart store, with tabs for the period. Fills its parent in full screen. */
export function StockChart({ inFullScreen = false }: { inFullScreen?: boolean }) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  const [isSettingOpen, setSettingOpen] = useState(false);
  // Built once and placed in one of two positions: above the chart on the stock page, below it in
  // full screen.
  const tabs = <TabBar onOpenSettings={() => setSettingOpen(true)} />;
  return (
    <View style={[styles.block, { backgroundColor }, inFullScreen && styles.fill]}>
      {!inFullScreen && tabs}
      <ChartWebView style={inFullScreen ? styles.fill : styles.chart} />
      {inFullScreen && tabs}
      <ChartSettings visible={isSettingOpen} onClose={() => setSettingOpen(false)} />
    </View>
  );
}

/**
 * `fill` follows `block` in the style array, so its bottom margin of 0 replaces the 10.
 */
const styles = StyleSheet.create({
  block: { borderRadius: 6, paddingHorizontal: 16, marginBottom: 10 },
  fill: { flex: 1, marginBottom: 0 },
  chart: { height: CHART_HEIGHTS.webviewHeader + CHART_HEIGHTS.webviewBody },
});

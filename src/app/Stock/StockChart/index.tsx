import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { CHART_HEIGHTS } from '@/config/charts';
import { useGlobalStore } from '@/stores/global';
import { ChartSettings } from './ChartSettings';
import { ChartWebView } from './ChartWebView';
import { TabBar } from './TabBar';

/** The chart of the instrument that the chart store has open, with the choice of its periods. */
export function StockChart({ inFullScreen = false }: { inFullScreen?: boolean }) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  const [isSettingOpen, setSettingOpen] = useState(false);
  const height = useChartHeight(inFullScreen);
  const tabs = <TabBar onOpenSettings={() => setSettingOpen(true)} />;
  return (
    <View style={[styles.block, { backgroundColor }]}>
      {!inFullScreen && tabs}
      <ChartWebView height={height} />
      {inFullScreen && tabs}
      <ChartSettings visible={isSettingOpen} onClose={() => setSettingOpen(false)} />
    </View>
  );
}

/** In full screen, what header, legend and tabs leave; the phone may report its sides before it has turned. */
function useChartHeight(inFullScreen: boolean) {
  const { width, height } = useWindowDimensions();
  if (!inFullScreen) return CHART_HEIGHTS.webviewBody;
  const { tabHeader, tabMb, webviewHeader, extra, fullscreenBaseInfo } = CHART_HEIGHTS;
  return Math.min(width, height) - tabHeader - tabMb - webviewHeader - extra - fullscreenBaseInfo - 10;
}

const styles = StyleSheet.create({ block: { borderRadius: 6, paddingHorizontal: 16 } });

/*
 * Decides from the active tab's bars and status whether the chart is visible, and otherwise lies
 * over it with a spinner, an empty note or a retry button.
 */
import { StyleSheet, View } from 'react-native';
import { Empty } from '@/components/Empty';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';
import { isTimeLineHidden, useChartStore } from '@/stores/chart';
import { useGlobalStore } from '@/stores/global';

/** Covers an empty chart with a spinner or the reason. */
export function ChartCover({ hasDrawn }: { hasDrawn: boolean }) {
  const colors = useGlobalStore((state) => state.colors);
  const activeKey = useChartStore((state) => state.activeKey);
  const { bars, status } = useChartStore((state) => state.items[state.activeKey]);
  const reload = useChartStore((state) => state.reload);
  // The clock is read inside the selector, so the answer is renewed on a store change or a render,
  // not by a timer.
  const isHidden = useChartStore((state) => state.activeKey === 'time' && isTimeLineHidden(state, Date.now()));
  if (bars.length > 0 && hasDrawn && !isHidden) return null;

  // Bars that are loaded but not yet drawn are not empty: they get the spinner.
  const isEmpty = isHidden || (bars.length === 0 && status === 'loaded');
  return (
    <View style={[StyleSheet.absoluteFill, styles.cover, { backgroundColor: colors.background }]}>
      {isEmpty ? (
        <Empty description="暂无数据" size={0} />
      ) : status === 'failed' ? (
        <LoadFailed size={0} onRetry={() => reload(activeKey)} />
      ) : (
        <Loading />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ cover: { alignItems: 'center', justifyContent: 'center' } });

/*
 * Shows a sheet with two settings that apply to candles: a switch for the moving averages and a
 * control for the price adjustment. Both values live in the chart store, so the sheet keeps no
 * copy and shows what the store holds. The switch passes its value straight to the store, while a
 * change of adjustment is awaited and can be refused.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { ScrollSheet } from '@/components/ScrollSheet';
import { SegmentedControl } from '@/components/SegmentedControl';
import { Switch } from '@/components/Switch';
import { Toast } from '@/components/Toast';
import { ADJUSTMENT_OPTIONS, isMinuteTab } from '@/config/charts';
import { useChartStore } from '@/stores/chart';
import { useGlobalStore } from '@/stores/global';

interface ChartSettingsProps {
  visible: boolean;
  onClose: () => void;
}

/** Settings for candles: moving averages and price adjustment. */
export function ChartSettings({ visible, onClose }: ChartSettingsProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { showMa, adjustment } = useChartStore((state) => state.chartConfig);
  const setShowMa = useChartStore((state) => state.setShowMa);
  const setAdjustment = useChartStore((state) => state.setAdjustment);
  // On a minute tab the adjustment control is disabled and a tip says why. It still shows the
  // stored adjustment, which is kept for the other periods.
  const isUnadjusted = useChartStore((state) => isMinuteTab(state.activeKey));

  return (
    <ScrollSheet title="K线设置" visible={visible} onClose={onClose} modalStyles={{ bodyStyles: styles.sheet }}>
      <Row title="K线均线">
        <Switch accessibilityLabel="K线均线" value={showMa} onChange={setShowMa} />
      </Row>
      <View style={[styles.line, { backgroundColor: colors.border }]} />
      <Row title="除复权" tips={isUnadjusted ? '分钟K线不支持除复权切换' : undefined}>
        <SegmentedControl
          options={ADJUSTMENT_OPTIONS}
          value={adjustment}
          itemWidth={72}
          disabled={isUnadjusted}
          onChange={async (chosen) => {
            // Only a busy or failed change gets a toast; any other outcome passes silently. The
            // control takes its value from the store, so nothing has to be reset here after a
            // failure.
            const outcome = await setAdjustment(chosen);
            if (outcome === 'busy') Toast.info('除复权正在切换中，请稍后...');
            if (outcome === 'failed') Toast.info('除复权切换失败，请重试');
          }}
        />
      </Row>
    </ScrollSheet>
  );
}

/**
 * Title on the left, control on the right, with the optional tip below the control.
 */
function Row({ title, tips, children }: { title: string; tips?: string; children: ReactNode }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.row}>
      <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
      <View style={styles.content}>
        {children}
        {tips && <Text style={[styles.tips, { color: colors.textTertiary }]}>{tips}</Text>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { minHeight: 0, paddingBottom: 24 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingVertical: 8 },
  title: { fontSize: 14, lineHeight: 20 },
  content: { minHeight: 40, alignItems: 'flex-end', justifyContent: 'center', gap: 4 },
  tips: { fontSize: 12, lineHeight: 16 },
  line: { height: 1 },
});

/*
 * Shows one instrument's chart over the whole screen. The route's record feeds the header
 * directly, while the chart gets no instrument as a prop and depends on `useShownChart` for it.
 * The live quotes are requested for the same id.
 */
import { StyleSheet, View } from 'react-native';
import { useFullScreen } from '@/components/hooks/useFullScreen';
import { InstrumentType } from '@/config/instrumentTypes';
import { useRoute } from '@/navigation/useRoute';
import { useInsets } from '@/platform/useInsets';
import { useGlobalStore } from '@/stores/global';
import { useLiveQuotes } from '@/stores/market/useQuotes';
import { StockChart } from '../StockChart';
import { useShownChart } from '../useChartVisit';
import { BaseInfo } from './BaseInfo';

/** The full-screen chart. It opens above the stock page and shows the same chart. */
export function ChartFullScreen() {
  const { record } = useRoute<'StockFullScreen'>().params;
  const { instrumentId, securityExchange = '', instrumentType } = record;
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  // Only the sides are padded here, which keeps header and chart clear of a notch in landscape.
  const insets = useInsets();
  useFullScreen(true);
  useLiveQuotes([instrumentId]);
  // Must name the same instrument as the header, or quote and chart would differ.
  useShownChart({ instrumentId, securityExchange, isIndex: instrumentType === InstrumentType.INDEX });
  return (
    <View style={[styles.page, { backgroundColor, paddingLeft: insets.left, paddingRight: insets.right }]}>
      <BaseInfo instrument={record} />
      <StockChart inFullScreen />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });

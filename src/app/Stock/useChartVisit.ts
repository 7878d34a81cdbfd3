import { useFocusEffect, useNavigation } from '@react-navigation/native';
import { useCallback } from 'react';
import { getMarketOpenTime } from '@/config/markets';
import { onAppStateChange } from '@/platform/appState';
import { useChartStore } from '@/stores/chart';
import { usePoll } from '@/stores/realtime/usePoll';
import { chinaNow, fromChinaTime } from '@/utils/chinaTime';

const REFRESH_MS = 9000;
/** By this time the first minute bar of the day is available. */
const AFTER_OPENING_MS = 5000;

interface Entered {
  instrumentId: string | undefined;
  securityExchange: string;
  isIndex: boolean;
}

/** The stock page's chart. Leaving for another tab closes it; an order page or the full-screen chart only covers it. */
export function useChartVisit(entered: Entered): void {
  const navigation = useNavigation();
  useShownChart(entered);

  useFocusEffect(
    useCallback(
      () => () => {
        const tabs = navigation.getState();
        const isCovered = tabs?.routes[tabs.index ?? 0]?.name === 'StockScreen';
        if (!isCovered) useChartStore.getState().close();
      },
      [navigation],
    ),
  );
}

/**
 * Opens the instrument's chart, and refreshes it while the page is focused. Returning to the same instrument keeps the
 * chart.
 */
export function useShownChart({ instrumentId, securityExchange, isIndex }: Entered): void {
  useFocusEffect(
    useCallback(() => {
      if (!instrumentId) return undefined;
      const { instrument, open, refresh } = useChartStore.getState();
      const isSame =
        instrument?.instrumentId === instrumentId &&
        instrument.securityExchange === securityExchange &&
        instrument.isIndex === isIndex;
      if (isSame) refresh();
      else open({ instrumentId, securityExchange, isIndex });

      const opening = fromChinaTime({ date: chinaNow().date, time: getMarketOpenTime(securityExchange) });
      const timeToOpening = opening + AFTER_OPENING_MS - Date.now();
      const timer = timeToOpening > 0 ? setTimeout(refresh, timeToOpening) : undefined;
      const stopWatchingApp = onAppStateChange((next) => {
        if (next === 'active') refresh();
      });
      return () => {
        clearTimeout(timer);
        stopWatchingApp();
      };
    }, [instrumentId, securityExchange, isIndex]),
  );

  usePoll({
    id: 'app-stock-interval',
    intervalMs: REFRESH_MS,
    run: () => useChartStore.getState().refresh(),
  });
}

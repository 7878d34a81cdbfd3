/*
 * Carries messages both ways between the chart page and the chart store. Store changes go out
 * through `PageFeed`, colours and the visibility of the averages through effects of their own, and
 * all of them wait until the page has reported `domReady`. Messages from the page arrive in
 * `receive`, which updates local state, asks the store for older bars or tells `useRevival` that
 * the page is alive. A reload sets the phase back to loading, and the next `domReady` starts the
 * feed afresh.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ChartColors, MessageFromPage, MessageToPage, Selection } from '@/chartPage/messages';
import { isLineTab } from '@/config/charts';
import type { HtmlFrameHandle } from '@/platform/HtmlFrame';
import { useChartStore } from '@/stores/chart';
import { useGlobalStore } from '@/stores/global';
import type { ThemePalette } from '@/stores/theme';
import { PageFeed } from './pageFeed';
import { useRevival } from './useRevival';

/**
 * Connects the chart page (a web view) with the chart store: sends data and settings, and receives the user's actions.
 */
export function useChartPage() {
  const frame = useRef<HtmlFrameHandle>(null);
  // `useState` keeps one function for the life of the component, so the feed and the effects can
  // hold on to it. The frame is looked up at the time of the call, and a message is dropped while
  // there is none.
  const [post] = useState(() => (message: MessageToPage) => frame.current?.postMessage(JSON.stringify(message)));
  const [feed] = useState(() => new PageFeed(post));
  const [phase, setPhase] = useState<'loading' | 'ready' | 'drawn'>('loading');
  const [plotWidth, setPlotWidth] = useState(0);
  const [selection, setSelection] = useState<Selection>();
  // The store gets the crosshair's fields for candles only; on a line tab, or without a selection,
  // its list is emptied.
  const [select] = useState(() => (selected?: Selection) => {
    const { activeKey, setSelectCandleFieldList } = useChartStore.getState();
    setSelection(selected);
    setSelectCandleFieldList(selected && !isLineTab(activeKey) ? selected.fieldList : []);
  });
  const palette = useGlobalStore((state) => state.colors);
  const maVisible = useChartStore((state) => state.chartConfig.showMa);
  const isFocused = useIsFocused();
  const isReady = phase !== 'loading';

  const revival = useRevival({
    isReady,
    ping: () => post({ type: 'ping' }),
    reload: () => {
      setPhase('loading');
      frame.current?.reload();
    },
  });

  /** Updates a covered chart only when the store is closed, so that its old content disappears. */
  const update = useEffectEvent(() => {
    const state = useChartStore.getState();
    if (isReady && (isFocused || !state.instrument)) feed.update(state);
  });
  useEffect(() => useChartStore.subscribe(() => update()), []);
  // On return to the page, `update` sends what has changed while the chart was covered.
  useEffect(() => {
    if (!isFocused) return undefined;
    update();
    return () => select(); // the page can't report the end of a touch when it is covered or removed
  }, [isFocused, select]);

  // With `isReady` as a dependency, the colours are sent again after a reload, not only when the
  // palette changes.
  useEffect(() => {
    if (isReady) post({ type: 'changeColors', colors: chartColors(palette) });
  }, [isReady, palette, post]);
  useEffect(() => {
    if (isReady) post({ type: 'changeMaVisible', maVisible });
  }, [isReady, maVisible, post]);

  function receive(message: MessageFromPage) {
    switch (message.type) {
      case 'domReady':
        // The feed is restarted directly, because `update` would still see the phase of the last
        // render. The selection is dropped, as a newly loaded page has no crosshair.
        setPhase('ready');
        select();
        return feed.restart(useChartStore.getState());
      case 'requestData':
        return feed.restart(useChartStore.getState());
      case 'renderComplete':
        return setPhase('drawn');
      case 'getPreChartData':
        if (message.activeKey === 'day' || message.activeKey === 'week')
          useChartStore.getState().loadOlder(message.activeKey);
        return;
      case 'selectData':
        return select(message.payload);
      case 'removeSelectData':
        return select();
      case 'updateChartMainWidth':
        return setPlotWidth(message.width);
      case 'pong':
        return revival.answered();
      case 'error':
        return console.error('[chart page]', message.message);
    }
  }

  return {
    frameProps: {
      ref: frame,
      startScript: `window.chartSettings = ${JSON.stringify({ colors: chartColors(palette), maVisible })};`,
      onMessage: (text: string) => receive(JSON.parse(text)),
      onError: revival.failed,
    },
    hasDrawn: phase === 'drawn',
    plotWidth,
    selection,
  };
}

const chartColors = (palette: ThemePalette): ChartColors => {
  const { background, textSecondary, textTertiary, border, primary, stockRed, stockGreen } = palette;
  return { background, textSecondary, textTertiary, border, primary, stockRed, stockGreen };
};

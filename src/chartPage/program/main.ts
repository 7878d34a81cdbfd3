/** The chart page: it draws what the app sends, and tells the app what the user does with it. */
import { isLineTab } from '@/config/charts';
import type { ChartColors, ChartDataMessage, ChartSettings, MessageToPage } from '../messages';
import { post, select } from './app';
import { createCandleChart } from './candleChart';
import { createLineChart } from './lineChart';
import type { TabChart } from './tabChart';

/**
 * The fields beside the chart identify the data it holds; `draw` compares them with the next
 * message.
 */
interface Shown extends Pick<ChartDataMessage, 'activeKey' | 'instrumentId' | 'priceDecimals' | 'version'> {
  chart: TabChart;
}

/**
 * Replaced at each change of colours or averages, so a chart created later starts with the current
 * ones.
 */
let settings: ChartSettings = window.chartSettings;
let shown: Shown | undefined;
/**
 * Kept outside the chart, because a price can arrive before there is one to show it.
 */
let latestPrice: number | undefined;

function draw(data: ChartDataMessage) {
  const { activeKey, instrumentId, priceDecimals, version } = data;
  const isSameChart = (['activeKey', 'instrumentId', 'priceDecimals'] as const).every(
    (field) => shown?.[field] === data[field],
  );
  // Data with `from` above 0 continues bars that the chart must already hold. If the chart or the
  // version differs, for example version 4 from bar 200 while version 3 is shown, the whole data
  // is requested and the current chart stays untouched.
  if (data.from > 0 && !(isSameChart && shown?.version === version)) return post({ type: 'requestData' });
  if (!isSameChart) clear();
  const create = isLineTab(activeKey) ? createLineChart : createCandleChart;
  // After `clear` there is no chart to reuse, so a new one is created for the new key.
  const chart = shown?.chart ?? create(settings, data);
  shown = { activeKey, instrumentId, priceDecimals, version, chart };
  chart.draw(data);
  if (latestPrice) chart.showLatestPrice(latestPrice);
  post({ type: 'renderComplete', instrumentId, activeKey });
}

function clear() {
  shown?.chart.remove();
  shown = undefined;
  select();
}

function applyColors(colors: ChartColors) {
  settings = { ...settings, colors };
  document.body.style.background = colors.background;
  shown?.chart.changeColors(colors);
}

function receive(message: MessageToPage) {
  switch (message.type) {
    case 'chartData':
      return draw(message);
    case 'updateQuoteLatestPrice':
      latestPrice = message.latestPrice;
      return shown?.chart.showLatestPrice(latestPrice);
    case 'changeMaVisible':
      settings = { ...settings, maVisible: message.maVisible };
      // The call is optional because the line chart has no such method.
      return shown?.chart.showAverages?.(message.maVisible);
    case 'changeColors':
      return applyColors(message.colors);
    case 'resetChart':
      latestPrice = undefined;
      return clear();
    case 'ping':
      return post({ type: 'pong' });
  }
}

/**
 * Sent as "touchend", since the library ignores "touchcancel" and would keep the crosshair: the phone cancels a touch
 * when the app begins to scroll.
 */
function endTouch({ changedTouches }: TouchEvent) {
  // `touches` is left out and is therefore empty, which tells the library that no finger remains.
  const end = new TouchEvent('touchend', { changedTouches: [...changedTouches], cancelable: true });
  document.documentElement.dispatchEvent(end);
}

window.addEventListener('touchcancel', endTouch);
window.addEventListener('message', ({ data }) => receive(JSON.parse(data)));
window.addEventListener('error', ({ message }) => post({ type: 'error', message }));
applyColors(settings.colors);
// Comes last, so that the listeners are in place before the app learns that it can send messages.
post({ type: 'domReady' });

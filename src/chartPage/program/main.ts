/** The chart page: it draws what the app sends, and tells the app what the user does with it. */
import type { CandleDataMessage, ChartSettings, LineDataMessage, MessageToPage } from '../messages';
import { post, select } from './app';
import { createCandleChart } from './candleChart';
import { createLineChart } from './lineChart';
import type { TabChart } from './tabChart';

type DataMessage = LineDataMessage | CandleDataMessage;

interface Shown {
  activeKey: string;
  instrumentId: string;
  lastUpdated: number;
  chart: TabChart<DataMessage>;
}

let settings: ChartSettings = window.chartSettings;
let shown: Shown | undefined;
let latestPrice: number | undefined;

function draw(message: DataMessage) {
  const { activeKey, instrumentId, lastUpdated, continues } = message;
  const isSameTab = shown?.activeKey === activeKey && shown.instrumentId === instrumentId;
  if (continues !== undefined && !(isSameTab && shown?.lastUpdated === continues)) {
    post({ type: 'requestData', activeKey });
    return;
  }
  if (shown && shown.instrumentId !== instrumentId) latestPrice = undefined;
  if (!isSameTab) clear();
  const chart = shown?.chart ?? createChart(message);
  const hasSetDataCount = chart.draw(message);
  if (latestPrice) chart.showLatestPrice(latestPrice);
  shown = { activeKey, instrumentId, lastUpdated, chart };
  post({ type: 'renderComplete', activeKey, lastUpdated, hasSetDataCount });
}

/** A chart only ever gets messages of the kind that it was made for: the tab decides on both. */
const createChart = (message: DataMessage) =>
  (message.type === 'lineData'
    ? createLineChart(settings, message)
    : createCandleChart(settings, message)) as TabChart<DataMessage>;

function clear() {
  shown?.chart.remove();
  shown = undefined;
  select();
}

function receive(message: MessageToPage) {
  switch (message.type) {
    case 'lineData':
    case 'candleData':
      return draw(message);
    case 'updateQuoteLatestPrice':
      latestPrice = message.latestPrice;
      return shown?.chart.showLatestPrice(latestPrice);
    case 'changeMaVisible':
      settings = { ...settings, maVisible: message.maVisible };
      return shown?.chart.showAverages?.(message.maVisible);
    case 'changeColors':
      settings = { ...settings, colors: message.colors };
      return shown?.chart.changeColors(message.colors);
    case 'resetChart':
      latestPrice = undefined;
      return clear();
    case 'ping':
      return post({ type: 'pong' });
  }
}

window.addEventListener('message', ({ data }) => receive(JSON.parse(data)));
window.addEventListener('error', ({ message }) => post({ type: 'error', message }));
post({ type: 'domReady' });

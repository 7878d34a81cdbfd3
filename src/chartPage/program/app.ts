import type { ChartSettings, MessageFromPage, Selection } from '../messages';

declare global {
  interface Window {
    /** Both come from the app, before this program starts. */
    chartSettings: ChartSettings;
    postToApp: (text: string) => void;
  }
}

export const post = (message: MessageFromPage) => window.postToApp(JSON.stringify(message));

let told = '';

/** Tells the app which bar is under the crosshair, once for each change. */
export function select(payload?: Selection) {
  const text = payload ? JSON.stringify(payload) : '';
  if (text === told) return;
  told = text;
  post(payload ? { type: 'selectData', payload } : { type: 'removeSelectData' });
}

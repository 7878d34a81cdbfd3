import { onAppStateChange } from '@/platform/appState';
import { changes } from '@/services/http/changes';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { news } from './news';

/** The server may need a moment for a change, and the push about it may get lost. */
const AFTER_CHANGE_MS = [3000, 10_000];

/** Makes every page load again after the return to the app, and after each request that has changed something. */
export function announceChanges(): Remover {
  return removerOf([
    onAppStateChange((next) => next === 'active' && news.emit({ topic: 'NOW' })),
    changes.on(() => {
      news.emit({ topic: 'NOW' });
      for (const pause of AFTER_CHANGE_MS) setTimeout(() => news.emit({ topic: 'LATER' }), pause);
    }),
  ]);
}

import { useIsFocused } from '@react-navigation/native';
import type { UpToDate } from '@/stores/realtime/useReloads';
import { useLatest } from '@/utils/useLatest';
import { useEndOf } from './useEndOf';

/** Something that a request depends on besides what the customer has entered, such as a balance, a rate or a quote. */
export type Figure = Pick<UpToDate, 'freshness' | 'reload'>;

/**
 * For the press of a button that sends: loads failed figures again, and waits for those that are loading. Resolves to
 * whether all are up to date; otherwise nothing may be sent. The button itself stays enabled meanwhile, since the customer
 * can't change a load that has failed in the background.
 */
export function useFigures(figures: readonly Figure[]): () => Promise<boolean> {
  const latest = useLatest(figures);
  const whenLoaded = useEndOf(figures.some(({ freshness }) => freshness === 'loading'));
  const whenCovered = useEndOf(useIsFocused());
  return async () => {
    const reloads = Promise.all(latest().map(({ freshness, reload }) => freshness === 'failed' && reload()));
    // a covered page may load nothing more, and its press must not go on at the return
    await Promise.race([reloads.then(whenLoaded), whenCovered()]);
    return latest().every(({ freshness }) => freshness === 'loaded');
  };
}

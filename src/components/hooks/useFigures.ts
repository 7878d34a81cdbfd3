import { useIsFocused } from '@react-navigation/native';
import type { UpToDate } from '@/stores/realtime/useReloads';
import { useLatest } from '@/utils/useLatest';
import { useEndOf } from './useEndOf';

/** Something that a request depends on besides what the customer has entered, such as a balance, a rate or a quote. */
export interface Figure extends Pick<UpToDate, 'freshness' | 'reload'> {
  /** For messages. */
  name?: string;
  /** What the customer accepts with the request, such as a price: once it has changed, the request needs another press. */
  accepted?: string | number;
  /** See `useIsRead`. A limit has none: it counts as it was at the press. */
  isRead?: () => boolean;
}

/**
 * For the press of a button that sends. The button itself stays enabled while figures load or have failed, since the
 * customer can't change that.
 */
export function useFigures<Own extends Figure>(figures: readonly Own[]) {
  const latest = useLatest(figures);
  const whenLoaded = useEndOf(figures.some(({ freshness }) => freshness === 'loading'));
  const whenCovered = useEndOf(useIsFocused());
  return {
    /**
     * Loads failed figures again, and waits for those that are loading. Resolves to whether all are up to date; otherwise
     * nothing may be sent.
     */
    whenUpToDate: async (): Promise<boolean> => {
      const reloads = Promise.all(latest().map(({ freshness, reload }) => freshness === 'failed' && reload()));
      // a covered page may load nothing more, and its press must not go on at the return
      await Promise.race([reloads.then(whenLoaded), whenCovered()]);
      return latest().every(({ freshness }) => freshness === 'loaded');
    },
    /**
     * The first figure that the press doesn't confirm: the customer has not had time to read it, or it has changed since.
     * Ask at the press and before the request. `figures` are still those of the render at the press. They are compared by
     * position, so a form must always pass the same figures in the same order.
     */
    findChanged: (): Own | undefined =>
      latest().find(({ accepted, isRead }, index) => accepted !== figures[index]?.accepted || isRead?.() === false),
  };
}

/*
 * Offers the structures cached in the global store at once and replaces them, filtered and sorted,
 * when the server answers. `state` describes the load, not whether `options` has entries.
 */
import { useEffect, useState } from 'react';
import { getOptionStrategyListApi } from '@/services/http/api/options';
import { latestOnly } from '@/services/http/latestOnly';
import { useGlobalStore } from '@/stores/global';
import type { LoadState } from '@/stores/realtime/reloads';
import { sortStrategies } from './enquiry';

/** The structures for an enquiry: cached ones until the server has responded. */
export function useStrategies() {
  const options = useGlobalStore((state) => state.optionStrategyList);
  // Kept in state, so that each render and the cleanup use the same wrapper; a new one wouldn't
  // know the request to abort.
  const [ask] = useState(() => latestOnly(getOptionStrategyListApi));
  const [state, setState] = useState<LoadState>('loading');
  const load = async () => {
    setState('loading');
    const result = await ask({ productType: 'VANILLA' });
    if (!result) return;
    const strategies = result.data?.payLoad;
    setState(Array.isArray(strategies) ? 'loaded' : 'failed');
    // An empty answer counts as loaded, but like a failed one it leaves the cached list in place.
    if (!Array.isArray(strategies) || strategies.length === 0) return;
    const named = strategies.filter(({ strategyName }) => strategyName); // can't be chosen without a name
    const loaded = named.map(({ id, strategyName }) => ({ value: id, label: strategyName }));
    useGlobalStore.getState().setOptionStrategyList(sortStrategies(loaded));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the form opens
  useEffect(() => {
    void load();
    return ask.abort;
  }, []);
  return { options, state, reload: load };
}

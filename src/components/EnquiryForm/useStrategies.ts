/*
 * Loads the option strategies once per mount, converts them to value and label pairs and stores
 * them sorted in the global store. The hook returns the store's list, so other users of the store
 * see the same update.
 */
import { useEffect } from 'react';
import { getOptionStrategyListApi } from '@/services/http/api/options';
import { type OptionStrategy, useGlobalStore } from '@/stores/global';
import { sortStrategies } from './enquiry';

/** The structures that an enquiry can ask for; those of the last time until the server has answered. */
export function useStrategies(): OptionStrategy[] {
  useEffect(() => {
    const controller = new AbortController();
    void getOptionStrategyListApi({ productType: 'VANILLA' }, { signal: controller.signal }).then(({ data }) => {
      const strategies = data?.payLoad;
      // After an unmount, or without a usable list, the stored strategies stay as they are.
      if (controller.signal.aborted || !Array.isArray(strategies) || strategies.length === 0) return;
      const options = strategies.map(({ id, strategyName }) => ({ value: id, label: strategyName }));
      useGlobalStore.getState().setOptionStrategyList(sortStrategies(options));
    });
    return () => controller.abort();
  }, []);
  return useGlobalStore((state) => state.optionStrategyList);
}

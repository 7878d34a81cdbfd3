import { useEffect, useRef, useState } from 'react';
import { useAppStore } from '@/stores/app';
import type { SearchFilterItem, SearchFilterValues, TimeAndStatusSearchContentProps } from './types';

export type FilterValue = SearchFilterValues[string];

interface BarState {
  values: SearchFilterValues;
  /** The name of the filter with the open panel. */
  openPanel: string | null;
  popupOpen: boolean;
}

/** Distinguishes an empty text from null. */
export const isSameFilter = (one: FilterValue | undefined, other: FilterValue | undefined) =>
  JSON.stringify(one) === JSON.stringify(other);

interface FilterBarOptions<Item extends SearchFilterItem>
  extends Pick<TimeAndStatusSearchContentProps<Item>, 'handleOrderList'> {
  items: readonly Item[];
  /** Whether a changed value also closes the panel. */
  closesOnPick: boolean;
}

/**
 * The state of a filter bar. Reports the values once all panels are closed, if they have changed since the last report.
 */
export function useFilterBar<Item extends SearchFilterItem>({
  items,
  handleOrderList,
  closesOnPick,
}: FilterBarOptions<Item>) {
  const [bar, setBar] = useState<BarState>(() => ({
    values: Object.fromEntries(items.map((item) => [item.name, item.initialValue])),
    openPanel: null,
    popupOpen: false,
  }));
  const { values, openPanel, popupOpen } = bar;

  const reported = useRef(JSON.stringify(values));
  const allClosed = openPanel === null && !popupOpen;
  useEffect(() => {
    const current = JSON.stringify(values);
    if (!allClosed || current === reported.current) return;
    reported.current = current;
    handleOrderList({ ...values } as SearchFilterValues<Item>);
  }, [allClosed, values, handleOrderList]);

  const showsInstruments = items.some((item) => item.type === 'instrument-filter');
  const loadInstrumentNames = useAppStore((state) => state.getInstrumentMapHandle);
  useEffect(() => {
    if (showsInstruments) void loadInstrumentNames();
  }, [showsInstruments, loadInstrumentNames]);

  return {
    values,
    openPanel,
    popupOpen,
    setOpenPanel: (name: string | null) => setBar((current) => ({ ...current, openPanel: name })),
    setPopupOpen: (open: boolean) => setBar((current) => ({ ...current, popupOpen: open })),
    // A functional update, because the search screen calls it long after the bar's last render.
    pick: (name: string, value: FilterValue) =>
      setBar((current) => {
        if (isSameFilter(current.values[name], value)) return current;
        return {
          ...current,
          values: { ...current.values, [name]: value },
          openPanel: closesOnPick ? null : current.openPanel,
        };
      }),
  };
}

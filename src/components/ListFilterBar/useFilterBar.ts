import { useEffect, useRef, useState } from 'react';
import { useAppStore } from '@/stores/app';
import type { SearchFilterItem, SearchFilterValues, TimeAndStatusSearchContentProps } from './types';

export type FilterValue = SearchFilterValues[string];

interface BarState {
  values: SearchFilterValues;
  /** The name of the filter whose panel is down. */
  openPanel: string | null;
  popupOpen: boolean;
}

/** An empty text and null are different values. */
export const isSameFilter = (one: FilterValue | undefined, other: FilterValue | undefined) =>
  JSON.stringify(one) === JSON.stringify(other);

interface FilterBarOptions<Item extends SearchFilterItem>
  extends Pick<TimeAndStatusSearchContentProps<Item>, 'handleOrderList'> {
  items: readonly Item[];
  /** A pick that changes a value also closes the panel. */
  closesOnPick: boolean;
}

/** Holds a filter bar's values and reports them once, when everything is closed and they differ from the last report. */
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
    // Works on the state of that moment: the search screen calls it long after the bar's last render.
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

import type { DateRange, QuickRange } from '@/components/AnimatedCalendar';
import type { Navigation } from '@/navigation/openPage';

interface CommonItem {
  /** The filter's key in the reported values. */
  name: string;
  label: string;
  /** The filter's share of the row, for the bar with all filters in one row. */
  width?: `${number}%`;
}

export interface DateRangeItem extends CommonItem {
  type: 'date-range';
  initialValue: DateRange;
  isClearShow?: boolean;
  quickSelectors?: readonly QuickRange[];
  isLocalDateTime?: boolean;
  fontSize?: number;
}

export interface StatusItem extends CommonItem {
  type: 'status-filter';
  initialValue: string;
  /** From the value to its text, in the order shown. */
  options: Readonly<Record<string, string>>;
}

export interface InstrumentItem extends CommonItem {
  type: 'instrument-filter';
  /** An instrument id; empty for all instruments. */
  initialValue: string | null;
}

export type SearchFilterItem = DateRangeItem | StatusItem | InstrumentItem;

/** The value of each filter, by its name. */
export type SearchFilterValues<Item extends SearchFilterItem = SearchFilterItem> = {
  [One in Item as One['name']]: One['initialValue'] extends DateRange
    ? DateRange
    : One extends { type: 'status-filter' }
      ? string
      : string | null;
};

export interface TimeAndStatusSearchContentProps<Item extends SearchFilterItem> {
  items?: readonly Item[];
  /** Called with all values after a change, once all panels are closed. */
  handleOrderList: (values: SearchFilterValues<Item>) => void;
  /** Required for instrument filters, which open the search screen. */
  navigation?: Navigation;
}

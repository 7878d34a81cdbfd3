/*
 * Renders the inside of filter panels: a calendar for dates, an option grid for statuses and
 * instruments, and the text and header that show the current choice. The filters keep no state of
 * their own. They get the current value and hand a new one to pick under the item's name; for an
 * instrument that happens after a detour through the search screen.
 */
import { StyleSheet, View } from 'react-native';
import { AnimatedCalendar, type DateRange } from '@/components/AnimatedCalendar';
import { FittedText } from '@/components/FittedText';
import { Icon } from '@/components/Icon';
import { OptionGrid, type OptionGridProps } from '@/components/OptionGrid';
import { goToStockSearchScreen } from '@/navigation/goTo';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type {
  DateRangeItem,
  InstrumentItem,
  SearchFilterItem,
  StatusItem,
  TimeAndStatusSearchContentProps,
} from './types';
import type { FilterValue } from './useFilterBar';

interface FilterProps<Item> {
  item: Item;
  value: FilterValue | undefined;
  pick: (name: string, value: FilterValue) => void;
}

/**
 * Two dates or none pass the check, so an emptied range is reported too, while a start without an
 * end is held back.
 */
export function DateFilter({ item, value, pick }: FilterProps<DateRangeItem>) {
  return (
    <AnimatedCalendar
      dateRange={value as DateRange}
      isClearShow={item.isClearShow}
      quickSelectors={item.quickSelectors}
      isLocalDateTime={item.isLocalDateTime}
      handleDate={(range) => {
        // Ignores a range while its end is missing.
        if (Boolean(range.startDate) === Boolean(range.endDate)) pick(item.name, range);
      }}
    />
  );
}

interface ChoiceFilterProps<Item> extends FilterProps<Item> {
  look: OptionGridProps<unknown>['look'];
  navigation: TimeAndStatusSearchContentProps<SearchFilterItem>['navigation'];
  /** Runs before the search screen opens. */
  onSearch?: () => void;
}

/** The options of a filter that isn't a date. */
export function ChoiceFilter({ item, ...rest }: ChoiceFilterProps<StatusItem | InstrumentItem>) {
  return item.type === 'status-filter' ? (
    <StatusFilter item={item} {...rest} />
  ) : (
    <InstrumentFilter item={item} {...rest} />
  );
}

function StatusFilter({ item, value, pick, look }: ChoiceFilterProps<StatusItem>) {
  // Object.entries keeps the written order for keys such as 'all' or 'New', but puts integer-like
  // keys first in ascending order: '10' and '2' come out as '2', '10'.
  const options = Object.entries(item.options).map(([key, label]) => ({ value: key, label }));
  return (
    <OptionGrid
      look={look}
      options={options}
      isChosen={(key) => key === value}
      onPress={(key) => pick(item.name, key)}
    />
  );
}

/**
 * Choosing 'all' stores null; 'search' is an action and isn't stored itself.
 */
const INSTRUMENT_OPTIONS = [
  { value: 'all', label: '全部' },
  { value: 'search', label: '筛选' },
] as const;

function InstrumentFilter({ item, value, pick, look, navigation, onSearch }: ChoiceFilterProps<InstrumentItem>) {
  // pick runs when the search screen calls onSelect, possibly many renders later, so it must not
  // depend on the values of this render.
  const search = () => {
    if (!navigation) return;
    onSearch?.();
    goToStockSearchScreen(navigation, {
      onSelect: ({ instrumentId }: { instrumentId: string }) => pick(item.name, instrumentId),
    });
  };
  // Null, undefined and '' all mark 'all' as chosen; an id marks 'search', and pressing that again
  // opens a new search.
  return (
    <OptionGrid
      look={look}
      options={INSTRUMENT_OPTIONS}
      isChosen={(option) => option === (value ? 'search' : 'all')}
      onPress={(option) => (option === 'all' ? pick(item.name, null) : search())}
    />
  );
}

/** The header text of a filter: the chosen option or the name of the chosen instrument. */
export function useChoiceText() {
  const instrumentMap = useAppStore((state) => state.instrumentMap);
  return (item: StatusItem | InstrumentItem, value: FilterValue | undefined): string => {
    const key = typeof value === 'string' ? value : '';
    // A value without an option text falls back to the item's label.
    if (item.type === 'status-filter') return item.options[key] || item.label;
    // An id that the map doesn't know is shown as it is, for example '00700.HK' until its name has
    // been loaded.
    return key ? instrumentMap[key] || key : '全部标的';
  };
}

export function ChoiceHeader({ text, open }: { text: string; open: boolean }) {
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <View style={styles.header}>
      <FittedText style={[styles.headerText, { color }]}>{text}</FittedText>
      <Icon name={open ? 'chevron-thin-up' : 'chevron-thin-down'} size={12} color={color} />
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    height: 34,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 4,
  },
  headerText: { flexShrink: 1, fontSize: 14 },
});

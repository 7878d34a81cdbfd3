/*
 * Turns a list of filter items into the panels of a one-row filter bar. useFilterBar holds the
 * chosen values and the name of the open panel; both flow down into headers and contents, and a
 * choice comes back through pick. As pick also closes the panel here, a changed value is reported
 * to handleOrderList right after it is chosen.
 */
import { StyleSheet, View } from 'react-native';
import type { DateRange } from '@/components/AnimatedCalendar';
import { DateRangeButton } from '@/components/DateRangeButton';
import { type FilterPanel, FilterPanels } from './FilterPanels';
import { ChoiceFilter, ChoiceHeader, DateFilter, useChoiceText } from './filters';
import type { SearchFilterItem, TimeAndStatusSearchContentProps } from './types';
import { useFilterBar } from './useFilterBar';

export type { SearchFilterItem, SearchFilterValues } from './types';

/** The filter bar of record lists: all filters in one row, each with a panel that closes after a choice. */
export function TimeAndStatusSearchContent<const Item extends SearchFilterItem>({
  items = [],
  handleOrderList,
  navigation,
}: TimeAndStatusSearchContentProps<Item>) {
  const { values, pick, openPanel, setOpenPanel } = useFilterBar({ items, handleOrderList, closesOnPick: true });
  const choiceText = useChoiceText();

  const panels = items.map((item: SearchFilterItem): FilterPanel => {
    const { name, label, width } = item;
    const value = values[name];
    // The item's type decides the shape of its value, which TypeScript can't follow through
    // values[name], hence the cast to DateRange.
    if (item.type === 'date-range') {
      return {
        name,
        width,
        header: <DateRangeButton {...(value as DateRange)} />,
        content: <DateFilter item={item} value={value} pick={pick} />,
      };
    }
    const text = choiceText(item, value);
    // The search option clears openPanel before it navigates. The chosen instrument arrives later
    // through pick, which works without an open panel.
    return {
      name,
      width,
      accessibilityLabel: `${label}：${text}`,
      header: <ChoiceHeader text={text} open={openPanel === name} />,
      content: (
        <View style={styles.options}>
          <ChoiceFilter
            item={item}
            value={value}
            pick={pick}
            look="outlined"
            navigation={navigation}
            onSearch={() => setOpenPanel(null)}
          />
        </View>
      ),
    };
  });

  return <FilterPanels panels={panels} openPanel={openPanel} setOpenPanel={setOpenPanel} />;
}

const styles = StyleSheet.create({ options: { padding: 12 } });

/*
 * Splits a list's filters between a row and a popup. The date range gets a drop-down panel in the
 * row, while the other filters become sections of a sheet that the button opens. Both places read
 * `values` and report through `pick` from the one `useFilterBar`, which also holds what is open.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { DateRange } from '@/components/AnimatedCalendar';
import { DateRangeButton } from '@/components/DateRangeButton';
import { Icon } from '@/components/Icon';
import { ScrollSheet } from '@/components/ScrollSheet';
import { useGlobalStore } from '@/stores/global';
import { FilterPanels } from './FilterPanels';
import { ChoiceFilter, DateFilter } from './filters';
import type {
  DateRangeItem,
  InstrumentItem,
  SearchFilterItem,
  StatusItem,
  TimeAndStatusSearchContentProps,
} from './types';
import { isSameFilter, useFilterBar } from './useFilterBar';

/** The filter bar of lists with many filters: the date in the row, the others in a popup. */
export function TimeAndStatusModalSearchContent<const Item extends SearchFilterItem>({
  items = [],
  handleOrderList,
  navigation,
}: TimeAndStatusSearchContentProps<Item>) {
  const colors = useGlobalStore((state) => state.colors);
  // Several filters share the sheet, hence `closesOnPick: false`. Here the sheet is closed by its
  // `onClose` or by a filter's `onSearch`.
  const bar = useFilterBar({ items, handleOrderList, closesOnPick: false });
  const { values, pick, popupOpen, setPopupOpen } = bar;

  // Typed as the plain union instead of the generic `Item`, so that the guards below narrow to the
  // concrete item types.
  const allItems: readonly SearchFilterItem[] = items;
  // Expects at most one date item: `find` takes the first, and `choices` leaves out every date
  // item, so a second one would appear nowhere.
  const dateItem = allItems.find(isDateItem);
  const choices = allItems.filter(isChoiceItem);
  // Compares with the initial value, not with an empty one: a filter that starts with a preset
  // counts as unfiltered until it changes. The date is left out, as the row shows it anyway.
  const isFiltered = choices.some((item) => !isSameFilter(values[item.name], item.initialValue));

  // One element for two places: the end of the `FilterPanels` row, or alone when the list has no
  // date item.
  const popupButton = <PopupButton isFiltered={isFiltered} onPress={() => setPopupOpen(true)} />;
  return (
    <View style={styles.bar}>
      {dateItem ? (
        <FilterPanels
          openPanel={bar.openPanel}
          setOpenPanel={bar.setOpenPanel}
          panels={[
            {
              name: dateItem.name,
              width: '100%',
              header: <DateRangeButton {...(values[dateItem.name] as DateRange)} fontSize={dateItem.fontSize} />,
              content: <DateFilter item={dateItem} value={values[dateItem.name]} pick={pick} />,
            },
          ]}
        >
          {popupButton}
        </FilterPanels>
      ) : (
        popupButton
      )}
      <ScrollSheet
        title="筛选"
        visible={popupOpen}
        onClose={() => setPopupOpen(false)}
        modalStyles={{ bodyStyles: styles.popup }}
      >
        {choices.map((item, index) => (
          <View key={item.name} style={[styles.section, index > 0 && styles.line, { borderColor: colors.border }]}>
            <Text style={[styles.sectionTitle, { color: colors.textInactive }]}>{item.label}</Text>
            <ChoiceFilter
              item={item}
              value={values[item.name]}
              pick={pick}
              look="soft"
              navigation={navigation}
              onSearch={() => setPopupOpen(false)}
            />
          </View>
        ))}
      </ScrollSheet>
    </View>
  );
}

const isDateItem = (item: SearchFilterItem): item is DateRangeItem => item.type === 'date-range';
/**
 * The compiler doesn't check the body against the type predicate, so a further kind of item added
 * to the union would silently be treated as a choice.
 */
const isChoiceItem = (item: SearchFilterItem): item is StatusItem | InstrumentItem => !isDateItem(item);

function PopupButton({ isFiltered, onPress }: { isFiltered: boolean; onPress: () => void }) {
  const colors = useGlobalStore((state) => state.colors);
  // The dot is purely visual, so the accessibility label says in words that conditions are set.
  return (
    <Pressable
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      accessibilityRole="button"
      accessibilityLabel={isFiltered ? '筛选，已设置条件' : '筛选'}
      onPress={onPress}
    >
      <Text style={[styles.buttonText, { color: colors.text }]}>筛选</Text>
      <Icon name="filter" color={colors.text} />
      {isFiltered && <View style={[styles.dot, { backgroundColor: colors.primary }]} />}
    </Pressable>
  );
}

/**
 * The popup has no padding and each section brings its own 16, so that the lines between sections
 * can span the full width of the content.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
  button: { height: 43, flexDirection: 'row', alignItems: 'center', gap: 4 },
  buttonText: { fontSize: 14 },
  pressed: { opacity: 0.5 },
  dot: { position: 'absolute', top: 8, right: -2, width: 6, height: 6, borderRadius: 3 },
  popup: { padding: 0, paddingTop: 0 },
  section: { padding: 16, gap: 12 },
  line: { borderTopWidth: StyleSheet.hairlineWidth },
  sectionTitle: { fontSize: 16 },
});

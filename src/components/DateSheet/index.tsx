/*
 * A sheet with a year, a month and a day list, whose choice reaches the parent only through the
 * confirm button. `Lists` holds the chosen day as one text. Each press on a row builds a new day,
 * which `nearestDay` moves into the range, and the options of all three lists are derived from it
 * again. A press in one list can therefore change the others.
 */
import { useState } from 'react';
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { Sheet } from '@/components/Sheet';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { choicesBeside, type DayRange, dayOf, monthOf, nearestDay, yearOf } from './days';

interface DateSheetProps extends DayRange {
  visible: boolean;
  title: string;
  /** YYYY-MM-DD, like all days here. */
  value: string;
  /**
   * Receives a day between `min` and `max`, and is called just before `onClose`.
   */
  onPick: (day: string) => void;
  onClose: () => void;
}

/** Picks a day from three lists: year, month and day. */
export function DateSheet({ visible, title, onClose, ...rest }: DateSheetProps) {
  return (
    <Sheet visible={visible} title={title} onClose={onClose}>
      <Lists {...rest} onClose={onClose} />
    </Sheet>
  );
}

function Lists({ value, min, max, onPick, onClose }: Omit<DateSheetProps, 'visible' | 'title'>) {
  const range = { min, max };
  // `value` is read only on the first render of `Lists`; a later change of the prop doesn't move
  // the choice. A value outside the range starts at a day inside it.
  const [chosen, setChosen] = useState(() => nearestDay(yearOf(value), monthOf(value), dayOf(value), range));
  const { years, months, days } = choicesBeside(chosen, range);
  const [year, month, day] = [yearOf(chosen), monthOf(chosen), dayOf(chosen)];
  const pick = () => {
    onPick(chosen);
    onClose();
  };
  // Choosing February from 2025-03-31 gives 2025-02-28, so the day list marks 28. The keys of the
  // month and day lists contain their first option: if that changes, the list is mounted anew and
  // scrolls to the choice again. A change at the end alone, such as 31 to 28 days, keeps the list
  // and its scroll position.
  return (
    <View style={styles.body}>
      <View style={styles.lists}>
        <List
          unit="年"
          choices={years}
          chosen={year}
          onChoose={(one) => setChosen(nearestDay(one, month, day, range))}
        />
        <List
          key={`months from ${months[0]}`}
          unit="月"
          choices={months}
          chosen={month}
          onChoose={(one) => setChosen(nearestDay(year, one, day, range))}
        />
        <List
          key={`days from ${days[0]}`}
          unit="日"
          choices={days}
          chosen={day}
          onChoose={(one) => setChosen(nearestDay(year, month, one, range))}
        />
      </View>
      <Button title="确定" onPress={pick} />
    </View>
  );
}

interface ListProps {
  unit: string;
  choices: number[];
  chosen: number;
  onChoose: (choice: number) => void;
}

/**
 * Shared by the row style, `getItemLayout` and the height of the lists. They must agree, or the
 * lists open at the wrong offset.
 */
const ROW_HEIGHT = 44;
/**
 * Of the five visible rows, two above the choice put it in the middle.
 */
const ROWS_ABOVE = 2;

function List({ unit, choices, chosen, onChoose }: ListProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Scrolls to the choice when the list opens or its options change, and not otherwise.
  const [start] = useState(() => Math.max(0, Math.min(choices.indexOf(chosen) - ROWS_ABOVE, choices.length - 5)));
  // With 31 days, the 15th has index 14 and the list starts at row 12; the 31st is limited to row
  // 26, which fills the view. `getItemLayout` lets the list open there without measuring rows.
  // `extraData` is needed because `choices` alone doesn't tell the list that the marked row has
  // changed.
  return (
    <FlatList
      role="radiogroup"
      aria-label={unit}
      data={choices}
      extraData={chosen}
      initialScrollIndex={start}
      keyExtractor={String}
      getItemLayout={(_, index) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index })}
      showsVerticalScrollIndicator={false}
      renderItem={({ item }) => {
        const isChosen = item === chosen;
        return (
          <Pressable
            role="radio"
            aria-checked={isChosen}
            aria-label={`${item}${unit}`}
            onPress={() => onChoose(item)}
            style={[styles.row, isChosen && { backgroundColor: colors.secondBackground }]}
          >
            <Text
              style={[
                styles.number,
                globalFont.numberRegular,
                { color: isChosen ? colors.textLink : colors.textSecondary },
              ]}
            >
              {item}
              <Text style={styles.unit}>{unit}</Text>
            </Text>
          </Pressable>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  body: { gap: 12, paddingHorizontal: 16, paddingBottom: 16 },
  lists: { flexDirection: 'row', gap: 8, height: 5 * ROW_HEIGHT },
  row: { alignItems: 'center', justifyContent: 'center', height: ROW_HEIGHT, borderRadius: 6 },
  number: { fontSize: 18 },
  unit: { fontSize: 13 },
});

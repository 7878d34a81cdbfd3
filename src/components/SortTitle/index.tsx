/*
 * Renders a pressable column heading that shows which of its fields the rows are sorted by. The
 * choice is the parent's: a press works out the next one from the column's keys and the present
 * choice, and hands it to `onChange`. The arrow moves only when the parent passes the new choice
 * back.
 */
import { Fragment } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';
import { nextSortChoice, type SortChoice } from '@/utils/rowSorting';
import { SPOKEN } from './SortArrowTitle';

interface SortTitleProps {
  /** The fields that the column shows, with their labels. */
  fields: readonly { key: string; label: string }[];
  /**
   * May name a field of another column; this heading then shows no arrow.
   */
  choice?: SortChoice | null;
  /** Without it the heading can't be pressed. */
  onChange?: (choice: SortChoice | null) => void;
  /** Labels below each other, like the numbers in the cells. */
  isStacked?: boolean;
  style?: StyleProp<ViewStyle>;
}

const ARROWS = { asc: '↑', desc: '↓' };

/** The heading of a column with one or more fields. Presses sort by each of them, descending and then ascending. */
export function SortTitle({ fields, choice = null, onChange, isStacked = false, style }: SortTitleProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const chosen = fields.find(({ key }) => key === choice?.key);
  // Two fields A and B give [[A], [B]] when stacked, so two texts, and otherwise [[A, B]], one
  // text with a bar between the labels.
  const lines = isStacked ? fields.map((field) => [field]) : [fields];
  const names = fields.map(({ label }) => label).join('、');
  // Spoken after the names: the field and its order if this column is sorted, a hint that it can
  // be sorted if it can be pressed, and otherwise nothing.
  const sorting = choice && chosen ? `，按${chosen.label}${SPOKEN[choice.value]}` : onChange && '，排序';
  // Used only for the chosen field, so the colour it gets without a choice is never seen.
  const lit = choice?.value === 'asc' ? colors.stockRed : colors.stockGreen;
  return (
    <Pressable
      style={({ pressed }) => [styles.title, style, pressed && styles.pressed]}
      accessibilityRole={onChange && 'button'}
      aria-label={`${names}${sorting ?? ''}`}
      disabled={!onChange}
      hitSlop={{ top: 12, bottom: 12, left: 6, right: 6 }}
      onPress={() =>
        onChange?.(
          nextSortChoice(
            fields.map(({ key }) => key),
            choice,
          ),
        )
      }
    >
      {lines.map((line, place) => (
        <FittedText key={place} maxFontSizeMultiplier={1.1} style={[styles.text, { color: quietColor }]}>
          {line.map((field, index) => (
            <Fragment key={field.key}>
              {index > 0 && '|'}
              <Text style={field === chosen && { color: lit }}>
                {field.label}
                {field === chosen && choice ? ARROWS[choice.value] : ''}
              </Text>
            </Fragment>
          ))}
        </FittedText>
      ))}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  title: { maxWidth: '100%' },
  pressed: { opacity: 0.5 },
  text: { fontSize: 13, lineHeight: 18, textAlign: 'right' },
});

/*
 * Draws a grid of tags from which several can be chosen, and can cut it to a few rows until a
 * switch is pressed. The choice belongs to the caller: a press builds a new list from `value` and
 * hands it to `onChange`, and the tags look different only once that list comes back as `value`.
 * Only the fold state is kept here. The switch sits in the heading if there is one, otherwise
 * below the grid, and works the same in either place.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/Icon';
import { heightOfRows, type Option, OptionGrid } from '@/components/OptionGrid';
import { useGlobalStore } from '@/stores/global';

interface CustomMultipleTagPickerProps<Value> {
  options?: readonly Option<Value>[];
  /**
   * `NoInfer` leaves it to `options` to fix the type, so a chosen value that doesn't fit the
   * options is a type error instead of widening `Value`.
   */
  value?: readonly NoInfer<Value>[];
  /** Called with the new list, without falsy values (0, "", null). */
  onChange?: (value: NoInfer<Value>[]) => void;
  /** The style of unselected tags. */
  itemStyle?: StyleProp<ViewStyle>;
  /**
   * Tags per row. It also decides how many tags are visible while folded.
   */
  lineCount?: number;
  /** Visible rows while collapsed, whose space is always kept free; 0 shows all. */
  maxLineCount?: number;
  /** Shown while there are no tags. */
  placeholder?: ReactNode;
  /** A heading above the grid, with a button that expands it. */
  outerExpandNode?: ReactNode;
  outerExpandStyle?: StyleProp<ViewStyle>;
  hasBadge?: boolean;
}

/** Tags of equal width for a multiple choice. */
export function CustomMultipleTagPicker<Value>({
  options = [],
  value = [],
  onChange,
  itemStyle,
  lineCount = 4,
  maxLineCount = 0,
  placeholder,
  outerExpandNode,
  outerExpandStyle,
  hasBadge = true,
}: CustomMultipleTagPickerProps<Value>) {
  const [unfolded, setUnfolded] = useState(false);
  // With 4 columns and 2 rows, 8 tags stay visible while folded. The default of 0 rows gives 0,
  // which turns folding off.
  const foldedCount = lineCount * maxLineCount;
  // Exactly 8 options still fit the two rows and need no switch; a ninth makes the grid foldable.
  const foldable = foldedCount > 0 && options.length > foldedCount;
  const foldSwitch = { unfolded, onPress: () => setUnfolded(!unfolded) };

  // With [1, 2] chosen, a press on 2 gives [1] and a press on 3 gives [1, 2, 3], so new tags go to
  // the end in the order of pressing. Values are compared by identity: objects in `value` must be
  // the same instances as in `options`.
  const press = (tag: Value) => {
    const next = value.includes(tag) ? value.filter((member) => member !== tag) : [...value, tag];
    // Also drops falsy members that were already in `value`: ['', 'A'] and a press on 'B' give
    // ['A', 'B'].
    onChange?.(next.filter(Boolean));
  };

  // The least height is set on the box around the grid, so few or no tags leave the content below
  // in place, while an unfolded grid can still grow beyond it.
  return (
    <View>
      {outerExpandNode && (
        <View style={[styles.heading, outerExpandStyle]}>
          {outerExpandNode}
          {foldable && <HeadingSwitch {...foldSwitch} />}
        </View>
      )}
      <View style={maxLineCount > 0 && { minHeight: heightOfRows(maxLineCount) }}>
        <OptionGrid
          options={foldable && !unfolded ? options.slice(0, foldedCount) : options}
          isChosen={(tag) => value.includes(tag)}
          onPress={press}
          multiple
          columns={lineCount}
          fontSize={14}
          hasBadge={hasBadge}
          itemStyle={itemStyle}
        />
        {options.length === 0 && <View style={styles.placeholder}>{placeholder}</View>}
      </View>
      {!outerExpandNode && foldable && <BottomSwitch {...foldSwitch} />}
    </View>
  );
}

interface FoldSwitchProps {
  unfolded: boolean;
  onPress: () => void;
}

const chevron = (unfolded: boolean) => (unfolded ? 'chevron-thin-up' : 'chevron-thin-down');

function HeadingSwitch({ unfolded, onPress }: FoldSwitchProps) {
  const color = useGlobalStore((state) => state.colors.common600);
  return (
    <Pressable
      style={styles.headingSwitch}
      accessibilityRole="button"
      aria-expanded={unfolded}
      hitSlop={12}
      onPress={onPress}
    >
      <Text style={{ color }}>{unfolded ? '收起' : '展开'}</Text>
      <Icon name={chevron(unfolded)} size={12} color={color} />
    </Pressable>
  );
}

/**
 * Has only an icon, so the label must tell a screen reader what it does. The touch area is 4 + 24
 * + 12 = 40 high; it reaches less far upwards because the tags are just 8 away.
 */
function BottomSwitch({ unfolded, onPress }: FoldSwitchProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      style={({ pressed }) => [styles.bottomSwitch, { borderColor: colors.opacity20 }, pressed && styles.pressed]}
      accessibilityRole="button"
      accessibilityLabel={unfolded ? '收起' : '展开'}
      aria-expanded={unfolded}
      hitSlop={{ top: 4, bottom: 12 }}
      onPress={onPress}
    >
      <Icon name={chevron(unfolded)} size={12} color={colors.textTertiary} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  headingSwitch: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  placeholder: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  bottomSwitch: {
    alignItems: 'center',
    justifyContent: 'center',
    height: 24,
    marginTop: 8,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 4,
  },
  pressed: { opacity: 0.5 },
});

/*
 * Lays out options in wrapping rows of equal widths and draws the chosen ones differently. It
 * holds no selection: `isChosen` is asked for each option at every render, and a press only calls
 * `onPress`, so the parent must update its state and render again before the change shows. The
 * only state is the measured width of the grid, from which the option widths follow.
 */
import { useState } from 'react';
import {
  Dimensions,
  type DimensionValue,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { Path, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';
import type { ThemePalette } from '@/stores/theme';

export interface Option<Value> {
  label: string;
  value: Value;
}

export interface OptionGridProps<Value> {
  options: readonly Option<Value>[];
  isChosen: (value: Value) => boolean;
  onPress: (value: Value) => void;
  /** Radio buttons or checkboxes, for screen readers. */
  multiple?: boolean;
  /**
   * "soft": grey, the selected one pale with a border; "solid": the selected one filled; "outlined": all with a border.
   */
  look?: 'soft' | 'solid' | 'outlined';
  /** Options per row, which share its width equally. */
  columns?: number;
  /** A fixed width for each option, instead of `columns`. */
  itemWidth?: DimensionValue;
  /**
   * Applies between the columns and also between the rows.
   */
  gap?: number;
  fontSize?: number;
  /** A tick in the corner of every selected option. */
  hasBadge?: boolean;
  /** The style of unselected options. */
  itemStyle?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * `heightOfRows` counts with this minimum and the default gap: 3 rows take 3 * 42 - 10 = 116. That
 * holds while the labels fit into the minimum height and `gap` isn't set.
 */
const ROW_HEIGHT = 32;
const GAP = 10;

/** The height of a grid with this many rows. */
export const heightOfRows = (rows: number): number => rows * (ROW_HEIGHT + GAP) - GAP;

/** A grid of short options. The parent decides what a press does. */
export function OptionGrid<Value>({
  options,
  isChosen,
  onPress,
  multiple = false,
  look = 'soft',
  columns = 3,
  itemWidth,
  gap = GAP,
  fontSize = 12,
  hasBadge = false,
  itemStyle,
  testID,
}: OptionGridProps<Value>) {
  const colors = useGlobalStore((state) => state.colors);
  // An estimate for the first render, from the window less 32; `onLayout` then replaces it by the
  // real width, also after a rotation.
  const [gridWidth, setGridWidth] = useState(() => Dimensions.get('window').width - 32);
  // Rounded down, because a row that is wider than the grid by a fraction would wrap its last
  // option. With a width of 343, 3 columns and a gap of 10, each option gets floor(323 / 3) = 107,
  // and 3 * 107 + 20 = 341 fits. The lower limit of 0 prevents negative widths when the grid is
  // narrower than its gaps.
  const width = itemWidth ?? Math.max(0, Math.floor((gridWidth - gap * (columns - 1)) / columns));
  const looks = optionLooks(colors)[look];

  return (
    <View
      testID={testID}
      style={[styles.grid, { gap }]}
      accessibilityRole={multiple ? undefined : 'radiogroup'}
      onLayout={({ nativeEvent }) => setGridWidth(nativeEvent.layout.width)}
    >
      {options.map(({ label, value }, index) => {
        const chosen = isChosen(value);
        // The text colour is split off because a `Text` doesn't inherit it from the view around
        // it. The rest styles the box, where `itemStyle` comes later and so wins over the look of
        // unselected options.
        const { color, ...box } = chosen ? looks.chosen : looks.other;
        return (
          <Pressable
            key={index}
            style={({ pressed }) => [styles.option, { width }, box, !chosen && itemStyle, pressed && styles.pressed]}
            accessibilityRole={multiple ? 'checkbox' : 'radio'}
            accessibilityLabel={label}
            aria-checked={chosen}
            hitSlop={{ top: 5, bottom: 5 }}
            onPress={() => onPress(value)}
          >
            <Text style={[styles.label, { color, fontSize }]}>{label}</Text>
            {chosen && hasBadge && <Badge color={colors.primary} />}
          </Pressable>
        );
      })}
    </View>
  );
}

function optionLooks({ primary, primary100, primary200, opacity20, textLink, ...colors }: ThemePalette) {
  // The border is transparent rather than absent: every option keeps a border width of 1, so
  // selecting one doesn't shift its label.
  const plain = { backgroundColor: colors.secondBackground, borderColor: 'transparent', color: colors.text };
  return {
    soft: { other: plain, chosen: { backgroundColor: primary100, borderColor: primary, color: textLink } },
    solid: { other: plain, chosen: { backgroundColor: primary, borderColor: primary, color: 'white' } },
    outlined: {
      other: { backgroundColor: 'transparent', borderColor: opacity20, color: colors.textSecondary },
      chosen: { backgroundColor: primary200, borderColor: primary, color: textLink },
    },
  };
}

/**
 * Lies in the top left corner, moved by -1 so that it also covers the option's border, since
 * absolute positions count from inside the border.
 */
function Badge({ color }: { color: string }) {
  return (
    <Svg width={20} height={21} viewBox="0 0 20 21" style={styles.badge} aria-hidden>
      <Path d="M0 4a4 4 0 0 1 4-4h16L0 21Z" fill={color} />
      <Path d="m3.5 6.8 2 2 4-4.3" stroke="white" strokeWidth={1.4} strokeLinecap="round" fill="none" />
    </Svg>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  option: {
    minHeight: ROW_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 4,
  },
  label: { textAlign: 'center' },
  pressed: { opacity: 0.45 },
  badge: { position: 'absolute', top: -1, left: -1 },
});

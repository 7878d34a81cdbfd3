import { useEffect, useState } from 'react';
import {
  Animated,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface SegmentedControlProps<Value> {
  /** A plain string is both label and value. */
  options: readonly ((Value & string) | { label: string; value: Value })[];
  /** Makes it a controlled component: the highlight moves only when this changes. */
  value?: Value | null;
  defaultValue?: Value;
  /** Without `value` it is called at every press, even on the selected option. */
  onChange?: (value: Value) => void;
  itemWidth?: number;
  /** "percent" fills the parent, with equal widths. */
  widthType?: 'default' | 'percent';
  borderRadius?: number;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  optionStyle?: StyleProp<ViewStyle>;
  activeOptionStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  activeTextStyle?: StyleProp<TextStyle>;
}

/** A row of options with a highlight that slides to the selected one. */
export function SegmentedControl<Value>({
  options,
  value,
  defaultValue,
  onChange,
  itemWidth = 80,
  widthType = 'default',
  borderRadius = 8,
  disabled = false,
  style,
  optionStyle,
  activeOptionStyle,
  textStyle,
  activeTextStyle,
}: SegmentedControlProps<Value>) {
  const colors = useGlobalStore((state) => state.colors);
  const items = options.map((option) => (typeof option === 'string' ? { label: option, value: option } : option));
  const { chosenIndex, choose } = useChoice({ values: items.map((item) => item.value), value, defaultValue });

  const press = (pressed: Value) => {
    choose(pressed);
    if (pressed !== value) onChange?.(pressed);
  };

  return (
    <View
      style={[
        styles.control,
        { backgroundColor: colors.common100, borderRadius },
        widthType === 'default' && { width: items.length * itemWidth + 4 },
        style,
      ]}
    >
      <View style={styles.track} accessibilityRole="radiogroup">
        {chosenIndex >= 0 && (
          <Highlight
            index={chosenIndex}
            count={items.length}
            style={[
              { borderRadius: borderRadius - 1, backgroundColor: disabled ? colors.primary350 : colors.primary },
              activeOptionStyle,
            ]}
          />
        )}
        {items.map((item, index) => {
          const chosen = index === chosenIndex;
          return (
            <Pressable
              key={index}
              style={({ pressed }) => [
                styles.option,
                pressed && styles.pressed,
                disabled && styles.disabled,
                optionStyle,
              ]}
              accessibilityRole="radio"
              aria-checked={chosen}
              disabled={disabled}
              hitSlop={{ top: 6, bottom: 6 }}
              onPress={() => press(item.value)}
            >
              <Text
                numberOfLines={1}
                style={[
                  styles.text,
                  { color: colors.textSecondary },
                  textStyle,
                  chosen && styles.activeText,
                  chosen && activeTextStyle,
                ]}
              >
                {item.label}
              </Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

interface Choice<Value> {
  values: Value[];
  value?: Value | null;
  defaultValue?: Value;
}

/**
 * The index of the parent's value or, if that is none of the options, of the last valid choice; -1 before there was one.
 * Without a value the first option is selected.
 */
function useChoice<Value>({ values, value, defaultValue }: Choice<Value>) {
  const controlled = value !== undefined && value !== null;
  const [chosen, setChosen] = useState(() => {
    const first = value ?? defaultValue;
    return first === undefined || first === '' ? values[0] : first;
  });
  if (controlled && value !== chosen && values.includes(value)) setChosen(value);

  return {
    chosenIndex: values.indexOf(chosen as Value),
    choose: (next: Value) => {
      if (!controlled) setChosen(next);
    },
  };
}

interface HighlightProps {
  index: number;
  count: number;
  style: StyleProp<ViewStyle>;
}

/** Slides to option `index` out of `count`. */
function Highlight({ index, count, style }: HighlightProps) {
  const [position] = useState(() => new Animated.Value(index));
  useEffect(() => {
    // The native driver can't animate percentages, but they need no measuring, so the first position is always right.
    Animated.spring(position, { toValue: index, speed: 20, bounciness: 4, useNativeDriver: false }).start();
  }, [position, index]);
  const left = position.interpolate({ inputRange: [0, count], outputRange: ['0%', '100%'] });
  return <Animated.View style={[styles.highlight, { left, width: `${100 / count}%` }, style]} />;
}

const styles = StyleSheet.create({
  control: { height: 36, padding: 2 },
  track: { flex: 1, flexDirection: 'row' },
  highlight: { position: 'absolute', top: 0, bottom: 0 },
  option: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 4 },
  pressed: { opacity: 0.7 },
  disabled: { opacity: 0.35 },
  text: { fontSize: 13 },
  activeText: { color: '#fff' },
});

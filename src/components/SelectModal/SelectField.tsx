import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { usePlaceholderColor } from '@/components/TextField';
import { useGlobalStore } from '@/stores/global';

export interface SelectFieldProps {
  /** False: the row is a filled box. */
  isSimple?: boolean;
  /** Whether a value is selected; otherwise the text is a placeholder. */
  value?: boolean;
  titlePreTag?: ReactNode;
  textSize?: number;
  /** The text to show. */
  extra?: string;
  onPress?: () => void;
  loading?: boolean;
  disabled?: boolean;
  /** "row-reverse" for a form field with its label at the left. */
  direction?: 'row' | 'row-reverse';
  showArrow?: boolean;
  selectorStyle?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The row that shows the selected value and opens the list. */
export function SelectField({
  isSimple = true,
  value = false,
  titlePreTag,
  textSize = 14,
  extra,
  onPress,
  loading = false,
  disabled = false,
  direction = 'row',
  showArrow = true,
  selectorStyle,
  testID,
}: SelectFieldProps) {
  const colors = useGlobalStore((state) => state.colors);
  const placeholderColor = usePlaceholderColor();
  return (
    <Pressable
      testID={testID}
      accessibilityRole="button"
      accessibilityLabel={extra}
      accessibilityState={{ busy: loading, disabled }}
      disabled={disabled}
      hitSlop={10}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        !isSimple && [styles.box, { backgroundColor: colors.inputBgColor }],
        { opacity: disabled ? 0.5 : pressed ? 0.4 : 1 },
        selectorStyle,
      ]}
    >
      <View style={[styles.content, { flexDirection: direction }]}>
        {titlePreTag}
        {loading ? (
          <Loading />
        ) : (
          <Text
            // not cut off: the number of an account or a bank card is at the end
            numberOfLines={value ? undefined : 1}
            style={[
              styles.text,
              { fontSize: (value && textSize) || 14, color: value ? colors.text : placeholderColor },
              direction === 'row-reverse' && styles.alignedRight,
            ]}
          >
            {extra}
          </Text>
        )}
      </View>
      {showArrow && !loading && !disabled && <Icon name="chevron-thin-down" size={14} color={colors.textTertiary} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4, width: '100%' },
  box: { minHeight: 40, paddingHorizontal: 12, paddingVertical: 8, borderRadius: 4 },
  content: { flex: 1, alignItems: 'center', gap: 4 },
  text: { flexShrink: 1, lineHeight: 22 },
  alignedRight: { textAlign: 'right' },
});

/*
 * Renders the app's pressable button with its colours, sizes and busy state. A press goes through
 * `usePendingAction`, whose `pending` is joined with the caller's `loading`; either one blocks
 * presses, fades the button and lays a spinner over the hidden title. The colours come from two
 * pure functions of type and palette, one for enabled and one for disabled buttons.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Loading } from '@/components/Loading';
import { useGlobalStore } from '@/stores/global';
import type { ThemePalette } from '@/stores/theme';

export interface ButtonProps {
  title: string;
  /** If it returns a promise, the button is busy and ignores presses until the promise has settled. */
  onPress?: () => unknown;
  /** "primary" is filled, "secondary" outlined; "danger" is for actions that can't be undone; "text" has no box. */
  type?: 'primary' | 'secondary' | 'danger' | 'text';
  /**
   * Also names the style entries: "small" uses `small` and `smallText`. A new size needs both, and
   * its own hit slop.
   */
  size?: 'large' | 'small';
  loading?: boolean;
  disabled?: boolean;
  /** Before the title. */
  icon?: ReactNode;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  testID?: string;
  accessibilityLabel?: string;
}

export function Button({
  title,
  onPress,
  type = 'primary',
  size = 'large',
  loading = false,
  disabled = false,
  icon,
  style,
  textStyle,
  testID,
  accessibilityLabel = title,
}: ButtonProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { run, pending } = usePendingAction(onPress);
  const busy = loading || pending;
  // Only `disabled` changes the colours. A busy button keeps those of its type, so it doesn't look
  // unavailable while it works.
  const look = disabled ? disabledLook(type, colors) : buttonLook(type, colors);
  // The hit slop brings both sizes to a touch height of at least 48: 44 + 2 × 2 and 32 + 2 × 8.
  // The caller's style is last in the list, so it can override even the fading.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ disabled: disabled || busy, busy }}
      disabled={disabled || busy}
      hitSlop={size === 'small' ? 8 : 2}
      onPress={() => void run()}
      testID={testID}
      style={({ pressed }) => [
        styles.button,
        styles[size],
        { backgroundColor: look.background, borderColor: look.border },
        (pressed || busy) && styles.faded,
        style,
      ]}
    >
      <View style={[styles.content, busy && styles.hidden]}>
        {icon}
        <FittedText style={[styles.title, styles[`${size}Text`], { color: look.label }, textStyle]}>{title}</FittedText>
      </View>
      {busy && <Loading color={look.label} style={StyleSheet.absoluteFill} />}
    </Pressable>
  );
}

interface Look {
  background: string;
  border: string;
  label: string;
}

function buttonLook(type: NonNullable<ButtonProps['type']>, colors: ThemePalette): Look {
  switch (type) {
    case 'primary':
      return { background: colors.primary, border: colors.primary, label: '#fff' };
    case 'danger':
      return { background: colors.error, border: colors.error, label: '#fff' };
    case 'secondary':
      return { background: 'transparent', border: colors.borderLight, label: colors.textSecondary };
    case 'text':
      // The border is transparent instead of absent, so that a text button measures the same as a
      // filled one.
      return { background: 'transparent', border: 'transparent', label: colors.textLink };
  }
}

function disabledLook(type: NonNullable<ButtonProps['type']>, colors: ThemePalette): Look {
  // Without this case a disabled text button would suddenly get a grey box.
  if (type === 'text') return { background: 'transparent', border: 'transparent', label: colors.textDisabled };
  return { background: colors.componentGrayBg, border: colors.componentGrayBg, label: colors.buttonDisabledText };
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', borderWidth: 1 },
  large: { minHeight: 44, paddingHorizontal: 16, borderRadius: 24 },
  small: { minHeight: 32, paddingHorizontal: 12, borderRadius: 6 },
  content: { flexDirection: 'row', alignItems: 'center', gap: 8, maxWidth: '100%' },
  // hidden instead of removed, so that a busy button keeps its width
  hidden: { opacity: 0 },
  // a long title shrinks instead of widening the button
  title: { flexShrink: 1 },
  largeText: { fontSize: 16, lineHeight: 22, fontWeight: '500' },
  smallText: { fontSize: 14, lineHeight: 20 },
  faded: { opacity: 0.7 },
});

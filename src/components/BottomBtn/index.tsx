/*
 * Provides a bar that keeps its content clear of the screen's bottom inset, and a ready-made
 * version of it with one wide, centred button.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Button, type ButtonProps } from '@/components/Button';
import { useInsets } from '@/platform/useInsets';
import { useGlobalStore } from '@/stores/global';

/** The bar at the bottom of a screen with its action buttons. */
export function BottomBtnContainer({ style, children }: { style?: StyleProp<ViewStyle>; children?: ReactNode }) {
  const colors = useGlobalStore((state) => state.colors);
  const { bottom } = useInsets();
  // The inset is added to the bar's own padding: 34 gives 4 + 34 = 38. The caller's style comes
  // last and can replace it.
  return (
    <View style={[styles.bar, { backgroundColor: colors.background, paddingBottom: 4 + bottom }, style]}>
      {children}
    </View>
  );
}

type BottomBtnProps = Pick<ButtonProps, 'onPress' | 'loading' | 'disabled' | 'testID' | 'accessibilityLabel'> & {
  title?: string;
};

/**
 * `style` is not among the accepted props, so the later spread can't replace the button's width of
 * 75%.
 */
export function BottomBtn({ title = '确定', ...button }: BottomBtnProps) {
  return (
    <BottomBtnContainer style={styles.centered}>
      <Button title={title} style={styles.button} {...button} />
    </BottomBtnContainer>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    minHeight: 48,
    paddingHorizontal: 16,
    paddingVertical: 4,
  },
  centered: { justifyContent: 'center' },
  button: { width: '75%', minHeight: 40, borderWidth: 0 },
});

/*
 * Centres a card on a dimmed backdrop inside an `Overlay`, which gets all props that aren't for
 * the card. The mask is rendered before the card and so lies below it: presses on the card don't
 * reach `onMaskPress`.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { KeyboardRoom } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { useGlobalStore } from '@/stores/global';
import { Overlay, type OverlayProps } from '.';
import { Mask } from './Mask';

/**
 * Without this handler no mask is rendered, and a press beside the card does nothing.
 */
interface DialogProps extends OverlayProps {
  /** Called when the user presses outside the card. */
  onMaskPress?: () => void;
  /**
   * Applied last, so it can override the background, padding and size of the card.
   */
  cardStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A card in the centre of the dimmed screen. */
export function Dialog({ onMaskPress, cardStyle, children, ...overlay }: DialogProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Overlay {...overlay}>
      <View style={styles.backdrop}>
        {overlay.visible && onMaskPress && <Mask onPress={onMaskPress} />}
        <View role="alertdialog" style={[styles.card, { backgroundColor: colors.background }, cardStyle]}>
          {children}
        </View>
        <KeyboardRoom />
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 40,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  card: { flexShrink: 1, maxHeight: '100%', padding: 20, borderRadius: 12 },
});

import { type ReactNode, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useGlobalStore } from '@/stores/global';
import { monotonicNow } from '@/utils/monotonicTime';
import { Overlay, type OverlayProps } from '.';

interface DialogProps extends OverlayProps {
  /** Given, a press beside the card closes the dialog. */
  onMaskPress?: () => void;
  cardStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A card in the middle of the dimmed screen. */
export function Dialog({ onMaskPress, cardStyle, children, ...overlay }: DialogProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Overlay {...overlay}>
      <View style={styles.backdrop}>
        {overlay.visible && onMaskPress && <Mask onPress={onMaskPress} />}
        <View role="alertdialog" style={[styles.card, { backgroundColor: colors.background }, cardStyle]}>
          {children}
        </View>
      </View>
    </Overlay>
  );
}

const DOUBLE_TAP_MS = 400;

/** Takes no notice of the second tap of two that were meant for the button below: it would close the dialog at once. */
function Mask({ onPress }: { onPress: () => void }) {
  const [shownAt] = useState(monotonicNow);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="点击遮罩关闭弹窗"
      onPress={() => monotonicNow() - shownAt > DOUBLE_TAP_MS && onPress()}
      style={StyleSheet.absoluteFill}
    />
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
  card: { maxHeight: '100%', padding: 20, borderRadius: 12 },
});

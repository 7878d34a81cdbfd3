/*
 * Gives the dialogs of a bank card their common frame: a centred title above whatever content the
 * caller passes in.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Dialog } from '@/components/Overlay/Dialog';
import { useGlobalStore } from '@/stores/global';

interface CardDialogProps {
  visible: boolean;
  title: string;
  /**
   * Called both for a press on the mask and for a close request of the dialog. The caller has to
   * turn visible off, as no state is kept here.
   */
  onClose: () => void;
  children: ReactNode;
}

/** A dialog about one bank card, above the list. */
export function CardDialog({ visible, title, onClose, children }: CardDialogProps) {
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <Dialog visible={visible} onRequestClose={onClose} onMaskPress={onClose} cardStyle={styles.dialog}>
      <Text accessibilityRole="header" style={[styles.title, { color }]}>
        {title}
      </Text>
      {children}
    </Dialog>
  );
}

/**
 * Up to 360 wide: 85% of 400 gives 340, but 85% of 500 would give 425 and is capped.
 */
const styles = StyleSheet.create({
  dialog: { width: '85%', maxWidth: 360, gap: 16 },
  title: { fontSize: 17, lineHeight: 24, fontWeight: '500', textAlign: 'center' },
});

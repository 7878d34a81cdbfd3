import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Overlay } from '@/components/Overlay';
import { Mask } from '@/components/Overlay/Mask';

interface BelowBarProps {
  bar: ReactNode;
  onClose: () => void;
  children: ReactNode;
}

/**
 * The dimmed page below the bar, with the panel of the open filter. It is a modal, since on Android a view outside its
 * parent can't be scrolled, and the list behind the panel would scroll instead. The modal also covers the bar, so it has
 * an invisible one in the same place.
 */
export function BelowBar({ bar, onClose, children }: BelowBarProps) {
  const place = useRef<View>(null);
  const [{ left, top, width, height }, setFrame] = useState({ left: 0, top: 0, width: 0, height: 0 });
  useLayoutEffect(
    // Not `measureInWindow`, which leaves out Android's status bar: the modal covers that, too.
    () => place.current?.measure((_x, _y, width, height, left, top) => setFrame({ left, top, width, height })),
    [],
  );
  return (
    <>
      <View ref={place} collapsable={false} style={styles.place} />
      <Overlay visible animationType="none" onRequestClose={onClose}>
        <Mask label="关闭筛选" onPress={onClose} />
        <View style={[styles.bar, { left, top, width }]}>{bar}</View>
        <View style={[styles.page, { marginTop: top + height }]}>{children}</View>
      </Overlay>
    </>
  );
}

const styles = StyleSheet.create({
  place: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  bar: { position: 'absolute', opacity: 0.01 }, // screen readers skip what is fully transparent
  page: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.1)', pointerEvents: 'box-none' },
});

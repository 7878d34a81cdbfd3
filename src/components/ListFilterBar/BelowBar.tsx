import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Overlay } from '@/components/Overlay';
import { Mask } from '@/components/Overlay/Mask';

interface BelowBarProps {
  onClose: () => void;
  children: ReactNode;
}

/**
 * The dimmed page below the bar, with the panel of the open filter. It is a modal, since on Android a view outside its
 * parent can't be scrolled, and the list behind the panel would scroll instead.
 */
export function BelowBar({ onClose, children }: BelowBarProps) {
  const edge = useRef<View>(null);
  const [top, setTop] = useState(0);
  useLayoutEffect(
    // Not `measureInWindow`, which leaves out Android's status bar: the modal covers that, too.
    () => edge.current?.measure((_x, _y, _width, _height, _pageX, pageY) => setTop(pageY)),
    [],
  );
  return (
    <>
      <View ref={edge} collapsable={false} style={styles.edge} />
      <Overlay visible animationType="none" onRequestClose={onClose}>
        <Mask label="关闭筛选" onPress={onClose} />
        <View style={[styles.page, { marginTop: top }]}>{children}</View>
      </Overlay>
    </>
  );
}

const styles = StyleSheet.create({
  edge: { position: 'absolute', bottom: 0, width: 1, height: 0 },
  page: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.1)', pointerEvents: 'box-none' },
});

import { useEffect, useEffectEvent, useState } from 'react';
import { Modal, StyleSheet, View } from 'react-native';
import { addWindow } from '@/platform/browserHistory';
import type { Window as PhoneWindow } from './Window';

/**
 * Browsers stack modals in the order in which they were mounted, not opened. A new key for every opening remounts it on
 * top.
 */
export const Window: typeof PhoneWindow = ({ visible = false, onRequestClose, children, ...rest }) => {
  const [opening, setOpening] = useState({ visible, count: 0 });
  if (visible !== opening.visible) setOpening({ visible, count: opening.count + (visible ? 1 : 0) });
  const requestClose = useEffectEvent(onRequestClose);
  useEffect(() => (visible ? addWindow(() => requestClose()) : undefined), [visible]);
  return (
    <Modal key={opening.count} transparent visible={visible} onRequestClose={onRequestClose} {...rest}>
      {/* gets the focus when the modal opens; otherwise the first scrollable text or button would show a focus ring */}
      <View tabIndex={-1} style={styles.content}>
        {children}
      </View>
    </Modal>
  );
};

const styles = StyleSheet.create({ content: { flex: 1, outlineWidth: 0, outlineStyle: 'solid' } });

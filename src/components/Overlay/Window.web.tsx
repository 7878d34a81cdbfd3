import { useEffect, useEffectEvent, useState } from 'react';
import { Modal, StyleSheet, View } from 'react-native';
import { addWindow } from '@/platform/browserHistory';
import type { Window as PhoneWindow } from './Window';

/** A browser stacks modals as they were mounted, not as they open: a new one for every opening comes on top. */
export const Window: typeof PhoneWindow = ({ visible = false, onRequestClose, children, ...rest }) => {
  const [opening, setOpening] = useState({ visible, count: 0 });
  if (visible !== opening.visible) setOpening({ visible, count: opening.count + (visible ? 1 : 0) });
  const requestClose = useEffectEvent(onRequestClose);
  useEffect(() => (visible ? addWindow(() => requestClose()) : undefined), [visible]);
  return (
    <Modal key={opening.count} transparent visible={visible} onRequestClose={onRequestClose} {...rest}>
      {/* takes the focus at the opening, which would else frame the first text that scrolls, or the first button */}
      <View tabIndex={-1} style={styles.content}>
        {children}
      </View>
    </Modal>
  );
};

const styles = StyleSheet.create({ content: { flex: 1, outlineWidth: 0, outlineStyle: 'solid' } });

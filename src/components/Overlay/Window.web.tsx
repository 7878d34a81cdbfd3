import { useEffect, useState } from 'react';
import { Modal } from 'react-native';
import { onBackKey } from '@/platform/backKey';
import type { Window as PhoneWindow } from './Window';

/** A browser stacks modals as they were mounted, not as they open: a new one for every opening comes on top. */
export const Window: typeof PhoneWindow = ({ visible = false, onRequestClose, ...rest }) => {
  const [opening, setOpening] = useState({ visible, count: 0 });
  if (visible !== opening.visible) setOpening({ visible, count: opening.count + (visible ? 1 : 0) });
  useEffect(() => {
    if (!visible) return undefined;
    return onBackKey(() => {
      onRequestClose();
      return true;
    });
  }, [visible, onRequestClose]);
  return <Modal key={opening.count} transparent visible={visible} onRequestClose={onRequestClose} {...rest} />;
};

import type { ReactNode } from 'react';
import { Modal, type ModalProps } from 'react-native';

export interface WindowProps extends Omit<ModalProps, 'onRequestClose'> {
  /** The phone's back key; Escape and the back button in a browser. */
  onRequestClose: () => void;
}

/** A window over the whole screen, status bar included. */
export const Window = (props: WindowProps): ReactNode => (
  <Modal transparent statusBarTranslucent navigationBarTranslucent {...props} />
);

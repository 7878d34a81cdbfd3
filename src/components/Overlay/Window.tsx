import type { ReactNode } from 'react';
import { Modal, type ModalProps } from 'react-native';

export interface WindowProps extends Omit<ModalProps, 'onRequestClose'> {
  /** Called at the phone's back key; in a browser at Escape and the back button. */
  onRequestClose: () => void;
}

/** A modal over the whole screen, including the status bar. */
export const Window = (props: WindowProps): ReactNode => (
  <Modal transparent statusBarTranslucent navigationBarTranslucent {...props} />
);

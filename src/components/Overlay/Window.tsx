import type { ReactNode } from 'react';
import { Modal, type ModalProps } from 'react-native';

/** A window over the whole screen, status bar included. */
export const Window = (props: ModalProps): ReactNode => (
  <Modal transparent statusBarTranslucent navigationBarTranslucent {...props} />
);

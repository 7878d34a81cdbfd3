/*
 * Maps a flat set of texts and callbacks onto a CustomAlert with a cancel button and a destructive
 * confirm button. The parent owns visible and config, and learns through onClose that the alert
 * wants to close.
 */
import { CustomAlert } from '@/components/CustomAlert';

export interface LocalConfirmConfig {
  title: string;
  message: string;
  confirmButtonText: string;
  cancelButtonText: string;
  /** The dialog closes at once, without waiting for it. */
  onConfirm?: () => void;
  onCancel?: () => void;
}

interface LocalConfirmModalProps {
  visible: boolean;
  config?: LocalConfirmConfig | null;
  onClose: () => void;
}

/** Asks for confirmation before something is deleted. */
export function LocalConfirmModal({ visible, config, onClose }: LocalConfirmModalProps) {
  // Without a config nothing is rendered, even if visible is true, so the alert has its texts
  // whenever it is mounted.
  if (!config) return null;
  const { title, message, confirmButtonText, cancelButtonText, onConfirm, onCancel } = config;
  return (
    <CustomAlert
      visible={visible}
      onClose={onClose}
      config={{
        title,
        content: message,
        buttons: [
          { text: cancelButtonText, style: 'cancel', onPress: onCancel },
          { text: confirmButtonText, style: 'destructive', onPress: () => onConfirm?.() },
        ],
      }}
    />
  );
}

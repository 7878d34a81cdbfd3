import { create } from 'zustand';
import {
  AlertDialog,
  CustomAlert,
  type CustomAlertButton,
  type CustomAlertConfig,
  type OpenAlert,
} from './CustomAlert';

export { CustomAlert, type CustomAlertButton, type CustomAlertConfig };

/** The open alerts, the newest last. The last one that was closed stays here while it fades out. */
const useAlertStore = create<{ visible: boolean; alerts: readonly OpenAlert[] }>(() => ({
  visible: false,
  alerts: [],
}));

let lastId = 0;

/**
 * Opens the app's only dialog. An alert that is already open comes back after this one, so that no question is lost to
 * news that happens to arrive. Resolves when this alert is closed: by a button (after its action) or by the back key.
 */
export function customAlert(config: CustomAlertConfig): Promise<void> {
  return new Promise((resolve) => {
    lastId += 1;
    const id = lastId;
    const onClose = () => {
      closeAlert(id);
      resolve();
    };
    useAlertStore.setState(({ visible, alerts }) => ({
      visible: true,
      alerts: [...(visible ? alerts : []), { id, config, onClose }],
    }));
  });
}

const closeAlert = (id: number) =>
  useAlertStore.setState(({ alerts }) => {
    const others = alerts.filter((alert) => alert.id !== id);
    return others.length > 0 ? { alerts: others } : { visible: false };
  });

/** Closes all open alerts, because their pages have been closed. */
export function dismissCustomAlert(): void {
  for (const { onClose } of useAlertStore.getState().alerts) onClose();
}

/** Renders the dialog that `customAlert` opens. Mount it once, above the navigator. */
export const GlobalCustomAlert = () => <AlertDialog {...useAlertStore()} />;

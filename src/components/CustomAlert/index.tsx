import { create } from 'zustand';
import { CustomAlert, type CustomAlertButton, type CustomAlertConfig } from './CustomAlert';

export { CustomAlert, type CustomAlertButton, type CustomAlertConfig };

interface OpenAlert {
  id: number;
  config: CustomAlertConfig;
  resolve: () => void;
}

/** Keeps the last alert while it fades out. */
const useAlertStore = create<{ visible: boolean; alert: OpenAlert | null }>(() => ({ visible: false, alert: null }));

let lastId = 0;

/**
 * Opens the app's only dialog and replaces the one that is open. Resolves when this dialog is closed: by a button
 * (after its action), by the back key, or by another dialog.
 */
export function customAlert(config: CustomAlertConfig): Promise<void> {
  return new Promise((resolve) => {
    const replaced = useAlertStore.getState().alert;
    lastId += 1;
    useAlertStore.setState({ visible: true, alert: { id: lastId, config, resolve } });
    replaced?.resolve();
  });
}

function closeAlert({ id, resolve }: OpenAlert) {
  // The button's action may have opened another dialog, which must stay open.
  if (useAlertStore.getState().alert?.id === id) useAlertStore.setState({ visible: false });
  resolve();
}

/** Closes the open dialog, if any, because its page has been closed. */
export function dismissCustomAlert(): void {
  const { visible, alert } = useAlertStore.getState();
  if (visible && alert) closeAlert(alert);
}

/** Renders the dialog that `customAlert` opens. Mount it once, above the navigator. */
export function GlobalCustomAlert() {
  const { visible, alert } = useAlertStore();
  if (!alert) return null;
  return <CustomAlert visible={visible} config={alert.config} configId={alert.id} onClose={() => closeAlert(alert)} />;
}

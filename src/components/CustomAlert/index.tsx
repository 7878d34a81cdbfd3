import { create } from 'zustand';
import { CustomAlert, type CustomAlertButton, type CustomAlertConfig } from './CustomAlert';

export { CustomAlert, type CustomAlertButton, type CustomAlertConfig };

interface OpenAlert {
  id: number;
  config: CustomAlertConfig;
  resolve: () => void;
}

/** The last alert stays here while it fades out. */
const useAlertStore = create<{ visible: boolean; alert: OpenAlert | null }>(() => ({ visible: false, alert: null }));

let lastId = 0;

/**
 * Opens the app's one dialog, in place of the one that shows. The promise resolves when this dialog has gone: closed by
 * a button (after its action), by the back key, or replaced by another.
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
  // The pressed button's action may have opened the next dialog, which must stay.
  if (useAlertStore.getState().alert?.id === id) useAlertStore.setState({ visible: false });
  resolve();
}

/** Closes the dialog that shows, if any, because the page it belongs to has gone. */
export function dismissCustomAlert(): void {
  const { visible, alert } = useAlertStore.getState();
  if (visible && alert) closeAlert(alert);
}

/** Renders what `customAlert` opens; mounted once, above the navigator. */
export function GlobalCustomAlert() {
  const { visible, alert } = useAlertStore();
  if (!alert) return null;
  return <CustomAlert visible={visible} config={alert.config} configId={alert.id} onClose={() => closeAlert(alert)} />;
}

import { ERROR_RECORDING_STORAGE_KEY } from '@/config/storageKeys';
import { storage } from '@/platform/storage';

let isRecording = true;
let hydration: Promise<void> | undefined;

/** When off, this phone reports no errors, whatever the server's configuration says. */
export const getSentryRecordingEnabled = (): boolean => isRecording;

export function setSentryRecordingEnabled(enabled: boolean): void {
  isRecording = enabled;
  storage
    .setItem(ERROR_RECORDING_STORAGE_KEY, enabled ? '1' : '0')
    .catch((error) => console.warn('[Sentry] The recording switch was not kept:', error));
}

/** Loads the stored switch, once. */
export function hydrateSentryRecordingFromStorage(): Promise<void> {
  hydration ??= storage.getItem(ERROR_RECORDING_STORAGE_KEY).then(
    (stored) => {
      if (stored === '0') isRecording = false;
    },
    () => {}, // stays on, the default
  );
  return hydration;
}

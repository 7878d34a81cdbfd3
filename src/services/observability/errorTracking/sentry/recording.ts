import { ERROR_RECORDING_STORAGE_KEY } from '@/config/storageKeys';
import { storage } from '@/platform/storage';

let isRecording = true;
let hydration: Promise<void> | undefined;

/** Off, this phone reports nothing, whatever the server asks for. */
export const getSentryRecordingEnabled = (): boolean => isRecording;

export function setSentryRecordingEnabled(enabled: boolean): void {
  isRecording = enabled;
  storage
    .setItem(ERROR_RECORDING_STORAGE_KEY, enabled ? '1' : '0')
    .catch((error) => console.warn('[Sentry] The recording switch was not kept:', error));
}

/** Takes over the switch of the last run, once. */
export function hydrateSentryRecordingFromStorage(): Promise<void> {
  hydration ??= storage.getItem(ERROR_RECORDING_STORAGE_KEY).then(
    (stored) => {
      if (stored === '0') isRecording = false;
    },
    () => {}, // on, as for everybody
  );
  return hydration;
}

import { useEffect, useSyncExternalStore } from 'react';
import { ERROR_RECORDING_STORAGE_KEY } from '@/config/storageKeys';
import { storage } from '@/platform/storage';
import { createEvent } from '@/utils/event';

let isRecording = true;
/** Whether it was set in this run of the app; the stored value is older then. */
let isSet = false;
let hydration: Promise<void> | undefined;
const changes = createEvent();

/** When off, this phone reports no errors, whatever the server's configuration says. */
export const getSentryRecordingEnabled = (): boolean => isRecording;

export const subscribeSentryRecording = changes.on;

/** Without `persist` the switch holds until the app is closed. */
export function setSentryRecordingEnabled(enabled: boolean, { persist = true } = {}): void {
  isSet = true;
  change(enabled);
  if (!persist) return;
  storage
    .setItem(ERROR_RECORDING_STORAGE_KEY, enabled ? '1' : '0')
    .catch((error) => console.warn('[Sentry] The recording switch was not kept:', error));
}

/** Loads the stored switch, once. */
export function hydrateSentryRecordingFromStorage(): Promise<void> {
  hydration ??= storage.getItem(ERROR_RECORDING_STORAGE_KEY).then(
    (stored) => {
      if (stored === '0' && !isSet) change(false);
    },
    () => {}, // stays on, the default
  );
  return hydration;
}

function change(enabled: boolean): void {
  if (enabled === isRecording) return;
  isRecording = enabled;
  changes.emit();
}

/** The switch for a settings page. */
export function useSentryRecording() {
  const recordingEnabled = useSyncExternalStore(subscribeSentryRecording, getSentryRecordingEnabled);
  useEffect(() => void hydrateSentryRecordingFromStorage(), []);
  return { recordingEnabled, setRecordingEnabled: setSentryRecordingEnabled };
}

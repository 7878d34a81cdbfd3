/*
 * Starts and stops Sentry and decides what may leave the phone. Starting restores the recording
 * switch, initializes the client, writes the build context and then connects the sources of
 * reports. Error events go through `beforeSend`, transactions and sessions through filters of
 * their own, and all three ask the switch at the time of sending, so turning it off works without
 * a restart.
 */
import * as Sentry from '@sentry/react-native';
import {
  ANDROID_CODE,
  APP_VERSION,
  APPLICATION_ID,
  CURRENT_ENV,
  CURRENT_VERSION,
  IOS_CODE,
} from '@/config/buildSettings';
import { shareUnhandledRejections } from '@/platform/uncaughtErrors';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { getSentryRecordingEnabled, hydrateSentryRecordingFromStorage } from '../recording';
import { writeBuildContext } from './contexts';
import { isWithinFingerprintLimit } from './fingerprintLimit';
import { connectReports } from './reports';
import { sanitizeEvent } from './sanitizeEvent';

export { captureException } from '@sentry/react-native';
export { writeContexts } from './contexts';

type EnvelopeItem = readonly [{ type?: string }, unknown];

let disconnect: Remover | undefined;

/** Reports failures to the project that the address names. */
export async function startTracking(dsn: string): Promise<void> {
  // Must come before `init`: otherwise the first events could be sent although recording was
  // switched off in the last run.
  await hydrateSentryRecordingFromStorage();
  Sentry.init({
    dsn,
    enableAutoSessionTracking: true,
    sampleRate: 0.95,
    tracesSampleRate: 0.1,
    environment: CURRENT_ENV,
    release: releaseName(),
    debug: false,
    beforeSend,
    beforeSendTransaction: (event) => (getSentryRecordingEnabled() ? event : null),
  });
  Sentry.getClient()?.on('beforeEnvelope', (envelope) => {
    const items = envelope[1] as EnvelopeItem[];
    // Sessions don't pass through `beforeSend`. The array is changed in place because the client
    // goes on to send this same envelope.
    if (!getSentryRecordingEnabled()) items.splice(0, items.length, ...items.filter((item) => !isSession(item)));
  });
  writeBuildContext();
  disconnect = removerOf([shareUnhandledRejections(Sentry.captureException), connectReports()]);
}

export async function stopTracking(): Promise<void> {
  disconnect?.();
  await Sentry.close();
}

function beforeSend(event: Sentry.ErrorEvent): Sentry.ErrorEvent | null {
  if (!getSentryRecordingEnabled()) return null;
  try {
    // Runs before the limit, so an event that can't be sanitized uses up none of its fingerprint's
    // 20 places.
    const sanitized = sanitizeEvent(event);
    return isWithinFingerprintLimit(event.fingerprint) ? sanitized : null;
  } catch (error) {
    console.error('[Sentry beforeSend] error:', error);
    return null; // it may still hold secrets
  }
}

/** The start of each run of the app, which the client reports by itself. */
const isSession = ([header]: EnvelopeItem) => header.type === 'session' || header.type === 'sessions';

/** The application, its version and its build, as the service groups reports by them. */
function releaseName(): string | undefined {
  const version = CURRENT_VERSION || APP_VERSION;
  const code = IOS_CODE || ANDROID_CODE;
  return version ? `${APPLICATION_ID}@${version}${code ? `+${code}` : ''}` : undefined;
}

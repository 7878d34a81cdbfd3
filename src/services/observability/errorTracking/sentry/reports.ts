/*
 * Plugs the Sentry reporters into the HTTP client's diagnostics and the socket reporter hook, and
 * bundles the removers of these connections into one. It also starts following returns to the
 * foreground, because the classification of slow requests reads the time of the last one; without
 * that no request would count as part of a foreground burst.
 */
import { setSocketReporter } from '@/services/realtime/socketReports';
import { connectDiagnostics } from '@/services/transport/diagnosticTools';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { bumpHttp5xxAggregate, reportHttp4xxStatus, reportHttpTransportFailure } from './httpReports';
import { reportHttpSlowCompleted, reportHttpSlowInFlight, reportHttpSlowStuck } from './slowReports';
import { followForegroundResumes } from './slowRequest';
import { sentrySocketReporter } from './socketReporter';

/** Connects the HTTP client and the live channels to error tracking. Without it their reports are dropped. */
export function connectReports(): Remover {
  return removerOf([
    followForegroundResumes(),
    connectDiagnostics({
      reportHttpSlowInFlight,
      reportHttpSlowStuck,
      reportHttpSlowCompleted,
      reportHttp4xxStatus,
      bumpHttp5xxAggregate,
      reportHttpTransportFailure,
    }),
    setSocketReporter(sentrySocketReporter),
  ]);
}

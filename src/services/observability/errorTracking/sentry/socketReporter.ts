/*
 * Sends the reports of the live channels to Sentry. Errors are throttled under the key that comes
 * with them; a channel given up after too many retries also needs the network slot that it shares
 * with HTTP failures.
 */
import { addBreadcrumb, captureException } from '@sentry/react-native';
import type { SocketReporter } from '@/services/realtime/socketReports';
import { captureThrottledException, tryConsumePrimaryAndNetClusterSlots } from './throttle';

export const sentrySocketReporter: SocketReporter = {
  addBreadcrumb: (breadcrumb) => addBreadcrumb({ category: 'websocket', ...breadcrumb }),
  captureException: captureThrottledException,
  captureAbandonMaxRetries(channel) {
    // The key names the channel, yet when one outage ends two channels within ten minutes, the
    // first makes an issue and the second leaves only a breadcrumb.
    const outcome = tryConsumePrimaryAndNetClusterSlots(`abandon:${channel}`);
    if (outcome === 'ok') {
      captureException(new Error('WebSocket abandoned after max retries'), {
        tags: { ws_channel: channel, ws_phase: 'abandon_max_retries' },
        fingerprint: ['ws', 'abandon_max_retries', channel],
      });
      return;
    }
    const message =
      outcome === 'primary_blocked' ? 'ws_abandon_max_retries_throttled' : 'ws_abandon_suppressed_net_offline_cluster';
    addBreadcrumb({ category: 'websocket', message, level: 'info', data: { ws_channel: channel } });
  },
};

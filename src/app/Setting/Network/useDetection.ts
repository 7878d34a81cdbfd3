import { useEffect, useRef, useState } from 'react';
import { Toast } from '@/components/Toast';
import { getNetworkState, type NetworkState, onNetworkChange } from '@/platform/network';
import { LogManager } from '@/services/observability/clientLog';
import { type HeartbeatDetail, triggerImmediateHeartbeatWithDetail } from '@/services/realtime/heartbeat';
import { getLoginToken } from '@/services/servers/serverProbe';
import { getApiUrl } from '@/services/transport/chosenServer';
import { sleepMs } from '@/utils/sleep';
import {
  NETWORK_DIAGNOSTIC_HTTP_TIMEOUT_HINT,
  NETWORK_DIAGNOSTIC_PROBE_TIMEOUT_MS,
  NETWORK_DIAGNOSTIC_WS_TIMEOUT_HINT,
} from './constants';
import {
  type NotificationWsProbeResult,
  type NotificationWsProbeStatus,
  probeNotificationWebSocket,
} from './notificationWsProbe';
import { probeServerList, type ServerProbeItem } from './probeAvailableServers';

/** Minimum time, so that the user can see that a detection has run. */
const SHORTEST_DETECTION_MS = 1000;

export interface Findings {
  heartbeat: HeartbeatDetail;
  notification: NotificationWsProbeResult;
}

interface ServerList {
  reload: () => Promise<ServerProbeItem[]>;
  setServers: (servers: ServerProbeItem[]) => void;
}

/** Runs one detection at a time, on separate connections. Unmounting the screen aborts it silently. */
export function useDetection({ reload, setServers }: ServerList) {
  const [isDetecting, setDetecting] = useState(false);
  const [findings, setFindings] = useState<Findings>();
  const [notificationStatus, setNotificationStatus] = useState<NotificationWsProbeStatus>('idle');
  const running = useRef<AbortController>(undefined);
  useEffect(() => () => running.current?.abort(), []);

  const detect = async () => {
    running.current = new AbortController();
    const { signal } = running.current;
    const start = Date.now();
    setDetecting(true);
    try {
      const notification = probeNotificationWebSocket(signal, setNotificationStatus);
      const servers = await reload();
      const heartbeat = triggerImmediateHeartbeatWithDetail(NETWORK_DIAGNOSTIC_PROBE_TIMEOUT_MS);
      if (await getLoginToken()) await heartbeat; // the heartbeat may refresh the token, which the probes need
      const found = {
        servers: await probeServerList(servers, signal, setServers),
        heartbeat: await heartbeat,
        notification: await notification,
      };
      if (signal.aborted) return;
      setFindings(found);
      await record(found, Date.now() - start);
      tellTimeouts(found);
    } catch (error) {
      console.warn('[网络检测] The detection ended early:', error);
    } finally {
      await sleepMs(start + SHORTEST_DETECTION_MS - Date.now());
      setDetecting(false);
    }
  };
  return { isDetecting, findings, notificationStatus, detect };
}

async function record({ servers, heartbeat, notification }: Findings & { servers: ServerProbeItem[] }, took: number) {
  const [{ baseUrl }, token, network] = await Promise.all([
    getApiUrl(),
    getLoginToken(),
    getNetworkState().catch(() => null),
  ]);
  const { ok: isOnline, ...beat } = heartbeat;
  LogManager.userAction('网络检测完成', {
    action: 'query',
    method: 'networkDiagnostic',
    pageName: 'NetworkDiagnostic',
    response: {
      network,
      heartbeat: { isOnline, ...beat },
      notificationWebSocket: { ...notification, timedOut: notification.status === 'timeout' },
      baseUrl,
      hasLoginToken: Boolean(token),
      availableServers: servers,
    },
    responseTime: took,
  });
}

function tellTimeouts({ heartbeat, notification }: Findings) {
  const hints = [
    heartbeat.timedOut && NETWORK_DIAGNOSTIC_HTTP_TIMEOUT_HINT,
    notification.status === 'timeout' && NETWORK_DIAGNOSTIC_WS_TIMEOUT_HINT,
  ].filter(Boolean);
  if (hints.length > 0) Toast.fail(hints.join('\n'), 3);
}

/** The network state reported by the phone, kept up to date. */
export function useNetworkState(): NetworkState | undefined {
  const [network, setNetwork] = useState<NetworkState>();
  useEffect(() => {
    getNetworkState().then(setNetwork, (error) => console.warn('[网络检测] The phone names no network:', error));
    return onNetworkChange(setNetwork);
  }, []);
  return network;
}

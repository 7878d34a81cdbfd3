import { useEffect, useEffectEvent, useRef } from 'react';
import { getNetworkState, type NetworkState, onNetworkChange } from '@/platform/network';
import { useAppStore } from '@/stores/app';

const isNetworkReachable = ({ isConnected, isInternetReachable }: NetworkState) =>
  isConnected && isInternetReachable !== false;

/** The retry interval while the system configuration is missing. */
const LOGIN_SYSTEM_CONFIG_RETRY_MS = 10_000;
/** A recovery triggers several events at the same moment. */
const THROTTLE_MS = 2000;

/**
 * Retries the request for the system configuration, which the login page needs, at intervals and whenever the network
 * is back. `onRecovered` should request whatever else is missing.
 */
export function useRecovery({ onRecovered }: { onRecovered: () => void }) {
  const hasConfig = useAppStore(({ systemConfig }) => systemConfig.fetchTime !== undefined);
  const isOnline = useAppStore(({ heartbeatStatus }) => heartbeatStatus.isOnline);
  const lastRetryAt = useRef(0);

  const retrySystemConfig = useEffectEvent(() => {
    if (hasConfig || Date.now() - lastRetryAt.current < THROTTLE_MS) return;
    lastRetryAt.current = Date.now();
    void useAppStore.getState().getSystemConfigHandle('always');
  });

  const recover = useEffectEvent(onRecovered);
  useEffect(() => {
    if (hasConfig) {
      recover(); // the server answers
      return undefined;
    }
    const timer = setInterval(() => retrySystemConfig(), LOGIN_SYSTEM_CONFIG_RETRY_MS);
    return () => clearInterval(timer);
  }, [hasConfig]);

  useEffect(() => {
    if (isOnline) retrySystemConfig();
  }, [isOnline]);

  const onNetwork = useEffectEvent(() => {
    retrySystemConfig();
    onRecovered();
  });
  useEffect(() => {
    let last: NetworkState | undefined;
    getNetworkState().then(
      (state) => {
        last ??= state;
      },
      (error) => console.warn('The state of the network is unknown:', error),
    );
    return onNetworkChange((state) => {
      if (last && !isNetworkReachable(last) && isNetworkReachable(state)) onNetwork();
      last = state;
    });
  }, []);
}

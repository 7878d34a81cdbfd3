/*
 * Keeps a phone position in React state and renews it when the network is reported as online.
 * Network reports reach `onNetwork`, which starts `refresh`; that allows one run at a time and
 * turns failures into an `error` text. `locate` does the actual steps in order, permission, cached
 * position, fresh position, and reports each through `change` as soon as it is known. A screen can
 * therefore show the cached position while the fresh one is pending.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { withTimeout } from '@/utils/withTimeout';
import {
  Accuracy,
  getCurrentPosition,
  getLastKnownPosition,
  type Position,
  requestLocationPermission,
} from './location';
import { getNetworkState, type NetworkState, onNetworkChange } from './network';

interface LocationOptions {
  /**
   * Limits only the fresh position request; the time a user takes to answer the permission dialog
   * doesn't count.
   */
  timeoutMs?: number;
  /** Limits in ms and metres for the phone's cached position. */
  cacheAgeMs?: number;
  minimumAccuracy?: number;
  accuracy?: Accuracy;
  timeInterval?: number;
}

interface LocationState {
  /** The latest position; kept when a later request fails. */
  location: Position | null;
  /** The phone's cached position, if recent and accurate enough. */
  locationCached: Position | null;
  /**
   * A text for the user, cleared when the next run starts.
   */
  error: string | null;
  isLoading: boolean;
  /** Null until the permission was requested. */
  isPermissionGranted: boolean | null;
}

const unknown: LocationState = {
  location: null,
  locationCached: null,
  error: null,
  isLoading: false,
  isPermissionGranted: null,
};

/** The phone's position, requested whenever the phone goes online. */
export function useLocation(options: LocationOptions = {}) {
  const [state, setState] = useState(unknown);
  const [networkState, setNetworkState] = useState<NetworkState | null>(null);
  // Merges into the current state rather than the rendered one, so that several changes in a row
  // don't undo each other.
  const change = (changes: Partial<LocationState>) => setState((current) => ({ ...current, ...changes }));
  // A ref, because a second call must see the new value at once, before any render.
  const running = useRef(false);

  // Never rejects, so callers may ignore the promise. A call during a run resolves immediately and
  // doesn't wait for that run.
  const refresh = async () => {
    if (running.current) return;
    running.current = true;
    change({ isLoading: true, error: null });
    try {
      await locate(options, change);
    } catch (error) {
      console.warn('[location]', error);
      // An error with an empty message also gets the general text.
      change({ error: (error instanceof Error && error.message) || '获取位置信息失败' });
    }
    // Reached after success and failure alike, since the catch block doesn't rethrow; otherwise
    // one failure would block later runs.
    running.current = false;
    change({ isLoading: false });
  };

  // An effect event sees the `options` of the latest render, although the effect below subscribes
  // only once.
  const onNetwork = useEffectEvent((network: NetworkState) => {
    setNetworkState(network);
    // Each report of an online state counts, not just the change from offline: moving from Wi-Fi
    // to cellular requests a new position too.
    if (isOnline(network)) void refresh();
  });
  useEffect(() => {
    // A listener reports only changes, so the state at mount is asked for separately.
    getNetworkState().then(onNetwork, (error) => console.warn('[location] network state:', error));
    return onNetworkChange(onNetwork);
  }, []);

  return { ...state, refresh, networkState, isNetworkAvailable: networkState !== null && isOnline(networkState) };
}

/**
 * Reachability that is still undetermined counts as offline.
 */
const isOnline = ({ isConnected, isInternetReachable }: NetworkState) => isConnected && isInternetReachable === true;

async function locate(options: LocationOptions, change: (changes: Partial<LocationState>) => void) {
  const { timeoutMs = 60_000, cacheAgeMs = 300_000, minimumAccuracy = 100 } = options;
  const isPermissionGranted = await requestLocationPermission();
  // Set before the throw, so that a refusal shows up both as `false` here and as the error text.
  change({ isPermissionGranted });
  if (!isPermissionGranted) throw new Error('用户未授予定位权限');
  const cached = await getLastKnownPosition({ maxAge: cacheAgeMs, requiredAccuracy: minimumAccuracy });
  if (cached) change({ locationCached: cached });
  const { accuracy = Accuracy.Balanced, timeInterval = 10_000 } = options;
  const location = await withTimeout(
    getCurrentPosition({ accuracy, timeInterval }),
    timeoutMs,
    `定位超时 (${timeoutMs}ms)`,
  );
  // Reached only on success, which is why an older position outlives a failed request.
  change({ location });
}

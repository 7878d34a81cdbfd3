import * as Network from 'expo-network';
import type { Remover } from '@/utils/types';

export interface NetworkState {
  isConnected: boolean;
  /** null while the phone doesn't know. */
  isInternetReachable: boolean | null;
  /** "WIFI", "CELLULAR", "NONE" ...; a browser only knows "UNKNOWN" and "NONE". */
  type: string;
}

export const getNetworkState = async (): Promise<NetworkState> => toNetworkState(await Network.getNetworkStateAsync());

/** The phone also reports changes of the signal strength; the handler is only called when the state has changed. */
export function onNetworkChange(handler: (state: NetworkState) => void): Remover {
  let last = '';
  const subscription = Network.addNetworkStateListener((reported) => {
    const state = toNetworkState(reported);
    const text = JSON.stringify(state);
    if (text === last) return;
    last = text;
    handler(state);
  });
  return () => subscription.remove();
}

const toNetworkState = ({ isConnected, isInternetReachable, type }: Network.NetworkState): NetworkState => ({
  isConnected: isConnected ?? false,
  isInternetReachable: isInternetReachable ?? null,
  type: type ?? 'UNKNOWN',
});

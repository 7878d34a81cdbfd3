import { useSyncExternalStore } from 'react';
import { startUrlTest } from '@/services/servers/speedTest';
import { isSpeedTestInProgress, onSpeedTestChange } from '@/services/servers/speedTestSession';

const startTest = () => startUrlTest();

/** The speed test of the servers: whether one runs, whoever has started it, and the way to start one. */
export function useUrlSpeedTest() {
  const isLoading = useSyncExternalStore(onSpeedTestChange, isSpeedTestInProgress);
  return { isLoading, startTest };
}

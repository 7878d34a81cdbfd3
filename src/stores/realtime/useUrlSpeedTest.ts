import { useSyncExternalStore } from 'react';
import { startUrlTest } from '@/services/servers/speedTest';
import { isSpeedTestInProgress, onSpeedTestChange } from '@/services/servers/speedTestSession';

const startTest = () => startUrlTest();

/** Whether a speed test of the servers is running, and a function to start one. */
export function useUrlSpeedTest() {
  const isLoading = useSyncExternalStore(onSpeedTestChange, isSpeedTestInProgress);
  return { isLoading, startTest };
}

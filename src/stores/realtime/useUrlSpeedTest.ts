import { useEffect, useSyncExternalStore } from 'react';
import { startUrlTest } from '@/services/servers/speedTest';
import { isSpeedTestInProgress, onSpeedTestChange } from '@/services/servers/speedTestSession';

const startTest = () => startUrlTest();

/** Whether a speed test of the servers is running, and a function to start one. `autoTest` starts one at once. */
export function useUrlSpeedTest({ autoTest = false } = {}) {
  useEffect(() => {
    if (autoTest) void startTest();
  }, [autoTest]);
  const isLoading = useSyncExternalStore(onSpeedTestChange, isSpeedTestInProgress);
  return { isLoading, startTest };
}

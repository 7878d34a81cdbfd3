import { isDevOrTestApp } from '@/config/buildSettings';
import { setRecordingActive } from '@/services/observability/debugConsole';
import { applySentryFromSystemVariable, applySentryUserContext } from '@/services/observability/errorTracking';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type { Remover } from '@/utils/types';

/**
 * Turns error tracking (Sentry) on and off with the system configuration. Call it before the stored configuration is
 * restored, so that errors during the start are reported, too.
 */
export const followErrorTracking = (): Remover =>
  useAppStore.subscribe(({ systemConfig }, previous) => {
    if (systemConfig !== previous.systemConfig) applySentryFromSystemVariable(systemConfig.systemVariable);
  });

/** Adds the user to error reports. */
export function describeTrackedUser(): Remover {
  const describe = () => {
    const { userInfo } = useAppStore.getState();
    const isKnown = userInfo.username || !useGlobalStore.getState().loginStatus; // or it is still loading
    if (isKnown) applySentryUserContext(userInfo);
  };
  describe();
  return useAppStore.subscribe(({ userInfo }, previous) => {
    if (userInfo !== previous.userInfo) describe();
  });
}

/** In an app for customers, the debug console records only while its hidden switch is on. */
export const followDebugSwitch = (): Remover =>
  useAppStore.subscribe(({ showDebugByUser }) => setRecordingActive(isDevOrTestApp || showDebugByUser));

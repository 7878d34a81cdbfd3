import { isDevOrTestApp } from '@/config/buildSettings';
import { setRecordingActive } from '@/services/observability/debugConsole';
import { applySentryFromSystemVariable, applySentryUserContext } from '@/services/observability/errorTracking';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type { Remover } from '@/utils/types';

/**
 * Reports failures while the configuration asks for it. Call it before the stored configuration is restored: that one
 * decides about the failures of the start.
 */
export const followErrorTracking = (): Remover =>
  useAppStore.subscribe(({ systemConfig }, previous) => {
    if (systemConfig !== previous.systemConfig) applySentryFromSystemVariable(systemConfig.systemVariable);
  });

/** Tells with each report whom it concerns. */
export function describeTrackedUser(): Remover {
  const describe = () => {
    const { userInfo } = useAppStore.getState();
    const isKnown = userInfo.username || !useGlobalStore.getState().loginStatus; // else the profile is on its way
    if (isKnown) applySentryUserContext(userInfo);
  };
  describe();
  return useAppStore.subscribe(({ userInfo }, previous) => {
    if (userInfo !== previous.userInfo) describe();
  });
}

/** In an app for customers the debug console records only while its hidden switch is on. */
export const followDebugSwitch = (): Remover =>
  useAppStore.subscribe(({ showDebugByUser }) => setRecordingActive(isDevOrTestApp || showDebugByUser));

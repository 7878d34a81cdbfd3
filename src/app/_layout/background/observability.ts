import { isDevOrTestApp } from '@/config/buildSettings';
import { setRecordingActive } from '@/services/observability/debugConsole';
import { applySentryFromSystemVariable, applySentryUserContext } from '@/services/observability/errorTracking';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type { Remover } from '@/utils/types';

/** Reports failures while the server's configuration asks for it, with the user whom they concern. */
export function followErrorTracking(): Remover {
  const describeUser = () => {
    const { userInfo } = useAppStore.getState();
    const isKnown = userInfo.username || !useGlobalStore.getState().loginStatus; // else the profile is on its way
    if (isKnown) applySentryUserContext(userInfo);
  };
  const configure = () => applySentryFromSystemVariable(useAppStore.getState().systemConfig.systemVariable);
  describeUser();
  configure();
  return useAppStore.subscribe((state, previous) => {
    if (state.userInfo !== previous.userInfo) describeUser();
    if (state.systemConfig !== previous.systemConfig) configure();
  });
}

/** In an app for customers the debug console records only while its hidden switch is on. */
export const followDebugSwitch = (): Remover =>
  useAppStore.subscribe(({ showDebugByUser }) => setRecordingActive(isDevOrTestApp || showDebugByUser));

import { Toast } from '@/components/Toast';
import { isDevOrTestApp } from '@/config/buildSettings';
import { onAppStateChange } from '@/platform/appState';
import { connectServerCoordinator, resetUrlSpeedTestCoordinatorState } from '@/services/servers/coordinator';
import { startUrlTest } from '@/services/servers/speedTest';
import { abortActiveSpeedTestProbes, isSpeedTestInProgress } from '@/services/servers/speedTestSession';
import { endingFinished } from '@/services/session';
import {
  followServerOfOtherTabs,
  getAvailableServers,
  onServerChange,
  type ServerChange,
} from '@/services/transport/chosenServer';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { loadStartData } from './login';

/** Runs the speed test at the start, on each return to the app, and when the list of servers changes. */
export function followServers(): Remover {
  const stop = removerOf([
    connectServerCoordinator(),
    onAppStateChange((next) => {
      if (next === 'active') testServers();
      else abortActiveSpeedTestProbes(); // timers pause in the background, so good servers would time out
    }),
    followServerList(),
    followServerOfOtherTabs(),
    useGlobalStore.subscribe(({ loginStatus }, previous) => {
      if (loginStatus || !previous.loginStatus) return;
      resetUrlSpeedTestCoordinatorState();
      // The logout resets the chosen server, and the build's own may still be down.
      void endingFinished().then(() => startUrlTest());
    }),
    onServerChange(tellTesters),
    onServerChange(loadAnew),
  ]);
  testServers();
  return stop;
}

function testServers() {
  if (!isSpeedTestInProgress()) void startUrlTest();
}

function followServerList(): Remover {
  let known: string | undefined;
  void getAvailableServers().then((servers) => {
    known = JSON.stringify(servers);
  });
  return useAppStore.subscribe(({ systemConfig }, previous) => {
    if (systemConfig === previous.systemConfig || known === undefined) return;
    const servers = JSON.stringify(systemConfig.systemVariable.AVAILABLE_SERVERS);
    if (servers === known) return;
    known = servers;
    testServers();
  });
}

/** Repeats the initial requests, which the old server may never answer. The profile has retries of its own. */
function loadAnew() {
  const app = useAppStore.getState();
  void app.getSystemConfigHandle('overtaking');
  if (useGlobalStore.getState().loginStatus) loadStartData();
  else void app.getLatestVersionHandle({ isQuiet: true });
}

function tellTesters({ cause }: ServerChange) {
  if (!isDevOrTestApp) return;
  if (cause === 'speedTest') Toast.success('已切换线路');
  if (cause === 'rollback') Toast.fail('线路认证异常，已回退', 2);
}

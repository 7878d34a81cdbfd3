import * as SplashScreen from 'expo-splash-screen';
import { useEffect } from 'react';
import { create } from 'zustand';
import { numberFaces } from '@/components/styles/numberFaces';
import { loadFonts } from '@/platform/fonts';
import { keepListsRendering } from '@/platform/listRendering';
import { hasCapitalLogin } from '@/services/session';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { withTimeout } from '@/utils/withTimeout';
import { followErrorTracking } from './background/observability';
import { connectSession } from './connectSession';
import { firstPages } from './firstPages';
import { publishPage } from './pageName';

const STEP_TIMEOUT_MS = 5000;

const useReadiness = create(() => ({ isReady: false }));

/**
 * Prepares the first page behind the splash screen. Steps that fail or time out are skipped, so the page always
 * appears. Call it before React's first render, since in a browser everything may already be available by then.
 */
export function startUp(): Remover {
  SplashScreen.preventAutoHideAsync().catch(() => {}); // it may already be hidden, as after a reload
  useReadiness.setState({ isReady: false });
  keepListsRendering();
  const disconnect = removerOf([connectSession(), followErrorTracking()]);
  void Promise.all([
    step('number faces', loadFonts(numberFaces)),
    step('theme', useGlobalStore.getState().loadTheme()),
    step('configuration', useAppStore.getState().initSystemConfig()),
    step('stored login', hasCapitalLogin()).then((isLoggedIn = false) => {
      startLoggedIn(isLoggedIn);
      return step('first page', firstPages[isLoggedIn ? 'Main' : 'Login'].preload());
    }),
  ]).then(() => useReadiness.setState({ isReady: true }));
  return disconnect;
}

/** Whether the first page can be rendered. Hides the splash screen after its first render. */
export function useStartUp(): boolean {
  const isReady = useReadiness((state) => state.isReady);
  useEffect(() => {
    if (isReady) SplashScreen.hide();
  }, [isReady]);
  return isReady;
}

const step = <Result>(name: string, work: Promise<Result>): Promise<Result | undefined> =>
  withTimeout(work, STEP_TIMEOUT_MS, 'no end within the time limit').catch((error) => {
    console.warn(`[start-up] ${name}:`, error);
    return undefined;
  });

/** Publishes the page name before `loginStatus` changes, or an expired login wouldn't lead to the login page. */
function startLoggedIn(isLoggedIn: boolean) {
  publishPage({ routes: [{ name: isLoggedIn ? 'Main' : 'Login' }] });
  useGlobalStore.getState().setLoginStatus(isLoggedIn);
}

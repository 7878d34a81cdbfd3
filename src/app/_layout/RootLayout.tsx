import { useEffect } from 'react';
import { LogBox } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { startThemeListener } from '@/stores/global';
import '@/utils/dateLocale';
import { startBackgroundWork } from './background';
import { ClientInformation } from './ClientInformation';
import { connectSession } from './connectSession';
import { Navigation } from './Navigation';
import { Overlays } from './overlays';
import { ErrorBoundary } from './overlays/ErrorBoundary';
import { PageFrame } from './PageFrame';
import { useStartUp } from './useStartUp';

LogBox.ignoreAllLogs(); // warnings stay in the console; the box would cover the page under test

export function RootLayout() {
  useEffect(connectSession, []);
  useEffect(startBackgroundWork, []);
  useEffect(startThemeListener, []);
  const isReady = useStartUp();
  if (!isReady) return null;
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics}>
      <ErrorBoundary>
        <ClientInformation />
        <PageFrame>
          <Navigation />
        </PageFrame>
        <Overlays />
      </ErrorBoundary>
    </SafeAreaProvider>
  );
}

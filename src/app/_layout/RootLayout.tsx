import { type ErrorInfo, useEffect } from 'react';
import { LogBox } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { LogManager } from '@/services/observability/clientLog';
import { reportFailure } from '@/services/observability/errorTracking';
import { startThemeListener } from '@/stores/global';
import { ErrorBoundary } from './ErrorBoundary';
import { lazyWidget } from './lazyScreen';
import { Navigation } from './Navigation';
import { PageFrame } from './PageFrame';
import { useStartUp } from './startUp';

LogBox.ignoreAllLogs(); // warnings stay in the console; the box would cover the page

const RETRY_MS = 3000;

const Companions = lazyWidget(async () => (await import('./Companions')).Companions, AskAgain);

export function RootLayout() {
  useEffect(startThemeListener, []);
  const isReady = useStartUp();
  if (!isReady) return null;
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics}>
      <ErrorBoundary onCrash={recordCrash}>
        {/* The inner boundary keeps `Companions` mounted when a page crashes, so that the crash log is uploaded. */}
        <ErrorBoundary onCrash={recordCrash}>
          <PageFrame>
            <Navigation />
          </PageFrame>
        </ErrorBoundary>
        <Companions />
      </ErrorBoundary>
    </SafeAreaProvider>
  );
}

/** Retries silently: the pages work without `Companions`. */
function AskAgain({ retry }: { retry?: () => void }) {
  useEffect(() => {
    if (!retry) return undefined;
    const timer = setTimeout(retry, RETRY_MS);
    return () => clearTimeout(timer);
  }, [retry]);
  return null;
}

function recordCrash(error: Error, { componentStack }: ErrorInfo) {
  LogManager.crash('页面渲染崩溃', error, { componentStack, errorBoundary: true });
  reportFailure(error);
}

import type { ReactNode } from 'react';
import { View } from 'react-native';
import { SystemBars } from '@/platform/SystemBars';
import { KeptInsetsContext, noInsets, useInsets } from '@/platform/useInsets';
import { useGlobalStore } from '@/stores/global';
import { useLoginFlag } from './useLoginFlag';

/**
 * Keeps the pages clear of the device's own signs at the foot and the sides; a page's header does so at the top.
 * The login pages and the help centre reach down to the lower edge.
 */
export function PageFrame({ children }: { children: ReactNode }) {
  const { bottom, left, right } = useInsets();
  const theme = useGlobalStore((state) => state.theme);
  const { background, secondBackground } = useGlobalStore((state) => state.colors);
  const inLoginPage = useLoginFlag('nowInLoginPage');
  const pageName = useLoginFlag('currentPageName');
  const reachesDown = inLoginPage || pageName === 'HelpScreen';
  const kept = { ...noInsets, bottom: reachesDown ? 0 : bottom, left, right };

  return (
    <View
      style={{
        flex: 1,
        paddingBottom: kept.bottom,
        paddingLeft: left,
        paddingRight: right,
        backgroundColor: reachesDown ? secondBackground : background,
      }}
    >
      <SystemBars theme={theme} windowColor={secondBackground} />
      <KeptInsetsContext.Provider value={kept}>{children}</KeptInsetsContext.Provider>
    </View>
  );
}

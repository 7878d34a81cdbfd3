import type { ReactNode } from 'react';
import { View } from 'react-native';
import { SystemBars } from '@/platform/SystemBars';
import { KeptInsetsContext, noInsets, useInsets } from '@/platform/useInsets';
import { useGlobalStore } from '@/stores/global';
import { useLoginFlag } from './useLoginFlag';

/**
 * Adds the safe-area insets at the bottom and the sides; the pages' headers add the top one. Login pages and help
 * centre extend to the bottom edge.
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

import { NavigationContainer, type Theme } from '@react-navigation/native';
import { useEffect } from 'react';
import { dismissTradePassword } from '@/features/tradePassword/askTradePassword';
import { matchPageDepth } from '@/platform/browserHistory';
import { loginFlags } from '@/services/session';
import { useGlobalStore } from '@/stores/global';
import { goToLogin, navigationRef } from './navigationRef';
import { publishPage } from './pageName';
import { RootStack } from './RootStack';

const family = (fontWeight: '400' | '500' | '700' | '900') => ({ fontFamily: 'System', fontWeight });
const fonts: Theme['fonts'] = {
  regular: family('400'),
  medium: family('500'),
  bold: family('700'),
  heavy: family('900'),
};

/** All pages of the app. */
export function Navigation() {
  useEffect(() => dismissTradePassword, []); // pages that have crashed ask for nothing more
  const dark = useGlobalStore((state) => state.theme === 'dark');
  const { primary, secondBackground, text, border } = useGlobalStore((state) => state.colors);
  const colors = {
    primary,
    background: secondBackground,
    card: secondBackground,
    text,
    border,
    notification: primary,
  };
  return (
    <NavigationContainer
      ref={navigationRef}
      theme={{ dark, colors, fonts }}
      documentTitle={{ enabled: false }}
      onReady={onReady}
      onStateChange={onPageChange}
    >
      <RootStack />
    </NavigationContainer>
  );
}

let pageInFront: string | undefined;

/** Called at every change of the pages or of their parameters. */
function onPageChange() {
  const state = navigationRef.getRootState();
  publishPage(state);
  const page = navigationRef.getCurrentRoute();
  if (page?.key !== pageInFront) dismissTradePassword();
  pageInFront = page?.key;
  // The stock page is a tab, but for the user it is a page above the list, so the depth counts it.
  const isStockPage = page?.name === 'StockScreen';
  matchPageDepth((state?.index ?? 0) + Number(isStockPage), () => navigationRef.goBack());
}

function onReady() {
  onPageChange();
  const isLoggedIn = useGlobalStore.getState().loginStatus;
  if (!isLoggedIn && !loginFlags.get('nowInLoginPage')) goToLogin(); // the login has ended during the start
}

import { CommonActions, type NavigationAction, StackActions } from '@react-navigation/native';
import { handOverSecrets } from './routeSecrets';
import { sleepMs } from './sleep';

/** The handle of a screen, or of the whole navigation container; there may be none yet at start-up. */
type Navigation = { dispatch: (action: NavigationAction) => void } | null | undefined;

/** Parameters reach the route unchanged; each screen declares its own. */
const opener =
  (route: string) =>
  (navigation: Navigation, params: object = {}, isReplace = false): void =>
    navigation?.dispatch(isReplace ? StackActions.replace(route, params) : CommonActions.navigate(route, params));

/** For pages that are handed a password or a token: those reach them beside the parameters. */
function secretKeeper(open: ReturnType<typeof opener>): typeof open {
  return (navigation, params = {}, isReplace) => open(navigation, handOverSecrets(params), isReplace);
}

export const goToRegisterScreen = opener('RegisteredScreen');
export const goToEditPasswordScreen = secretKeeper(opener('EditPasswordScreen'));
export const goToEditTradePasswordScreen = secretKeeper(opener('EditTradePasswordScreen'));
export const goToWebViewScreen = opener('WebView');
export const goToPdfScreen = opener('Pdf');
export const goToCommonScreen = opener('CommonPage');
export const goToBankSelectorScreen = opener('BankSelector');
export const goToRiskAssessmentScreen = opener('RiskAssessment');
export const goToSettingScreen = opener('SettingScreen');
export const goToHelpScreen = opener('HelpScreen');
export const goToStockSearchScreen = opener('SearchContent');
export const goToBuyOrSellScreen = opener('BuyOrSellScreen');

/** Goes back to the tabs below the open screens. Without `pop` a second set of tabs would open on top, and poll too. */
const tabOpener =
  (tab: string) =>
  (navigation: Navigation, params: object = {}): void =>
    navigation?.dispatch(CommonActions.navigate('Main', { screen: tab, params }, { pop: true }));

export const goToAccountScreen = tabOpener('AccountList');
export const goToStockScreen = tabOpener('StockScreen');

/** Drops every open screen and lands on the account centre, with no way back to them. */
export function resetToAccountList(navigation: Navigation, params: object = {}): void {
  const tabs = [
    { name: 'Optional' },
    { name: 'Market' },
    { name: 'AccountList', params },
    { name: 'StockScreen' },
    { name: 'My' },
  ];
  navigation?.dispatch(
    CommonActions.reset({ index: 0, routes: [{ name: 'Main', state: { index: 2, routes: tabs } }] }),
  );
}

/** Turns the swipe back on or off; screens turn it off while a dialog of theirs is open. */
export function handleGesture(
  navigation: { setOptions: (options: object) => void } | null | undefined,
  enabled: boolean,
) {
  navigation?.setOptions({ gestureEnabled: enabled, fullScreenGestureEnabled: true });
}

/**
 * Leaves a screen after a pause, unless the user has done so meanwhile: going back twice would close the next one too.
 * Wait for it where a button should stay busy until then.
 */
export async function leaveLater(
  screen: { isFocused: () => boolean },
  leave: () => void,
  milliseconds: number,
): Promise<void> {
  await sleepMs(milliseconds);
  if (screen.isFocused()) leave();
}

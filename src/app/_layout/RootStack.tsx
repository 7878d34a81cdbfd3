import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';
import { useGlobalStore } from '@/stores/global';
import { BottomTabs } from './BottomTabs';
import { ComingSoonScreen, comingSoon } from './comingSoon';
import { screenLayout } from './screenLayout';
import { isInAccountTransition, slideIn, slideInUnlessMarked } from './transition';

type RouteOptions =
  NativeStackNavigationOptions | ((props: { route: { params?: unknown } }) => NativeStackNavigationOptions);

/** Pages that open without sliding in when an account's function button opened them. */
const UNMARKED_SLIDE_IN = new Set([
  'ApplyForLimitAdjustment',
  'Account',
  'RiskAssessment',
  'SearchContent',
  'TradeLogScreen',
  'ContractManagementScreen',
  'MoreFunctionScreen',
  'SubAccountTransferScreen',
  'CapitalTransferScreen',
  'BankList',
  'ExchangeScreen',
  'TrsFlowLog',
  'CapitalLog',
  'DrawCapital',
  'SaveCapital',
  'DrawAccountCapital',
  'OptionPlaceOrderListScreen',
  'OptionQuickEnquiryScreen',
]);

/** Routes with rules of their own. */
const OWN_OPTIONS: Record<string, RouteOptions> = {
  Notification: { headerShown: false },
  OptionOutstandingListScreen: ({ route }) => ({
    headerShown: false,
    gestureEnabled: false,
    ...(isInAccountTransition(route.params) && { animation: 'none' }),
  }),
};

const optionsOf = (name: string): RouteOptions =>
  OWN_OPTIONS[name] ?? (UNMARKED_SLIDE_IN.has(name) ? slideInUnlessMarked : slideIn);

/** Every page of the app by its route name, the tabs' own pages aside. A page's code loads when it is first opened. */
const screens: Record<string, ComponentType> = {
  Main: BottomTabs,
};

const tabNames = new Set(['Optional', 'Market', 'AccountList', 'StockScreen', 'My']);
for (const name of Object.keys(comingSoon)) {
  if (!tabNames.has(name)) screens[name] = ComingSoonScreen;
}

const Stack = createNativeStackNavigator();

export function RootStack({ isLoggedIn }: { isLoggedIn: boolean }) {
  const background = useGlobalStore((state) => state.colors.background);
  return (
    <Stack.Navigator
      id="RootStack"
      initialRouteName={isLoggedIn ? 'Main' : 'Login'}
      screenLayout={screenLayout}
      screenOptions={{ contentStyle: { backgroundColor: background }, headerStyle: { backgroundColor: background } }}
    >
      {Object.entries(screens).map(([name, component]) => (
        <Stack.Screen key={name} name={name} component={component} options={optionsOf(name)} />
      ))}
    </Stack.Navigator>
  );
}

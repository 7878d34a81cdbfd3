/*
 * Registers the pages outside the tabs as screens of one native stack and opens the main page or
 * the login page first. An entry in `OWN_OPTIONS` replaces `slideInUnlessMarked` instead of being
 * merged with it, so a route that still wants the slide has to spread it itself.
 */
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';
import { getIdOf } from '@/navigation/openPage';
import { isTab, type RouteName } from '@/navigation/routes';
import { useGlobalStore } from '@/stores/global';
import { firstPages } from './firstPages';
import { screens } from './screens';
import { isInAccountTransition, slideInUnlessMarked } from './transition';

type RouteOptions =
  NativeStackNavigationOptions | ((props: { route: { params?: unknown } }) => NativeStackNavigationOptions);

/** Routes with options of their own. */
const OWN_OPTIONS: Partial<Record<RouteName, RouteOptions>> = {
  Notification: { headerShown: false },
  // Keeps the keyboard open while the search page slides out.
  SearchContent: ({ route }) => ({ ...slideInUnlessMarked({ route }), keyboardHandlingEnabled: false }),
  // A function, since the animation depends on the parameters of the opened page; without the
  // mark, the spread adds nothing and the default animation stays.
  OptionOutstandingListScreen: ({ route }) => ({
    headerShown: false,
    gestureEnabled: false,
    ...(isInAccountTransition(route.params) && { animation: 'none' }),
  }),
};

/**
 * Built once, outside the component, so the screens keep their order between renders. If both
 * objects have a name, the component from `screens` wins.
 */
const pages = (Object.entries({ ...firstPages, ...screens }) as [RouteName, ComponentType][]).filter(
  ([name]) => !isTab(name),
);

const Stack = createNativeStackNavigator();

export function RootStack() {
  const background = useGlobalStore((state) => state.colors.background);
  // Used only for the first render: later changes of the login navigate themselves.
  const isLoggedIn = useGlobalStore((state) => state.loginStatus);
  return (
    <Stack.Navigator
      id="RootStack"
      initialRouteName={isLoggedIn ? 'Main' : 'Login'}
      screenOptions={{ contentStyle: { backgroundColor: background }, headerStyle: { backgroundColor: background } }}
    >
      {pages.map(([name, component]) => (
        <Stack.Screen
          key={name}
          name={name}
          component={component}
          options={OWN_OPTIONS[name] ?? slideInUnlessMarked}
          getId={getIdOf(name)}
        />
      ))}
    </Stack.Navigator>
  );
}

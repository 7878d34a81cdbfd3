/*
 * Opens each page of `screens` alone in a navigator and compares its header title before and after
 * its code has loaded. The two must agree, or the title would change before the user's eyes when
 * the page takes over from its placeholder.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render, screen } from '@testing-library/react-native';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { screens } from './screens';

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);

const Stack = createNativeStackNavigator();
/** Enough for every page to render its header. */
const params = {
  ...{ accountDetail: {}, account: {}, bankDetail: {}, inBankDetail: {}, line: {}, position: {}, phone: {} },
  ...{ type: 'renewal', currency: 'CNY' },
};
const title = () => screen.queryAllByRole('header')[0]?.props.accessibilityLabel;

it('shows the title of a page while its code is loading', async () => {
  jest.useFakeTimers();
  fakeTransport();
  const early: Record<string, string> = {};
  const final: typeof early = {};
  for (const [name, component] of Object.entries(screens)) {
    render(
      <NavigationContainer>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name={name} component={component} initialParams={params} />
        </Stack.Navigator>
      </NavigationContainer>,
    );
    // Pages without an early title have nothing to compare and are passed over.
    if (title()) {
      early[name] = title();
      // An empty async `act` gives the import time to resolve and the page time to draw.
      await act(async () => {});
      final[name] = title();
    }
    screen.unmount();
  }
  // Guards the next line, which would also pass with two empty records.
  expect(early).toMatchObject({ SettingScreen: '设置' });
  expect(early).toEqual(final);
  jest.useRealTimers();
}, 120_000);

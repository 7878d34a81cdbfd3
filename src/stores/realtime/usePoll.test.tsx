import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { usePoll } from './usePoll';

const Stack = createNativeStackNavigator();
const InApp = ({ children }: PropsWithChildren) => (
  <NavigationContainer>
    <Stack.Navigator>
      <Stack.Screen name="Page">{() => children}</Stack.Screen>
    </Stack.Navigator>
  </NavigationContainer>
);

it('goes on when an answer never comes', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  globalTaskScheduler.start();
  const run = jest.fn(() => new Promise(() => {}));
  renderHook(() => usePoll({ id: 'test', intervalMs: 5000, run }), { wrapper: InApp });
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  await pass(24_000);
  expect(run).toHaveBeenCalledTimes(1);
  await pass(4000);
  expect(run).toHaveBeenCalledTimes(2);
  globalTaskScheduler.stop();
});

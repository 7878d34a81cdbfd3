/*
 * Drives the indicator's own props instead of a gesture, with a refresh that fails on command.
 */
import { act, render, screen } from '@testing-library/react-native';
import { RefreshControl, Text } from 'react-native';
import { PullToRefresh } from './PullToRefresh';

it('ends after a failure and accepts the next pull', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  // Each call of `onRefresh` puts the reject function of its new promise here.
  let fail = (_reason: Error) => {};
  const onRefresh = jest.fn(() => new Promise((_, reject) => (fail = reject)));
  render(
    <PullToRefresh onRefresh={onRefresh}>
      <Text>行情</Text>
    </PullToRefresh>,
  );
  const indicator = () => screen.UNSAFE_getByType(RefreshControl).props;

  // `void` hides the promise from `act`, which would otherwise wait for a refresh that only ends
  // at `fail` below.
  await act(() => void indicator().onRefresh());
  expect(indicator().refreshing).toBe(true);
  await act(() => fail(new Error('offline')));
  expect(indicator().refreshing).toBe(false);
  expect(logged).toHaveBeenCalledWith('Error during refresh:', new Error('offline'));

  await act(() => void indicator().onRefresh());
  expect(onRefresh).toHaveBeenCalledTimes(2);
});

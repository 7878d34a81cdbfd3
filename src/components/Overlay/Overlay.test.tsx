import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Overlay } from '.';

it('takes no taps right after each opening, when they were meant for what lay there before', () => {
  jest.useFakeTimers();
  const overlay = (visible: boolean) => (
    <Overlay visible={visible} onRequestClose={() => {}}>
      <Text>确认</Text>
    </Overlay>
  );
  const isShielded = () => screen.queryByTestId('tap.shield') !== null;
  render(overlay(true));
  for (let opening = 0; opening < 2; opening++) {
    expect(isShielded()).toBe(true);
    act(() => jest.advanceTimersByTime(500));
    expect(isShielded()).toBe(false);
    screen.rerender(overlay(false));
    screen.rerender(overlay(true));
  }
});

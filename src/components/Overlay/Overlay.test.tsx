/*
 * Follows one overlay through opening, closing, reopening and a change of content, and expects a
 * fresh tap shield each time.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Overlay } from '.';

it('ignores taps right after each opening, since they were meant for what was there before', () => {
  jest.useFakeTimers();
  const overlay = (visible: boolean, contentKey: number) => (
    <Overlay visible={visible} contentKey={contentKey} onRequestClose={() => {}}>
      <Text>确认</Text>
    </Overlay>
  );
  // The 500 ms exceed the 400 ms of the shield. `act` is needed because the timer sets state.
  const expectShield = () => {
    expect(screen.queryByTestId('tap.shield')).toBeTruthy();
    act(() => jest.advanceTimersByTime(500));
    expect(screen.queryByTestId('tap.shield')).toBeNull();
  };
  render(overlay(true, 1));
  expectShield();
  screen.rerender(overlay(false, 1));
  // The content key is the same as before; hiding alone must have removed the old shield.
  screen.rerender(overlay(true, 1));
  expectShield();
  screen.rerender(overlay(true, 2)); // the next question in the same dialog
  expectShield();
});

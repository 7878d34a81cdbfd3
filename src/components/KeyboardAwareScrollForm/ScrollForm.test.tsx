import { act, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, ScrollView, StyleSheet, TextInput } from 'react-native';
import { KeyboardRoom, ScrollForm } from './ScrollForm';

const report = (event: string, height: number) =>
  act(() => {
    // Android names the height of the visible window, not its lower edge, when the keyboard goes.
    DeviceEventEmitter.emit(event, { endCoordinates: { height, screenY: 740 - height, screenX: 0, width: 390 } });
  });
const room = () => StyleSheet.flatten(screen.toJSON()?.props.style).height;

it('keeps free what the keyboard covers, also for a window that opens above it, and nothing afterwards', () => {
  render(<KeyboardRoom />);
  report('keyboardDidShow', 300);
  expect(room()).toBe(300);
  screen.unmount();
  render(<KeyboardRoom />);
  expect(room()).toBe(300);
  report('keyboardDidHide', 0);
  expect(room()).toBe(0);
});

it('scrolls the field in use above the keyboard, both counted from the top of the screen', () => {
  jest.useFakeTimers();
  // A field of 40 at 500, under a status bar of 30.
  const field = {
    measure: (tell: (...place: number[]) => void) => tell(0, 0, 300, 40, 16, 500),
    measureInWindow: (tell: (...place: number[]) => void) => tell(16, 470, 300, 40),
  };
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue(field as never);
  render(<ScrollForm />);
  const scrollTo = jest.spyOn(screen.UNSAFE_getByType(ScrollView).instance, 'scrollTo');
  report('keyboardDidShow', 220); // its upper edge lies at 520
  act(() => jest.runOnlyPendingTimers());
  expect(scrollTo).toHaveBeenCalledWith({ x: 0, y: 44, animated: true });
});

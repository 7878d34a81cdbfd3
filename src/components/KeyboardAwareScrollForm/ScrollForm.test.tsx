import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, ScrollView, StyleSheet, Text, TextInput } from 'react-native';
import { KeyboardRoom, ScrollForm } from './ScrollForm';

const report = (event: string, height: number) =>
  act(() => {
    // When the keyboard is hidden, Android reports the height of the visible window instead of its lower edge.
    DeviceEventEmitter.emit(event, { endCoordinates: { height, screenY: 740 - height, screenX: 0, width: 390 } });
  });
const room = () => StyleSheet.flatten(screen.toJSON()?.props.style).height;

it('adds space for the keyboard, also in a dialog that opens above it, and removes it afterwards', () => {
  render(<KeyboardRoom />);
  report('keyboardDidShow', 300);
  expect(room()).toBe(300);
  screen.unmount();
  render(<KeyboardRoom />);
  expect(room()).toBe(300);
  report('keyboardDidHide', 0);
  expect(room()).toBe(0);
});

it.each([
  ['', undefined, 44],
  [' and the button on it', 60, 104],
])('scrolls the focused field above the keyboard%s, all measured from the top of the screen', (_, buttonHeight, y) => {
  jest.useFakeTimers();
  // A field with a height of 40 at 500, below a status bar of 30.
  const field = {
    measure: (tell: (...place: number[]) => void) => tell(0, 0, 300, 40, 16, 500),
    measureInWindow: (tell: (...place: number[]) => void) => tell(16, 470, 300, 40),
  };
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue(field as never);
  render(<ScrollForm footer={buttonHeight && <Text>提交</Text>} />);
  if (buttonHeight)
    fireEvent(screen.getByText('提交'), 'layout', { nativeEvent: { layout: { height: buttonHeight } } });
  const scrollTo = jest.spyOn(screen.UNSAFE_getByType(ScrollView).instance, 'scrollTo');
  report('keyboardDidShow', 220); // the keyboard's upper edge is at 520
  act(() => jest.runOnlyPendingTimers());
  expect(scrollTo).toHaveBeenCalledWith({ x: 0, y, animated: true });
});

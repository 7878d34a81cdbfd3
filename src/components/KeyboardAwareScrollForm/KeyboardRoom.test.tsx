import { act, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, StyleSheet } from 'react-native';
import { KeyboardRoom } from './ScrollForm';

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

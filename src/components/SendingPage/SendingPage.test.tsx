/*
 * Tests how the form page's submit button reacts to an opening keyboard, with and without
 * `isButtonLasting`.
 */
import { act, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { InPage } from '@/navigation/InPage';
import { SendingPage } from '.';

it.each([
  ['hides its button', false],
  ['keeps its button if it is a lasting one', true],
])('%s while the keyboard is open', (_, isButtonLasting) => {
  // Nothing is being sent, so the button keeps its default title, by which it is found below.
  const sending = { pending: false, isEarlierUnderWay: false };
  render(
    <SendingPage title="提取资金" sending={sending} onSubmit={() => {}} isButtonLasting={isButtonLasting}>
      {null}
    </SendingPage>,
    { wrapper: InPage },
  );
  const endCoordinates = { height: 300, screenY: 440, screenX: 0, width: 390 };
  // Stands in for the device's keyboard; `act` applies the resulting render before the check.
  act(() => void DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates }));
  expect(screen.queryAllByText('提交申请')).toHaveLength(isButtonLasting ? 1 : 0);
});

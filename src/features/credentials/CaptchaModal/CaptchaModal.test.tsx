/*
 * Runs the captcha dialog against a fake transport and fake timers, with the test playing both the
 * server and the page in the frame. Each test starts with the puzzle "first" already loaded and
 * then sends page messages and server answers in turn. The order matters, because an answer goes
 * to the latest request.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { CaptchaModal } from '.';

const DRAG = { left: 91.5, bgImageWidth: 310, trackList: [{ x: 0, y: 0, t: 0, type: 'down' }] };
const onSuccess = jest.fn();
let requests: SentRequest[];
/**
 * Also flushes pending promises when called with 0, which lets a request go out before it is
 * answered.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const answer = (body: unknown) => act(async () => requests.at(-1)?.answer(200, body));
const page = () => screen.getByLabelText('安全验证').children[0];
const say = (message: object) =>
  act(async () => fireEvent(page() as never, 'message', { nativeEvent: { data: JSON.stringify(message) } }));

/**
 * Holds the visibility as a real parent does, so that cancelling unmounts the dialog.
 */
function Screen() {
  const [visible, setVisible] = useState(true);
  return <CaptchaModal visible={visible} onSuccess={onSuccess} onCancel={() => setVisible(false)} />;
}

beforeEach(async () => {
  jest.useFakeTimers();
  onSuccess.mockClear();
  requests = fakeTransport();
  render(<Screen />);
  await pass();
  await answer({ success: true, data: { id: 'first', data: { secret: 1 } } });
});

it('sends the drag to the server, loads another puzzle after a refusal, and reports the solved one', async () => {
  await say({ type: 'slide_end', drag: DRAG });
  // The puzzle's own data, which the page doesn't send, is put back beside the drag.
  expect(JSON.parse(String(requests.at(-1)?.body))).toEqual({ id: 'first', data: { ...DRAG, data: { secret: 1 } } });
  await answer({ success: false, msg: '验证失败' });
  await pass(900);
  await answer({ success: true, data: { id: 'second' } });
  await say({ type: 'slide_end', drag: DRAG });
  await answer({ success: true });
  expect(onSuccess).not.toHaveBeenCalled(); // the result is shown first
  await pass(700);
  expect(onSuccess.mock.calls).toEqual([['second']]);
});

it('reports nothing once the user has closed it', async () => {
  await say({ type: 'slide_end', drag: DRAG });
  await answer({ success: true });
  // Less than the 700 ms that the first test waits for the report, so the user closes the dialog
  // while the result is still shown.
  await pass(500);
  fireEvent.press(screen.getByLabelText('关闭'));
  await pass(1000);
  expect(onSuccess).not.toHaveBeenCalled();
  expect(screen.toJSON()).toBeNull();
});

it('ignores the result of a puzzle that was replaced meanwhile', async () => {
  await say({ type: 'slide_end', drag: DRAG });
  // Kept by hand, since the refresh makes another request the latest one.
  const check = requests.at(-1);
  await say({ type: 'refresh' });
  await answer({ success: true, data: { id: 'second' } });
  await act(async () => check?.answer(200, { success: true }));
  await pass(1000);
  expect(onSuccess).not.toHaveBeenCalled();
});

it('offers a retry when no puzzle can be loaded', async () => {
  await say({ type: 'refresh' });
  await answer({ success: false });
  fireEvent.press(screen.getByText('点击重试'));
  await pass();
  // One from the setup, one from the refresh and one from the retry.
  expect(requests.filter(({ path }) => path.endsWith('genCaptcha'))).toHaveLength(3);
});

/*
 * Runs the face video step from recording to the next page, with the camera, video player and file
 * system replaced by fakes and the server's answers given by hand. Each press or answer waits for
 * pending work to settle, so the next line sees the new state. Values and page changes are
 * observed through two mocks, and messages through the toast store. The last cases check on their
 * own when an earlier video still counts.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Camera } from 'expo-camera';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import { clearStorage, loginFlags, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { earlierVideoCounts } from '../earlierVideo';
import { FaceVerify } from './FaceVerify';
import { fakeForm } from './fakeForm';

jest.mock('expo-file-system', () => ({ File: jest.fn(() => ({ bytes: async () => new Uint8Array([1]) })) }));
jest.mock('expo-video', () => ({ useVideoPlayer: jest.fn(), VideoView: () => null }));
// The fake camera reports that it is ready on mounting, and its recording resolves at once. One
// press on the camera button therefore leads straight to the upload button. React is required
// inside the factory because jest hoists the mock above the imports.
jest.mock('expo-camera', () => {
  const { useEffect, useImperativeHandle } = jest.requireActual('react');
  const CameraView = ({ ref, onCameraReady }: { ref: unknown; onCameraReady: () => void }) => {
    useImperativeHandle(ref, () => ({ recordAsync: async () => ({ uri: 'file:///phone/face.MOV' }) }));
    useEffect(onCameraReady, []);
    return null;
  };
  return {
    CameraView,
    Camera: { requestCameraPermissionsAsync: jest.fn(), requestMicrophonePermissionsAsync: jest.fn() },
  };
});

let requests: SentRequest[];
const onChange = jest.fn();
const goOn = jest.fn();
const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await act(settled);
};
/**
 * Answers the latest request. The upload has to be answered first, since the verification request
 * is sent only after it.
 */
const answer = (body: unknown) => act(async () => requests.at(-1)?.answer(200, body));
const toast = () => useToastStore.getState().toast?.content;

/**
 * The permission can't be asked for again, so with isAllowed false the refusal is final.
 */
async function show({ isAllowed = true, value = '', name = '王五' } = {}) {
  const permission = { granted: isAllowed, canAskAgain: false } as never;
  jest.mocked(Camera.requestCameraPermissionsAsync).mockResolvedValue(permission);
  jest.mocked(Camera.requestMicrophonePermissionsAsync).mockResolvedValue(permission);
  const field = { code: 'faceVideoId', name: '视频', showType: 'faceVerify' };
  const values = { name, idCardNumber: '1' };
  render(
    <>
      <FaceVerify {...fakeForm()} {...{ field, value, values, onChange, goOn }} />
      <GlobalCustomAlert />
    </>,
  );
  await act(settled);
}

// Fake timers hold back the delay before the next page until a test advances them. Mocks, storage
// and login are renewed for each test.
beforeEach(async () => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  requests = fakeTransport();
  await clearStorage();
  loginFlags.set('nowInLoginPage', false);
  // The expiry is in seconds, hence the division; 7200 puts it two hours ahead.
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
});

it('sets the value once the server has recognised the face, and then opens the next page', async () => {
  await show();
  await press('点击拍摄');
  await press('上传');
  await answer({}); // nothing stored
  expect([toast(), onChange.mock.calls]).toEqual(['上传失败，请重试', []]);

  // The recorded video survives a failed upload, so it can be sent again without a new recording.
  await press('上传');
  await answer({ id: 'V1' });
  expect(JSON.parse(String(requests.at(-1)?.body))).toEqual({ videoId: 'V1', certName: '王五', certNo: '1' });
  await answer({ result: 'F', message: '光线不足' });
  expect([toast(), onChange.mock.calls]).toEqual(['验证失败，光线不足', []]);

  // After a refusal the video is gone, so a new one has to be recorded before the upload button
  // comes back.
  await press('点击重拍');
  await press('上传');
  await answer({ id: 'V2' });
  await answer({ result: 'T', id: 'R2' });
  expect(onChange.mock.calls).toEqual([['V2', { caVerificationResultId: 'R2' }]]);
  // The value is set at once, but the page changes only after the full 1000 ms.
  expect(goOn).not.toHaveBeenCalled();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(goOn).toHaveBeenCalledTimes(1);
});

// The video was verified for 王五. With the same name it is kept; with 王伍 the person differs, so the
// value is cleared once.
it.each([
  ['王五', 0],
  ['王伍', 1],
])('after a look back, a verified video of 王五 counts for %s: cleared %d times', async (name, count) => {
  await show();
  await press('点击拍摄');
  await press('上传');
  await answer({ id: 'V3' });
  await answer({ result: 'T', id: 'R3' });
  screen.unmount();
  // Drops the call made by the verification itself, so that only calls after the return are
  // counted.
  onChange.mockClear();
  await show({ value: 'V3', name });
  expect(onChange).toHaveBeenCalledTimes(count);
});

it("doesn't open the next page when the user has left this one", async () => {
  await show();
  await press('点击拍摄');
  await press('上传');
  await answer({ id: 'V1' });
  await answer({ result: 'T', id: 'R1' });
  screen.unmount();
  // Twice the delay has passed, so a timer that ignored the unmount would have called goOn by now.
  await jest.advanceTimersByTimeAsync(2000);
  expect(goOn).not.toHaveBeenCalled();
});

it('offers the settings when the camera permission is refused for good', async () => {
  await show({ isAllowed: false });
  await press('授权');
  expect(screen.getByText('去设置')).toBeTruthy();
});

// No test verifies V0 and the account doesn't vouch for it, so the value is cleared and the camera
// is offered.
it('asks for a new video when the earlier one is no longer valid', async () => {
  await show({ value: 'V0' });
  expect(onChange.mock.calls).toEqual([['']]);
  expect(screen.getByText('点击拍摄')).toBeTruthy();
});

// The earlier video counts only when the rejection concerns something else. A rejection of the
// video, of its page, or one that marks an application to be continued calls for a new one.
it.each([
  ['a new application', [], false],
  ['a rejected address', [{ code: 'address', position: '联系方式' }], true],
  ['a rejected video', [{ code: 'faceVideoId', position: '' }], false],
  ['a rejected page of the video', [{ code: '', position: '视频验证' }], false],
  ['an application to be continued', [{ code: 'address', position: '继续开户' }], false],
])('the earlier video of %s', (_, rejectedDetails, counts) => {
  expect(earlierVideoCounts({ rejectedDetails })).toBe(counts);
});

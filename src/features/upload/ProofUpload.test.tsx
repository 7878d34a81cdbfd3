/*
 * Drives the upload field as a user does: presses go through the real question dialogs to mocked
 * pickers, and the chosen file is read and sent over a fake transport. Each test changes one link
 * of that chain, such as the picker's result, the reading of the file or the server's answer. It
 * then looks at what came out: the values passed to `onChange`, a toast or dialog, and the number
 * of uploads.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { getDocumentAsync } from 'expo-document-picker';
import { File } from 'expo-file-system';
import { launchCameraAsync, launchImageLibraryAsync, requestCameraPermissionsAsync } from 'expo-image-picker';
import { useState } from 'react';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import { clearStorage, loginFlags, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { ProofUpload } from './ProofUpload';

jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));
jest.mock('expo-file-system', () => ({ File: jest.fn() }));
jest.mock('expo-image-picker', () => ({
  launchCameraAsync: jest.fn(),
  launchImageLibraryAsync: jest.fn(),
  requestCameraPermissionsAsync: jest.fn(),
}));

// The conversion never ends, which keeps the field busy for as long as a test looks at it.
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: {},
  ImageManipulator: { manipulate: () => ({ renderAsync: () => new Promise(() => {}) }) },
}));

const PICTURE = { uri: 'file:///cache/1.jpg', fileName: '汇款 1.jpg', mimeType: 'image/jpeg' };

let requests: SentRequest[];
let values: string[];
/**
 * Filters by path because other requests, such as the one for the preview, go over the same
 * transport.
 */
const uploads = () => requests.filter(({ path }) => path.endsWith('/attachment/upload'));
const settle = () => act(settled);
const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await settle();
};
const toast = () => useToastStore.getState().toast?.content;

/**
 * Holds the value as a page would, so a stored id leads to the preview. That preview needs the
 * navigation container, and the questions appear only through `GlobalCustomAlert`.
 */
function Form() {
  const [value, setValue] = useState('');
  return (
    <NavigationContainer>
      <ProofUpload
        value={value}
        isWithPDF
        text="添加凭证"
        onChange={({ id, name }) => {
          setValue(id);
          values.push(`${id} ${name}`);
        }}
      />
      <GlobalCustomAlert />
    </NavigationContainer>
  );
}

beforeEach(async () => {
  jest.useFakeTimers();
  for (const name of ['error', 'warn'] as const) jest.spyOn(console, name).mockReturnValue();
  jest.mocked(File).mockImplementation(() => ({ bytes: async () => new Uint8Array([1]) }) as never);
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ canceled: false, assets: [PICTURE] } as never);
  requests = fakeTransport();
  values = [];
  // The toast store outlives a test, so an old message could otherwise pass for a new one.
  useToastStore.setState({ toast: null });
  await clearStorage();
  loginFlags.set('nowInLoginPage', false);
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  render(<Form />);
});

/**
 * Answers both questions, the kind of file and then its source. The last wait gives the picked
 * file time to be read and sent.
 */
const pickFromAlbum = async () => {
  await press('添加凭证');
  await press('上传图片');
  await press('从相册中选择');
  await settle();
};

it('sets the id of the uploaded picture, never its address on the phone', async () => {
  await pickFromAlbum();
  await act(async () => uploads()[0]?.fail());
  expect([values, toast()]).toEqual([[], '上传失败，请重试']);
  // The caption is shown only while the field is neither busy nor filled, so pressing it again
  // also proves that the failed upload left it empty and usable.
  await pickFromAlbum();
  // The server sends the name percent-encoded, and `onChange` has to receive it decoded.
  await act(async () => uploads()[1]?.answer(200, { id: 'A1', name: encodeURIComponent('汇款 1.jpg') }));
  expect(values).toEqual(['A1 汇款 1.jpg']);
});

it('is busy while a picture is being converted, so that the form waits for it', async () => {
  const assets = [{ uri: 'file:///cache/1.heic', mimeType: 'image/heic' }];
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ canceled: false, assets } as never);
  await pickFromAlbum();
  expect(screen.getByLabelText('上传中')).toBeTruthy();
});

it("shows an error when a file can't be read", async () => {
  jest.mocked(File).mockImplementation(() => ({ bytes: () => Promise.reject(new Error('gone')) }) as never);
  await pickFromAlbum();
  expect([toast(), uploads().length]).toEqual(['文件读取失败，请重新选择', 0]);
});

// The limit is 5 * 1024 * 1024 = 5,242,880 bytes and is itself allowed; one byte more is refused
// before any upload.
it.each([
  [5_242_880, 1, null],
  [5_242_881, 0, '请选择小于5MB的PDF文件'],
])('a PDF of %i bytes causes %i uploads', async (size, count, refusal) => {
  const file = { uri: 'file:///cache/1.pdf', name: '1.pdf', size };
  jest.mocked(getDocumentAsync).mockResolvedValue({ canceled: false, assets: [file] } as never);
  await press('添加凭证');
  await press('上传 PDF');
  await settle();
  expect(uploads()).toHaveLength(count);
  // `getByText` throws if the text is missing; the row without a refusal skips the search.
  expect(refusal === null || screen.getByText(refusal)).toBeTruthy();
});

it('offers the settings when the camera permission is refused for good', async () => {
  jest.mocked(requestCameraPermissionsAsync).mockResolvedValue({ granted: false } as never);
  await press('添加凭证');
  await press('上传图片');
  await press('拍摄照片');
  expect(screen.getByText('去设置')).toBeTruthy();
  expect(launchCameraAsync).not.toHaveBeenCalled();
});

/*
 * Checks which recognition service reads which document, what the form takes over from the answer,
 * and what an upload returns. The native file and image modules are mocked, and requests end in a
 * fake transport that the tests answer by hand. A picture is prepared asynchronously before it is
 * sent, so `settled` has to run before a request can be looked up.
 */
import { useToastStore } from '@/components/Toast';
import type { FormValues } from '@/services/http/api/applications';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { readDocument, storeDocument } from './documents';

jest.mock('expo-file-system', () => ({ File: jest.fn(() => ({ bytes: async () => new Uint8Array([1]) })) }));
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: { JPEG: 'jpeg' },
  ImageManipulator: {
    // Follows the chain of calls from picture to saved file; the result has a uri of its own, as a
    // compressed copy does.
    manipulate: () => ({
      resize: () => {},
      renderAsync: async () => ({ saveAsync: async () => ({ uri: 'file:///cache/small.jpg' }) }),
    }),
  },
}));

/**
 * One object for all tests. The compressed copies are kept by object, so the first test that needs
 * one makes it and the later ones share it.
 */
const PICTURE = { uri: 'file:///cache/1.png', name: '1.png', type: 'image/png' };
let requests: SentRequest[];

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
});

/**
 * The promise is wrapped in an object on purpose: returned bare, it would be awaited together with
 * `read`, and that would never end because the request is answered only afterwards.
 */
const read = async (showType: string, code: string, values: FormValues) => {
  const found = readDocument(PICTURE, { showType, code, values }, {});
  await settled();
  return { found };
};

// Without a service no request may go out. For identity cards the side comes from the field's
// code, not from `showType`, and a missing card type is treated like Hong Kong.
it.each([
  ['faceIdCard', 'idCardFaceId', 'MAINLAND USERS', 'mainLandIdcardOCR/front'],
  ['backIdCard', 'idCardBackId', 'MAINLAND USERS', 'mainLandIdcardOCR/back'],
  ['faceIdCard', 'idCardFaceId', 'HONG KONG USERS', 'hongKongIdcardOCR/front'],
  ['backIdCard', 'idCardBackId', undefined, 'hongKongIdcardOCR/back'],
  ['faceIdCard', 'idCardFaceId', 'OVERSEAS USERS', undefined],
  ['passport', 'passportId', 'OVERSEAS USERS', 'passportOCR'],
  ['twoWayPermitFace', 'twoWayPermitFaceId', 'HONG KONG USERS', 'twoWayPermitOCR/front'],
  ['twoWayPermitBack', 'twoWayPermitBackId', 'HONG KONG USERS', undefined],
  ['idCards', 'otherIdCards', 'OVERSEAS USERS', undefined],
])('%s (%s) of %s is read by %s', async (showType, code, idCardType, service) => {
  await read(showType, code, { idCardType });
  expect(requests.map(({ path }) => path.split('/open-account-request/')[1])).toEqual(service ? [service] : []);
});

it.each([
  ['the recognized values', 200, { info: { name: '王五', idCardFaceId: 'A1' } }, { name: '王五', idCardFaceId: 'A1' }],
  ['no empty values', 200, { info: { name: null, idCardNumber: '', gender: 'MALE' } }, { gender: 'MALE' }],
  ['nothing from a picture without a document', 200, {}, undefined],
  ['nothing from a refusal', 400, { message: '识别失败' }, undefined],
])('the form takes over %s', async (_, status, answer, values) => {
  const { found } = await read('faceIdCard', 'idCardFaceId', { idCardType: 'MAINLAND USERS' });
  await requests[0]?.answer(status, answer);
  expect(await found).toEqual(values);
});

// The number 17 comes back as the string "17", and an answer without an id counts as a failure.
// Uploading the same picture twice makes two requests, since only its compressed copy is shared.
it('uploads a picture and returns its id, or shows an error', async () => {
  const stored = storeDocument(PICTURE, {});
  await settled();
  await requests[0]?.answer(200, { id: 17 });
  expect(await stored).toBe('17');

  const refused = storeDocument(PICTURE, {});
  await settled();
  await requests[1]?.answer(200, {});
  expect(await refused).toBeUndefined();
  expect(useToastStore.getState().toast?.content).toBe('上传失败，请重试');
});

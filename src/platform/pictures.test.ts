/*
 * Checks the JPEG conversion against a mocked image library that touches no real picture. The mock
 * reports the final width inside the saved address, so each expected address tells whether a
 * picture was resized, only re-encoded or left alone. The address "damaged" stands for a picture
 * that can't be rendered.
 */
import { compressImageNative, saveManipulatedImageAsJpeg, toJpegOrPng } from './pictures';

jest.mock('expo-image-manipulator', () => ({
  SaveFormat: { JPEG: 'jpeg' },
  ImageManipulator: {
    manipulate(uri: string) {
      // Width of every mocked picture until `resize` replaces it.
      let width = 600;
      return {
        resize: (size: { width: number }) => {
          width = size.width;
        },
        renderAsync: async () => {
          if (uri === 'damaged') throw new Error('not a picture');
          return { saveAsync: async () => ({ uri: `${uri} ${width} wide`, width, height: width }) };
        },
      };
    },
  },
}));

it.each([
  [{ compress: 1 }, 'photo 600 wide'],
  [{ width: 300 }, 'photo 300 wide'],
  [{ width: 0 }, 'Invalid width value'],
  [{ compress: 0 }, 'Invalid compress value'],
  [{ compress: 1.01 }, 'Invalid compress value'],
])('saves a copy with %j: %s', async (options, outcome) => {
  // Success gives the address and failure the message, so one string per row covers both.
  const saved = saveManipulatedImageAsJpeg('photo', options);
  expect(await saved.then(({ uri }) => uri).catch(({ message }) => message)).toBe(outcome);
});

it('uploads the picture as it is when it can not be made smaller', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // The default width of 1000 applies, so even the 600 wide picture is resized.
  expect(await compressImageNative('photo')).toBe('photo 1000 wide');
  expect(await compressImageNative('damaged')).toBe('damaged');
});

it.each([
  ['a HEIC picture', { name: 'IMG_1.HEIC', type: 'image/heic' }, { name: 'IMG_1.jpg', type: 'image/jpeg' }],
  ['a picture of an unknown kind', { name: 'photo' }, { name: 'photo.jpg', type: 'image/jpeg' }],
  ['a PNG without a type', { name: 'scan.v2.PNG' }, { name: 'scan.v2.PNG', type: 'image/png' }],
  ['a JPEG whatever its name', { name: 'IMG_1.heic', type: 'image/JPEG' }, { name: 'IMG_1.heic', type: 'image/JPEG' }],
])('%s is uploaded as a type that the back office reads', async (_, picture, uploaded) => {
  // An unchanged name marks the rows that must skip conversion; the others are saved without a
  // resize, hence "600 wide".
  const isKept = picture.name === uploaded.name;
  expect(await toJpegOrPng({ uri: 'photo', ...picture })).toEqual({
    uri: isKept ? 'photo' : 'photo 600 wide',
    ...uploaded,
  });
});

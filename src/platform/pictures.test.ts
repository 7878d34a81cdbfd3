import { compressImageNative, saveManipulatedImageAsJpeg } from './pictures';

jest.mock('expo-image-manipulator', () => ({
  SaveFormat: { JPEG: 'jpeg' },
  ImageManipulator: {
    manipulate(uri: string) {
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
  const saved = saveManipulatedImageAsJpeg('photo', options);
  expect(await saved.then(({ uri }) => uri).catch(({ message }) => message)).toBe(outcome);
});

it('uploads the picture as it is when it can not be made smaller', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  expect(await compressImageNative('photo')).toBe('photo 1000 wide');
  expect(await compressImageNative('damaged')).toBe('damaged');
});

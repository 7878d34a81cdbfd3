import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

interface JpegOptions {
  /** JPEG quality, above 0 and at most 1. */
  compress?: number;
  /** In pixels; the height follows. A narrower picture is scaled up. */
  width?: number;
}

export interface SavedPicture {
  uri: string;
  width: number;
  height: number;
}

/** Saves a copy as JPEG, in its own size unless a width is given. */
export async function saveManipulatedImageAsJpeg(
  uri: string,
  { compress = 0.85, width }: JpegOptions = {},
): Promise<SavedPicture> {
  if (width !== undefined && !(width > 0)) throw new Error('Invalid width value');
  if (!(compress > 0 && compress <= 1)) throw new Error('Invalid compress value');
  const picture = ImageManipulator.manipulate(uri);
  if (width) picture.resize({ width });
  const rendered = await picture.renderAsync();
  return rendered.saveAsync({ compress, format: SaveFormat.JPEG });
}

/** The address of a copy small enough to upload; the picture's own when no copy can be made. */
export async function compressImageNative(
  uri: string,
  { width = 1000, compress = 0.85 }: JpegOptions = {},
): Promise<string> {
  try {
    return (await saveManipulatedImageAsJpeg(uri, { width, compress })).uri;
  } catch (error) {
    console.error('Error compressing image:', error);
    return uri;
  }
}

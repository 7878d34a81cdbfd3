import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import type { LocalFile } from './localFile';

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

const ACCEPTED_TYPES = ['image/jpeg', 'image/jpg', 'image/png'];
const TYPES_BY_EXTENSION = new Map([
  ['jpg', 'image/jpeg'],
  ['jpeg', 'image/jpeg'],
  ['png', 'image/png'],
]);

/** The back office reads JPEG and PNG. Any other picture, such as a phone's HEIC, becomes a JPEG in its own size. */
export async function toJpegOrPng(picture: LocalFile): Promise<LocalFile> {
  const { uri, name, type = '' } = picture;
  const typeByName = TYPES_BY_EXTENSION.get(extensionOf(name) ?? extensionOf(uri) ?? '');
  if (ACCEPTED_TYPES.includes(type.toLowerCase()) || typeByName) return { ...picture, type: type || typeByName };
  const saved = await saveManipulatedImageAsJpeg(uri, { compress: 0.9 });
  return asJpeg(picture, saved.uri);
}

/** The picture after it has been saved as JPEG at `uri`. */
export const asJpeg = ({ name }: LocalFile, uri: string): LocalFile => ({
  uri,
  name: `${name.replace(/\.[^./]+$/, '')}.jpg`,
  type: 'image/jpeg',
});

const extensionOf = (path: string): string | undefined =>
  /\.([^./]+)$/.exec(path.split('?')[0] ?? '')?.[1]?.toLowerCase();

import { getDocumentAsync } from 'expo-document-picker';
import {
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';
import type { LocalFile } from './localFile';

/** Each of these resolves to undefined when the user picks nothing. In a browser all of them open its file dialog. */

/** Needs no permission, since the system's picker hands over only the chosen picture. */
export const pickPicture = async () => pictureIn(await launchImageLibraryAsync({ mediaTypes: ['images'] }));

export const takePicture = async () => pictureIn(await launchCameraAsync({ mediaTypes: ['images'] }));

export async function pickPdf(): Promise<(LocalFile & { bytes?: number }) | undefined> {
  const { assets } = await getDocumentAsync({ type: 'application/pdf', base64: false });
  const [file] = assets ?? [];
  return file && { uri: file.uri, name: file.name, type: 'application/pdf', bytes: file.size };
}

/** Shows the system's permission dialog, unless the user has refused for good. */
export const requestCamera = async (): Promise<boolean> => (await requestCameraPermissionsAsync()).granted;

function pictureIn({ assets }: ImagePickerResult): LocalFile | undefined {
  const [picture] = assets ?? [];
  if (!picture?.uri) return undefined;
  const { uri, fileName, mimeType } = picture;
  return { uri, name: fileName || uri.split('/').at(-1) || 'photo.jpg', type: mimeType || undefined };
}

import { Directory, File, Paths } from 'expo-file-system';

/** A file on the phone or a data URL; in a browser also a blob URL. */
export interface LocalFile {
  uri: string;
  name: string;
  /** Media type, as "image/jpeg". */
  type?: string;
}

/** The file as a part of a multipart form. Rejects when it can't be read. */
export async function formPart({ uri, name, type = 'application/octet-stream' }: LocalFile): Promise<Blob> {
  const bytes = uri.startsWith('data:') ? bytesOf(uri) : await new File(uri).bytes();
  // The phone's `fetch` only needs these members, and its own Blob can't be created from bytes.
  return { name, type, bytes: async () => bytes } as unknown as Blob;
}

/** Decodes a base64 data URL. */
const bytesOf = (dataUrl: string) =>
  Uint8Array.from(atob(dataUrl.slice(dataUrl.indexOf(',') + 1)), (letter) => letter.charCodeAt(0));

/** Removes the copies of pictures, videos and documents that pickers and camera leave in the phone's cache. */
export function removePickedFiles(): void {
  for (const name of ['ImagePicker', 'ImageManipulator', 'DocumentPicker', 'Camera']) {
    const folder = new Directory(Paths.cache, name);
    if (folder.exists) folder.delete();
  }
}

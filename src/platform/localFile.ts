import { File } from 'expo-file-system';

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

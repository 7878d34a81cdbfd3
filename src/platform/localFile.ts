import { File } from 'expo-file-system';

/** A file on the phone, or a data URL; in a browser also an address that only this page can read. */
export interface LocalFile {
  uri: string;
  name: string;
  /** Media type, as "image/jpeg". */
  type?: string;
}

/** The file as a part of a form to be sent. Fails when it can't be read. */
export async function formPart({ uri, name, type = 'application/octet-stream' }: LocalFile): Promise<Blob> {
  const bytes = uri.startsWith('data:') ? bytesOf(uri) : await new File(uri).bytes();
  // What the phone's `fetch` reads of a part; its own Blob can't be made from bytes.
  return { name, type, bytes: async () => bytes } as unknown as Blob;
}

/** Of a data URL in base64. */
const bytesOf = (dataUrl: string) =>
  Uint8Array.from(atob(dataUrl.slice(dataUrl.indexOf(',') + 1)), (letter) => letter.charCodeAt(0));

import { File } from 'expo-file-system';

/** A file on the phone; in a browser an address that only this page can read. */
export interface LocalFile {
  uri: string;
  name: string;
  /** Media type, as "image/jpeg". */
  type?: string;
}

/** The file as a part of a form to be sent. Fails when it can't be read. */
export async function formPart({ uri, name, type = 'application/octet-stream' }: LocalFile): Promise<Blob> {
  const bytes = await new File(uri).bytes();
  // What the phone's `fetch` reads of a part; its own Blob can't be made from bytes.
  return { name, type, bytes: async () => bytes } as unknown as Blob;
}

import { Toast } from '@/components/Toast';
import { formPart, type LocalFile } from '@/platform/localFile';
import { uploadAttachmentApi } from '@/services/http/api/attachments';
import type { CallOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { tellLoadFailure } from './tellFailure';

export interface StoredFile {
  /** Stored in the form's values, and used to load the file again. */
  id: string;
  name: string;
}

/** The file as multipart form data; undefined, after an error toast, when it can't be read. */
export async function fileForm(file: LocalFile): Promise<FormData | undefined> {
  try {
    const form = new FormData();
    form.append('file', await formPart(file));
    return form;
  } catch (error) {
    console.error('A file could not be read:', error);
    Toast.fail('文件读取失败，请重新选择');
    return undefined;
  }
}

/** Uploads a picture, PDF or video. Resolves to undefined after an error toast. */
export async function uploadFile(
  file: LocalFile,
  options: CallOptions = { session: sessionNumber() },
): Promise<StoredFile | undefined> {
  const form = await fileForm(file);
  if (!form) return undefined;
  form.append('type', 'OTHER');
  const result = await uploadAttachmentApi(form, options);
  const id = String(result.data?.id ?? '').trim();
  if (id) return { id, name: decoded(result.data?.name ?? file.name) };
  tellLoadFailure(result, '上传失败，请重试');
  return undefined;
}

/** The phone's `fetch` percent-encodes file names, and the server returns them like that. */
function decoded(name: string): string {
  try {
    return decodeURIComponent(name);
  } catch {
    return name; // the name wasn't encoded
  }
}

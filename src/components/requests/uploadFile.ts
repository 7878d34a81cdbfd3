import { Toast } from '@/components/Toast';
import { formPart, type LocalFile } from '@/platform/localFile';
import { uploadAttachmentApi } from '@/services/http/api/attachments';
import { sessionNumber } from '@/services/session';
import { tellLoadFailure } from './tellFailure';

export interface StoredFile {
  /** What a form holds of the file, and what shows it again. */
  id: string;
  name: string;
}

/** A form with the file as "file"; undefined when it can't be read, after telling the user. */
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

/** Stores a picture, PDF or video with the broker. Resolves to undefined after telling the user of a failure. */
export async function uploadFile(file: LocalFile): Promise<StoredFile | undefined> {
  const session = sessionNumber();
  const form = await fileForm(file);
  if (!form) return undefined;
  form.append('type', 'OTHER');
  const result = await uploadAttachmentApi(form, { session });
  const id = String(result.data?.id ?? '').trim();
  if (id) return { id, name: decoded(result.data?.name ?? file.name) };
  tellLoadFailure(result, '上传失败，请重试');
  return undefined;
}

/** The phone's `fetch` percent-encodes the names of files, and the server hands them back like that. */
function decoded(name: string): string {
  try {
    return decodeURIComponent(name);
  } catch {
    return name; // it was never encoded
  }
}

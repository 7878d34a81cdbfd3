import { randomUUID } from 'node:crypto';
import { areaState, type Context } from './context';
import { refuse } from './refusal';
import type { UploadedFile } from './route';

/** Uploaded files by id. Ids can't be guessed, since pictures are loaded without a login. */
const attachments = areaState(() => new Map<string, UploadedFile>());

export function addAttachment(context: Context, file: UploadedFile | undefined) {
  if (!file?.content) refuse(400, '请选择要上传的文件');
  const id = randomUUID();
  attachments(context).set(id, file);
  return { id, name: file.name };
}

/** Files that a browser might execute are served as plain bytes. */
export const shownType = ({ type }: UploadedFile) =>
  /^(image\/(png|jpe?g|webp|heic)|(video|audio)\/[\w.-]+|application\/pdf)$/.test(type)
    ? type
    : 'application/octet-stream';

export const attachmentById = (context: Context, id: unknown): UploadedFile =>
  attachments(context).get(String(id)) ?? refuse(404, '文件不存在');

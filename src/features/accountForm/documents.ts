import { fileForm, uploadFile } from '@/components/requests/uploadFile';
import { readableFile } from '@/features/upload/chooseFile';
import type { LocalFile } from '@/platform/localFile';
import { asJpeg, compressImageNative } from '@/platform/pictures';
import type { FormValues } from '@/services/http/api/applications';
import {
  hongKongIdCardOCRImageUploadApi,
  hongKongImageUploadApi,
  mainlandIdCardOCRImageUploadApi,
  type OcrAnswer,
  passportImageUploadApi,
} from '@/services/http/api/attachments';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { isEmpty } from './fieldValues';
import type { PicturedDocument } from './formFlow';

type Recognition = (formData: FormData, options: CallOptions) => Promise<ApiResult<OcrAnswer>>;

/** The text recognition (OCR) service for the document; undefined when there is none. */
function recognitionOf({ code, showType, values }: PicturedDocument): Recognition | undefined {
  switch (showType) {
    case 'passport':
      return (formData, options) => passportImageUploadApi({ formData }, options);
    case 'twoWayPermitFace':
      return (formData, options) => hongKongImageUploadApi({ formData, idCardSide: 'front' }, options);
    case 'faceIdCard':
    case 'backIdCard': {
      if (values.idCardType === 'OVERSEAS USERS') return undefined;
      const idCardSide = code.includes('Face') ? 'front' : 'back';
      const read =
        values.idCardType === 'MAINLAND USERS' ? mainlandIdCardOCRImageUploadApi : hongKongIdCardOCRImageUploadApi;
      return (formData, options) => read({ formData, idCardSide }, options);
    }
    default:
      return undefined;
  }
}

/**
 * Runs OCR on an identity document. Resolves to the recognized values by field code, or to undefined when there is no
 * service for this kind or nothing was recognized.
 */
export async function readDocument(
  picture: LocalFile,
  document: PicturedDocument,
  options: CallOptions,
): Promise<FormValues | undefined> {
  const recognise = recognitionOf(document);
  const copy = recognise && (await compressed(picture));
  const form = copy && (await fileForm(copy));
  if (!form) return undefined;
  const { success, data } = await recognise(form, options);
  if (!success || !data?.info) return undefined;
  // Each side of a card has only some of the values: empty ones must not overwrite those in the form.
  return Object.fromEntries(Object.entries(data.info).filter(([, value]) => !isEmpty(value)));
}

/** Uploads the picture. Resolves to its id, or to undefined after an error message. */
export async function storeDocument(picture: LocalFile, options: CallOptions): Promise<string | undefined> {
  const copy = await compressed(picture);
  return copy && (await uploadFile(copy, options))?.id;
}

/** The compressed copy of each picture, shared by OCR and upload. */
const copies = new WeakMap<LocalFile, Promise<LocalFile | undefined>>();

/** Compresses the picture for slow networks; it stays legible. Undefined, after an error message, if it can't be read. */
function compressed(picture: LocalFile): Promise<LocalFile | undefined> {
  const copy = copies.get(picture) ?? compress(picture);
  copies.set(picture, copy);
  return copy;
}

async function compress(picture: LocalFile): Promise<LocalFile | undefined> {
  const readable = await readableFile(picture);
  if (!readable) return undefined;
  const uri = await compressImageNative(readable.uri);
  return uri === readable.uri ? readable : asJpeg(readable, uri);
}

import { fileForm, uploadFile } from '@/components/requests/uploadFile';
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
import type { PicturedDocument } from './pictures';

type Recognition = (formData: FormData, options: CallOptions) => Promise<ApiResult<OcrAnswer>>;

/** Which service reads the document; undefined when none does. */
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
 * Has the server read an identity document. Resolves to what it has found, by field code, and to undefined when nobody
 * reads this kind, or nothing could be read.
 */
export async function readDocument(
  picture: LocalFile,
  document: PicturedDocument,
  options: CallOptions,
): Promise<FormValues | undefined> {
  const recognise = recognitionOf(document);
  const form = recognise && (await fileForm(await compressed(picture)));
  if (!form) return undefined;
  const { success, data } = await recognise(form, options);
  if (!success || !data?.info) return undefined;
  // One side of a card doesn't say what the other does: a gap must not wipe out what is in the form.
  return Object.fromEntries(Object.entries(data.info).filter(([, value]) => !isEmpty(value)));
}

/** Resolves to the id of the stored picture, and to undefined after telling the user of a failure. */
export const storeDocument = async (picture: LocalFile, options: CallOptions): Promise<string | undefined> =>
  (await uploadFile(await compressed(picture), options))?.id;

/** By the picture as it was taken: what reads it and what stores it need the same copy. */
const copies = new WeakMap<LocalFile, Promise<LocalFile>>();

/** Small enough for a slow network, and still legible. */
function compressed(picture: LocalFile): Promise<LocalFile> {
  const copy = copies.get(picture) ?? compress(picture);
  copies.set(picture, copy);
  return copy;
}

async function compress(picture: LocalFile): Promise<LocalFile> {
  const uri = await compressImageNative(picture.uri);
  return uri === picture.uri ? picture : asJpeg(picture, uri);
}

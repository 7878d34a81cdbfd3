import { BACK_OFFICE, MANAGER } from '@/services/transport/paths';
import { FILE_TIMEOUT_MS, get, post } from './endpoint';

type IdCardSide = 'front' | 'back';

/** Form values read from the picture, by field code. Without `info` nothing could be read. */
export interface OcrAnswer {
  info?: Record<string, unknown>;
}

/** The form has the file as "file" and "type" "OTHER". */
export const uploadAttachmentApi = post<FormData, { id: string; name?: string }>(
  `${BACK_OFFICE}/attachment-service/attachment/upload`,
);
export const downloadImageApi = get<{ id: string }, Blob>(
  `${BACK_OFFICE}/attachment-service/attachment/download`,
  'capital',
  (params) => ({ params, timeoutMs: FILE_TIMEOUT_MS }),
);
/** The interesting part is the answer's header "content-type": a PDF or a picture. */
export const getFileTypeByDownloadFileApi = get<string, Blob>(`${MANAGER}/attachment/download`, 'capital', (id) => ({
  params: { id },
  timeoutMs: FILE_TIMEOUT_MS,
}));
export const downloadAttachmentApi = post<{ name: string }, Blob>(
  `${MANAGER}/attachment/downloadByName`,
  'capital',
  (body) => ({ body, timeoutMs: FILE_TIMEOUT_MS }),
);

// Identity checks: each form has the photo as "file".

export const mainlandIdCardOCRImageUploadApi = post<{ idCardSide: IdCardSide; formData: FormData }, OcrAnswer>(
  `${MANAGER}/open-account-request/mainLandIdcardOCR/:idCardSide`,
  'capital',
  ({ idCardSide, formData }) => ({ at: { idCardSide }, body: formData }),
);
export const hongKongIdCardOCRImageUploadApi = post<{ idCardSide: IdCardSide; formData: FormData }, OcrAnswer>(
  `${MANAGER}/open-account-request/hongKongIdcardOCR/:idCardSide`,
  'capital',
  ({ idCardSide, formData }) => ({ at: { idCardSide }, body: formData }),
);
/** A two-way permit. */
export const hongKongImageUploadApi = post<{ idCardSide: IdCardSide; formData: FormData }, OcrAnswer>(
  `${MANAGER}/open-account-request/twoWayPermitOCR/:idCardSide`,
  'capital',
  ({ idCardSide, formData }) => ({ at: { idCardSide }, body: formData }),
);
export const passportImageUploadApi = post<{ formData: FormData }, OcrAnswer>(
  `${MANAGER}/open-account-request/passportOCR`,
  'capital',
  ({ formData }) => ({ body: formData }),
);
/** `result` "T": the face on the video is the one of the certificate. */
export const verifyFaceVideoApi = post<
  { videoId: string; certNo: string; certName: string },
  { result?: string; id?: string; message?: string }
>(`${MANAGER}/verify/face`);

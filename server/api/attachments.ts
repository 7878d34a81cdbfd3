/*
 * Stores the files that the app uploads, hands them out again, and imitates the recognition of
 * documents and faces. For a document, recognise builds a handler from a function that makes up
 * the values; the placeholder PICTURE marks where withPicture puts the id of the file just stored.
 * The face check later receives such an id and looks up the stored file by it. No picture or video
 * is really examined: the values come from the user's record and constants, the verdict from the
 * file's type and the fields sent.
 */
import { addAttachment, attachmentById, shownType } from '../attachments';
import type { Context } from '../context';
import type { User } from '../directory';
import { BACK_OFFICE, MANAGER } from '../paths';
import { type Area, type Call, content, get, post, type UploadedFile } from '../route';
import { riskDisclosureSound } from '../sound';

/**
 * The file is optional, as a request may come without one; the handlers pass it on to
 * addAttachment as it is.
 */
interface Upload {
  file?: UploadedFile;
}

/**
 * Serves both download routes, the public one included, so it uses nothing of the user. The
 * content type comes from shownType, not directly from the stored file.
 */
const download = ({ context, query }: Call) => {
  const file = attachmentById(context, query.id);
  return content(shownType(file), file.content);
};

/**
 * Simulates text recognition on a picture of a document. As a rule `info` also has the picture's id, under the code of
 * its field; for a passport it doesn't, and the app has to upload the picture itself.
 */
const recognise =
  (values: (user: User, side?: string) => Record<string, string>) =>
  ({ context, user, body, params }: Call<Upload>) => ({
    info: withPicture(context, body.file, values(user, params.side)),
  });

function withPicture(context: Context, file: UploadedFile | undefined, values: Record<string, string>) {
  // The file is stored in any case, even if no value asks for its id, as with a passport.
  const { id } = addAttachment(context, file);
  // With the new id 77, { idCardBackId: PICTURE, idCardValidUntil: '2036-05-17' } becomes {
  // idCardBackId: '77', idCardValidUntil: '2036-05-17' }.
  return Object.fromEntries(Object.entries(values).map(([code, value]) => [code, value === PICTURE ? id : value]));
}

/** Placeholder for the id of the uploaded picture. */
const PICTURE = '(picture)';

/** The customer's own name, or a default one for a customer who has just registered. */
const holderOf = ({ name, nameEn }: User) => ({
  name: name || '林若彤',
  englishName: nameEn || 'LIN RUOTONG',
  gender: 'FEMALE',
  birthday: '1990-05-18',
});

/**
 * For identity cards, any side other than "front" is answered as the back.
 */
export const attachments: Area = {
  routes: [
    post<Upload>('capital', `${BACK_OFFICE}/attachment-service/attachment/upload`, ({ context, body }) =>
      addAttachment(context, body.file),
    ),
    get('capital', `${BACK_OFFICE}/attachment-service/attachment/download`, download),
    get('public', `${MANAGER}/attachment/download`, download),
    post('capital', `${MANAGER}/attachment/downloadByName`, () => content('audio/wav', riskDisclosureSound())),

    post<Upload>(
      'capital',
      `${MANAGER}/open-account-request/mainLandIdcardOCR/:side`,
      recognise(
        (user, side): Record<string, string> =>
          side === 'front'
            ? {
                ...holderOf(user),
                idCardFaceId: PICTURE,
                idCardNumber: '310101199005180024',
                address: '上海市黄浦区中山东一路 18 号',
              }
            : { idCardBackId: PICTURE, idCardValidUntil: '2036-05-17' },
      ),
    ),
    post<Upload>(
      'capital',
      `${MANAGER}/open-account-request/hongKongIdcardOCR/:side`,
      recognise(
        (user, side): Record<string, string> =>
          side === 'front'
            ? { ...holderOf(user), idCardFaceId: PICTURE, idCardNumber: 'R123456(7)' }
            : { idCardBackId: PICTURE },
      ),
    ),
    post<Upload>(
      'capital',
      `${MANAGER}/open-account-request/twoWayPermitOCR/:side`,
      recognise(() => ({ twoWayPermitFaceId: PICTURE, twoWayPermitNumber: 'C12345678' })),
    ),
    post<Upload>(
      'capital',
      `${MANAGER}/open-account-request/passportOCR`,
      recognise((user) => ({ ...holderOf(user), idCardNumber: 'E12345678' })),
    ),
    post<{ videoId: string; certNo: string; certName: string }>(
      'capital',
      `${MANAGER}/verify/face`,
      ({ context, body }) => {
        const { type } = attachmentById(context, body.videoId);
        // A failed check is an ordinary reply with the result F and a message for the customer,
        // not a refusal. The type is tested first, so a photo is reported before missing
        // certificate data.
        if (!type.startsWith('video/')) return { result: 'F', message: '未检测到人脸，请重新拍摄' };
        if (!body.certNo || !body.certName) return { result: 'F', message: '缺少证件信息，请先完成身份认证' };
        // The id of the check is made from the first eight characters of the video's id.
        return { result: 'T', id: `FACE-${body.videoId.slice(0, 8)}`, message: '' };
      },
    ),
  ],
};

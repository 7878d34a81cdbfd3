/*
 * Hands one fixed page record to `FieldsPage`, with its attributes built by `field` from a kind, a
 * label and, for the sound entry, further settings. The record is a module constant, so each mount
 * is given the same starting data.
 */
import type { PageRecord } from '@/features/accountForm/fieldValues';
import { FieldsPage, field } from '../FieldsPage';

/** Fields for pictures, videos and sound. Uploads need a running server. */
const record: PageRecord = {
  nextPageName: '证件、视频与签名',
  nextPageNum: 2,
  nextProgress: 0.14,
  showNextButton: true,
  data: { idCardType: 'HONG KONG USERS', name: '欧阳若彤', idCardNumber: 'R123456(7)' },
  attributes: [
    field('twoWayPermitFace', '往来内地通行证正面'),
    field('twoWayPermitBack', '往来内地通行证反面'),
    field('idCards', '其他身份证件（如护照、港澳居民来往内地通行证、驾驶执照）'),
    field('passport', '护照照片'),
    field('proofUpload', '银行卡或账单照片'),
    field('audio', '风险揭示', {
      allowableValueMap: { fileName: 'risk.wav' },
      additionalInfo: { title: '场外衍生品交易风险揭示书（语音播报版，请完整收听）' },
    }),
    field('faceVerify', '身份验证视频'),
    field('signature', '签名'),
  ],
};

export const Section = () => <FieldsPage record={record} />;

import { readDocument, storeDocument } from '@/components/accountForm/documents';
import { FormPageScreen } from '@/components/accountForm/FormPageScreen';
import type { PageRecord } from '@/components/accountForm/fieldValues';
import type { FormFlow, LatestRecord } from '@/components/accountForm/formPage';
import { Toast } from '@/components/Toast';
import type { FormField } from '@/services/http/api/applications';

const field = (showType: string, name: string, more: Partial<FormField> = {}): FormField => ({
  code: showType,
  showType,
  name,
  required: true,
  ...more,
});

/** Fields that take pictures, videos and sound. A back end has to be there for what they send. */
const record: PageRecord = {
  nextPageName: '证件、视频与签名',
  nextPageNum: 2,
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

let newest = record;
const latest: LatestRecord = {
  get: () => newest,
  set: (newer) => {
    newest = newer;
  },
};

const flow: FormFlow = {
  // objects to every field that is empty
  step: async ({ data = {} }) => {
    const missing = record.attributes?.filter(({ code }) => !data[code]) ?? [];
    const dynamicAttributes = missing.map(({ code, name }) => ({
      code,
      level: 'ERROR' as const,
      message: `请完成${name}`,
    }));
    return { error: false, success: true, data: { ...record, data, dynamicAttributes } };
  },
  recalculation: ({ values }) => ({ currentPageName: '', data: values }),
  checksLastPage: false,
  save: async () => [],
  readPicture: readDocument,
  storePicture: storeDocument,
};

export function Section() {
  return (
    <FormPageScreen
      flow={flow}
      latest={latest}
      number={1}
      words={{ goOn: '继续', quit: '退出', close: '关闭' }}
      onNext={() => Toast.success('全部完成')}
      onSubmitted={() => {}}
      onClose={() => {}}
      testID="fields"
    />
  );
}

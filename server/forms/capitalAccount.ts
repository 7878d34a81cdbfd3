/*
 * Describes the application for a capital account as pages that `takeStep` and `checkForm` in
 * form.ts run. `fields` builds a page from the values collected so far, and `check` judges the
 * content of values that are present. Errors hold the customer on the page, while warnings travel
 * along with the next one. All pages share one set of values keyed by field code, so an answer on
 * one page can shape another. `checkForm` goes through every page again with the final values:
 * someone who switches from overseas to mainland user late on lacks the mainland documents.
 */
import type { FormField, FormValues } from '@/services/http/api/applications';
import { error, type Form, field, needed, warning } from './form';

const YES_NO = { true: '是', false: '否' };

/** A card per kind of applicant: the label is the JSON text of its two lines. */
const certified = (title: string, detail: string) => JSON.stringify({ title, detail });

/** The required documents depend on the applicant's residence. Codes with "Face" are front sides. */
function documentFields({ idCardType }: FormValues): FormField[] {
  // The three variants share the code `idCardNumber`, so a number typed for one residence stays in
  // the values when another is chosen.
  if (idCardType === 'OVERSEAS USERS') {
    return [
      needed('passport', 'passportId', '护照照片'),
      field('idCards', 'otherIdCards', '其他身份证件（选填）'),
      needed('input', 'idCardNumber', '护照号码', { additionalInfo: { toUpperCase: true, trimType: 'all' } }),
    ];
  }
  if (idCardType === 'HONG KONG USERS') {
    return [
      needed('faceIdCard', 'idCardFaceId', '香港身份证正面'),
      needed('twoWayPermitFace', 'twoWayPermitFaceId', '往来内地通行证正面'),
      needed('twoWayPermitBack', 'twoWayPermitBackId', '往来内地通行证反面'),
      needed('input', 'idCardNumber', '香港身份证号码', { additionalInfo: { toUpperCase: true, trimType: 'all' } }),
    ];
  }
  // Also reached while no residence has been chosen, so mainland documents are the default.
  return [
    needed('faceIdCard', 'idCardFaceId', '身份证人像面'),
    needed('backIdCard', 'idCardBackId', '身份证国徽面'),
    needed('input', 'idCardNumber', '身份证号码', { additionalInfo: { toUpperCase: true, trimType: 'all' } }),
    needed('date', 'idCardValidUntil', '证件有效期至'),
  ];
}

export const capitalAccountForm: Form = {
  showProgressBar: true,
  pages: [
    {
      name: '选择类型',
      // The keys of `idCardType` are compared word for word in `documentFields` and in the check
      // of the next page, so a renamed key has to change there too. A `defaultValue` is only sent
      // along with its field; the required check looks at the submitted values alone, and an empty
      // list counts as missing.
      fields: () => [
        field('titleText', 'accountTypeTitle', '请选择要开立的账户'),
        needed('typeTagPicker', 'accountType', '账户类型', {
          multipleSelection: true,
          defaultValue: ['CASH ACCOUNT', 'MARGIN ACCOUNT'],
          allowableValueMap: { 'CASH ACCOUNT': '现金账户', 'MARGIN ACCOUNT': '保证金账户' },
        }),
        field('titleText', 'idCardTypeTitle', '请选择您的身份'),
        needed('certifiedType', 'idCardType', '身份类型', {
          allowableValueMap: {
            'MAINLAND USERS': certified('中国内地居民', '使用居民身份证开户'),
            'HONG KONG USERS': certified('中国香港居民', '使用香港身份证及往来内地通行证开户'),
            'OVERSEAS USERS': certified('海外用户', '使用护照开户'),
          },
          additionalInfo: { allowableKeysOrder: ['MAINLAND USERS', 'HONG KONG USERS', 'OVERSEAS USERS'] },
        }),
      ],
    },
    {
      name: '身份认证',
      // The document fields follow the residence chosen on the page before. `identityConfirmed` is
      // a tick box to form.ts, so only the value true fills it in.
      fields: (values) => [
        field('text', 'identityHint', '请拍摄证件原件，确保四角完整、字迹清晰。识别后请核对以下信息。'),
        ...documentFields(values),
        needed('input', 'name', '姓名', { additionalInfo: { trimType: 'between' } }),
        needed('englishInput', 'englishName', '英文姓名'),
        needed('radio', 'gender', '性别', { allowableValueMap: { MALE: '男', FEMALE: '女' } }),
        needed('date', 'birthday', '出生日期'),
        needed('nextRadio', 'identityConfirmed', '本人确认以上身份信息真实、完整、有效'),
      ],
      // Checks mainland numbers only: 17 digits, then a digit or a capital X; a small x fails. An
      // empty number passes here, because the required check already reports it and the customer
      // would otherwise see two errors.
      check: ({ idCardType, idCardNumber }) =>
        idCardType === 'MAINLAND USERS' && idCardNumber && !/^\d{17}[\dX]$/.test(String(idCardNumber))
          ? [error('idCardNumber', '身份证号码格式错误')]
          : [],
    },
    {
      name: '联系方式与银行账户',
      // `businessName` appears, and is required, only for the self-employed. When the occupation
      // changes, a name already given stays in the values but is no longer asked for.
      // `fundSources` has a value map, so a list with at least one entry fills it in, unlike a
      // checkbox without a map, which must be true.
      fields: ({ occupation }) => [
        needed('input', 'emailAddress', '电子邮箱', { additionalInfo: { trimType: 'all' } }),
        needed('textarea', 'address', '居住地址'),
        needed('select', 'occupation', '职业', {
          doGenerate: true,
          allowableValueMap: { EMPLOYED: '在职', SELF_EMPLOYED: '自雇', STUDENT: '学生', RETIRED: '退休' },
        }),
        ...(occupation === 'SELF_EMPLOYED' ? [needed('input', 'businessName', '经营实体名称')] : []),
        needed('numberInput', 'workingYears', '工作年限'),
        needed('checkbox', 'fundSources', '资金来源（可多选）', {
          allowableValueMap: { SALARY: '工资收入', INVESTMENT: '投资收益', BUSINESS: '经营所得', OTHER: '其他' },
        }),
        needed('tagPicker', 'isUsTaxResident', '您是否为美国税务居民？', {
          dataType: 'BOOLEAN',
          defaultValue: 'false',
          allowableValueMap: YES_NO,
        }),
        needed('bankSelector', 'bankName', '开户银行'),
        field('hiddenTag', 'bankCode', '银行代码'),
        needed('number', 'bankAccount', '银行账号'),
        needed('proofUpload', 'bankProofId', '银行卡或账单照片'),
        field('bankAccountList', 'firstDepositAccount', '首次入金收款账户'),
        field('remittanceOperationGuide', 'remittanceGuide', '资金汇款操作指南', {
          subFields: [
            { code: 'step1', name: '1、请使用本人同名银行账户汇款。' },
            { code: 'step2', name: '2、汇款附言请填写您的资金账号。' },
            { code: 'step3', name: '3、汇款完成后，请在“存入资金”中上传凭证。' },
          ],
        }),
      ],
      check: ({ emailAddress, bankAccount, occupation, isUsTaxResident }) => [
        ...(emailAddress && !/^\S+@\S+\.\S+$/.test(String(emailAddress))
          ? [error('emailAddress', '邮箱格式错误')]
          : []),
        ...(bankAccount && !/^\d{8,24}$/.test(String(bankAccount)) ? [error('bankAccount', '银行账号格式错误')] : []),
        ...(occupation === 'STUDENT' ? [warning('occupation', '学生客户的保证金账户额度将受到限制，是否继续？')] : []),
        // The page has no field for the department that decides this.
        ...(String(isUsTaxResident) === 'true'
          ? [error('taxCompliance', '暂不支持美国税务居民在线开户，请联系客服办理')]
          : []),
      ],
    },
    {
      name: '视频验证',
      // The type isn't among the `CHOICES` of form.ts, so a missing video is reported as
      // "请完成身份验证视频" and not with "请选择".
      fields: () => [needed('faceVerify', 'faceVideoId', '身份验证视频')],
    },
    {
      name: '预约见证',
      fields: () => [
        field('text', 'appointmentHint', '见证人员将在您预约的时间与您视频通话，全程约 30 分钟。'),
        needed('intradayTimePeriod', 'onSiteVerificationStartDate', '预约时间', {
          additionalInfo: { startTime: '09:30', endTime: '17:15', period: 45 },
        }),
      ],
    },
    {
      name: '签署文件',
      // `name` has the same code as the input on the identity page, so it stands for the value
      // entered there; not being required, it can't block this page. `agreeDocuments` has no value
      // map, which makes it a tick box that must be true. `takeStep` stays on this page even
      // without errors, as it is the last.
      fields: () => [
        field('fieldShow', 'name', '申请人'),
        field('linkedText', 'signHint', '签署说明', {
          defaultValue: '请在签名前仔细阅读以下文件。签名一经提交即具有法律效力。',
        }),
        needed('checkbox', 'agreeDocuments', agreement('serviceAgreement', '服务协议')),
        needed('agreeControl', 'isBeneficialOwner', '受益人声明', {
          subFields: [
            { code: 'agree', name: '本人是账户的最终受益人', defaultValue: 'true' },
            { code: 'disagree', name: '本人不是账户的最终受益人', defaultValue: 'false' },
          ],
        }),
        needed('signature', 'signatureId', '签名'),
      ],
    },
  ],
};

/**
 * Returns a field label with a link in it; "serviceAgreement" is also a key of the texts in
 * documents.ts. The attributes have no quotation marks, so a space in a name or title would cut
 * the value short.
 */
export const agreement = (name: string, title: string) =>
  `本人已阅读并同意<a name=${name} title=${title}>《${title}》</a>`;

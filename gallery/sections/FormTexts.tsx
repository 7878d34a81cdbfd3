/*
 * Hands `FieldsPage` a record that puts many kinds of form field on one page, some with starting
 * values and some empty. A field and its value are tied by name: the field with the code
 * `readonly` has a `readonly` entry in `data`, and `nextRadio` has the code `confirmed`, which is
 * set there too. Where a kind occurs twice, as `input` and `tagPicker` do, one of the two gets a
 * code of its own to keep them apart. The number field with a suffix names `marginCurrency` as its
 * source, which `data` sets to CNY.
 */
import type { PageRecord } from '@/features/accountForm/fieldValues';
import { FieldsPage, field } from '../FieldsPage';

/**
 * Serves as label, option text, detail and default value alike, so one change here alters the
 * wrapping of all these places at once.
 */
const LONG =
  '您在过去三年内是否曾担任任何上市公司的董事、监事、高级管理人员，或者直接、间接持有其百分之五以上的股份或表决权？';
/**
 * Object keys are strings, so the answers are `'true'` and `'false'` here, although the field that
 * uses them declares the data type `BOOLEAN`.
 */
const YES_NO = { true: '是', false: '否' };

/** Text inputs, choices and read-only fields, with short and long labels. */
const record: PageRecord = {
  nextPageName: '联系方式、职业、资金来源与税务居民身份声明',
  nextPageNum: 2,
  showNextButton: true,
  data: {
    fieldShow: '1,234,567,890.12 CNY',
    marginCurrency: 'CNY',
    numberInputWithSuffix: '1234567890.5',
    typeTagPicker: ['SWAP'],
    readonly: '310101199005180024',
    // the button is disabled without these three
    agreeControl: false,
    smsVerification: 'token',
    confirmed: true,
  },
  attributes: [
    field('titleText', '请填写您的资料', { required: false }),
    field('text', '请先阅读<a name=notice title=开户须知>《开户须知》</a>，\n再逐项填写。资料将用于身份核对。', {
      required: false,
    }),
    field('input', '电子邮箱'),
    field('input', '证件号码（由识别结果填入，如有误请重新拍摄证件）', { code: 'readonly', readonly: true }),
    field('englishInput', '英文姓名'),
    field('textarea', LONG),
    field('number', '银行账号'),
    field('numberInput', '工作年限'),
    field('numberInputWithSuffix', '初始保证金', { allowableValueMap: { suffixCode: 'marginCurrency' } }),
    field('date', '证件有效期至'),
    field('intradayTimePeriod', '预约时间'),
    field('select', LONG, { allowableValueMap: { A: LONG, B: '否' } }),
    field('radio', LONG, { allowableValueMap: { A: LONG, B: '否' } }),
    field('checkbox', '资金来源（可多选）', {
      allowableValueMap: { A: '本人同意[隐私政策](https://example.com/privacy)所列的用途', B: LONG },
    }),
    field('singleCheckbox', `本人确认<a name=risk title=风险揭示书>《风险揭示书》</a>${LONG}`),
    field('tagPicker', '您是否为美国税务居民？', { dataType: 'BOOLEAN', allowableValueMap: YES_NO }),
    field('tagPicker', '您投资过哪些产品？', {
      code: 'products',
      multipleSelection: true,
      allowableValueMap: { A: '股票、基金、债券及其衍生品', B: '均未投资过', C: '场外期权与收益互换' },
    }),
    field('typeTagPicker', '业务类型', {
      multipleSelection: true,
      allowableValueMap: { SWAP: '收益互换', OPTION: '场外期权（含雪球、气囊等结构，需另行签署风险揭示书）' },
    }),
    field('certifiedType', '身份类型', {
      allowableValueMap: { A: JSON.stringify({ title: '中国内地居民', detail: LONG }), B: '海外用户' },
    }),
    field('agreeControl', '受益人声明', {
      subFields: [
        { code: 'yes', name: '本人是账户的最终受益人', defaultValue: 'true' },
        { code: 'no', name: LONG, defaultValue: 'false' },
      ],
    }),
    field('bankSelector', '开户银行'),
    field('bankAccountList', '首次入金收款账户'),
    field('paymentAccountList', '保证金收款账户'),
    field('linkedText', '说明', { defaultValue: '请在签名前仔细阅读以下文件。签名一经提交即具有法律效力。' }),
    field('fieldShow', '授权购买力'),
    field('fieldsShow', '合约条款', {
      subFields: [
        { code: 'a', name: '初始保证金', defaultValue: '1,234,567,890.12 CNY' },
        { code: 'b', name: '预警与强制平仓条件', defaultValue: LONG },
        { code: 'c', name: '备注' },
      ],
    }),
    field('remittanceOperationGuide', '指南', { subFields: [{ code: 'a', name: LONG }] }),
    field('smsVerification', '身份验证'),
    field('somethingNew', '本版本尚不认识的字段'),
    field('nextRadio', `本人确认：${LONG}`, { code: 'confirmed' }),
  ],
};

export const Section = () => <FieldsPage record={record} />;

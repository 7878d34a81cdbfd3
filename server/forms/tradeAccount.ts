/*
 * Defines a form in three pages: contract terms, risk disclosure with signature, and identity
 * verification. `compute` fills in defaults and derives the purchase power, while the functions of
 * the pages turn entered values into options, shown terms and checks. The margin is read through
 * `decimal` throughout, so text that isn't a plain unsigned number counts as not entered.
 */
import { BigNumber } from 'bignumber.js';
import type { FormValues } from '@/services/http/api/applications';
import { agreement } from './capitalAccount';
import { error, type Form, field, needed, warning } from './form';

/**
 * The three limits are compared with the bare number, whichever currency was chosen, and a margin
 * equal to a limit passes without a message.
 */
const SMALLEST_MARGIN = 100_000;
const CONFIRMED_MARGIN = 5_000_000;
const LARGE_MARGIN = 10_000_000;

const CURRENCIES = { CNY: '人民币', USD: '美元', HKD: '港币' };

/** Undefined until the customer has entered a number. */
const decimal = (value: unknown) =>
  /^\d+(\.\d+)?$/.test(String(value ?? '')) ? new BigNumber(String(value)) : undefined;

/** Hong Kong shares only have a leverage of two. The app requests a recalculation by sending no ratio. */
const leverageOf = ({ transactionCategory, leverageRatio }: FormValues) =>
  transactionCategory === 'HK' ? '2' : String(leverageRatio ?? '4');

export const tradeAccountForm: Form = {
  showProgressBar: false,
  compute(values) {
    // Settles the ratio before the purchase power is worked out, so a switch to Hong Kong shares
    // replaces a ratio of 4 with 2. A margin of 150000 then gives 300,000.00; with a ratio of 4 it
    // gives 600,000.00.
    const leverageRatio = leverageOf(values);
    const margin = decimal(values.marginAmount);
    return {
      transactionCategory: values.transactionCategory ?? 'A_SHARE',
      marginCurrency: values.marginCurrency ?? 'CNY',
      leverageRatio,
      purchasePower: margin ? margin.times(leverageRatio).toFormat(2) : '--',
    };
  },
  pages: [
    {
      name: '选择合约条款',
      // A function, since the choices for the leverage depend on the category. They must agree
      // with `leverageOf`, which turns any ratio into 2 for HK.
      fields: ({ transactionCategory }) => [
        needed('typeTagPicker', 'businessScopes', '业务类型', {
          multipleSelection: true,
          defaultValue: ['SWAP', 'OPTION'],
          allowableValueMap: { SWAP: '收益互换', OPTION: '场外期权' },
        }),
        needed('radio', 'transactionCategory', '交易品种', {
          doGenerate: true,
          defaultValue: 'A_SHARE',
          allowableValueMap: { A_SHARE: '沪深市场', HK: '香港市场' },
        }),
        needed('select', 'leverageRatio', '杠杆倍数', {
          doGenerate: true,
          defaultValue: '4',
          allowableValueMap: transactionCategory === 'HK' ? { 2: '2倍' } : { 2: '2倍', 3: '3倍', 4: '4倍' },
        }),
        needed('select', 'marginCurrency', '保证金币种', { defaultValue: 'CNY', allowableValueMap: CURRENCIES }),
        needed('numberInputWithSuffix', 'marginAmount', '初始保证金', {
          doGenerate: true,
          allowableValueMap: { suffixCode: 'marginCurrency' },
        }),
        field('fieldShow', 'purchasePower', '授权购买力'),
        field('paymentAccountList', 'paymentAccount', '保证金收款账户'),
      ],
      // No number yet means no message: `margin?.` gives undefined and both tests fail. 99,999
      // gives an error, 100,000 nothing, and 10,000,001 a warning that asks whether to go on.
      check: ({ marginAmount }) => {
        const margin = decimal(marginAmount);
        if (margin?.lt(SMALLEST_MARGIN)) return [error('marginAmount', '初始保证金不能低于 100,000.00')];
        if (margin?.gt(LARGE_MARGIN)) return [warning('marginAmount', '初始保证金较大，审批时间可能延长，是否继续？')];
        return [];
      },
    },
    {
      name: '风险揭示与签署',
      fields: ({ marginCurrency, marginAmount, leverageRatio }) => [
        field('fieldsShow', 'terms', '合约条款', {
          subFields: [
            {
              code: 'margin',
              name: '初始保证金',
              defaultValue: `${decimal(marginAmount)?.toFormat(2) ?? '--'} ${marginCurrency ?? ''}`.trim(),
            },
            { code: 'leverage', name: '杠杆倍数', defaultValue: `${leverageRatio}倍` },
            { code: 'term', name: '合约期限', defaultValue: '12个月' },
          ],
        }),
        needed('audio', 'riskAudio', '风险揭示音频', {
          allowableValueMap: { fileName: '风险揭示.wav' },
          additionalInfo: { title: '收益互换业务风险揭示' },
        }),
        needed('intradayTimePeriod', 'onSiteVerificationStartDate', '预约回访时间', {
          additionalInfo: { startTime: '09:00', endTime: '18:00', period: 30 },
        }),
        needed('singleCheckbox', 'agreeRisk', agreement('riskDisclosure', '风险揭示书')),
        needed('signature', 'signatureId', '签名'),
      ],
    },
    {
      name: '验证身份',
      fields: () => [needed('smsVerification', 'smsVerification', '身份验证')],
      // A lower threshold than on the first page: 6,000,000 passes there without a message and
      // gets a warning here, while 12,000,000 gets one on both pages.
      check: ({ marginAmount }) =>
        decimal(marginAmount)?.gt(CONFIRMED_MARGIN)
          ? [warning('marginAmount', '提交后客服将致电与您确认初始保证金，请保持电话畅通，是否继续？')]
          : [],
    },
  ],
};

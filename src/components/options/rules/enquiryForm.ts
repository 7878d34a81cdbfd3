import type { TradeAccountRecord } from '@/services/http/api/accounts';
import type { EnquiryOrderBody } from '@/services/http/api/options';
import type { Instrument } from '@/utils/instrument';
import { readDecimal } from '@/utils/number';

export const MOST_INSTRUMENTS = 5;
export const MOST_STRATEGIES = 3;

export const TERMS = ['2W', '1M', '2M', '3M', '6M', '1Y'] as const;

/** What the customer asks prices for: each structure and term of each underlying gets a price of its own. */
export interface EnquiryForm {
  instruments: readonly Pick<Instrument, 'instrumentId' | 'instrumentName'>[];
  strategies: readonly { id: string; name: string }[];
  terms: readonly string[];
  /** In 万, '' for none. */
  size: string;
  /** The first day on which the option may be exercised: one trading day after the start, or five. */
  exercisableFrom: 't1' | 't5';
  /** Whether a row of days at the upper price limit ends the option. */
  endsAfterLimitUps: boolean;
  /** Whether a dividend lowers the first price. */
  isAdjustedForDividends: boolean;
}

export const emptyEnquiry: EnquiryForm = {
  instruments: [],
  strategies: [],
  terms: [],
  size: '',
  exercisableFrom: 't1',
  endsAfterLimitUps: true,
  isAdjustedForDividends: true,
};

/** The first reason why the enquiry can't be sent; undefined when it can. The minimum is in 万. */
export function checkEnquiry(form: EnquiryForm, minimum: number): string | undefined {
  if (form.instruments.length === 0) return '请至少选择一个标的物';
  if (form.strategies.length === 0) return '请至少选择一个结构';
  if (form.terms.length === 0) return '请至少选择一个期限';
  if (form.size.trim() === '') return '请输入询价规模';
  const size = readDecimal(form.size);
  if (!size?.gt(0)) return '请输入有效的询价规模';
  return size.lt(minimum) ? `询价规模不能小于${minimum}万元` : undefined;
}

interface Enquiry {
  form: EnquiryForm;
  account: Pick<TradeAccountRecord, 'partyId' | 'partyName'>;
  /** Whether the broker takes the rules at the end of the form. */
  hasOtherRules: boolean;
}

export const enquiryBody = ({ form, account, hasOtherRules }: Enquiry): EnquiryOrderBody => ({
  instrumentList: form.instruments.map(({ instrumentId, instrumentName }) => [instrumentName, instrumentId].join(' ')),
  strategyList: form.strategies.map(({ id, name }) => ({ id, name })),
  termWithTypeList: [...form.terms],
  enquiryNotional: form.size,
  enquiryParty: { id: account.partyId, userName: account.partyName },
  optionType: 'VANILLA',
  ...(hasOtherRules && {
    otherRules: [
      form.exercisableFrom,
      form.endsAfterLimitUps ? '连续涨停强平' : '连续涨停不强平',
      form.isAdjustedForDividends ? '分红调整期初价格' : '分红不调整期初价格',
    ],
  }),
  termType: 2,
  switcher: false,
});

/*
 * Holds the rules of an option enquiry apart from any screen: what the customer enters, its
 * starting values and limits, the check before sending and the translation into the request.
 * Entries should pass `enquiryError` first, because `enquiryBody` checks nothing. No state is kept
 * here, and arguments aren't changed.
 */
import type { EnquiryOrderBody } from '@/services/http/api/options';
import type { OptionStrategy } from '@/stores/global';
import type { Id } from '@/utils/id';
import type { Instrument } from '@/utils/instrument';
import { readDecimal } from '@/utils/number';

/** The customer's entries for an enquiry about option prices. */
export interface EnquiryEntries {
  instruments: readonly Pick<Instrument, 'instrumentId' | 'instrumentName'>[];
  strategies: OptionStrategy['value'][];
  terms: string[];
  /** In 10,000 yuan, '' for none. */
  notional: string;
  earliestVestingDate: 't1' | 't5';
  knockedOut: boolean;
  adjustmentBasedPrice: boolean;
}

export const emptyEnquiry: EnquiryEntries = {
  instruments: [],
  strategies: [],
  terms: [],
  notional: '',
  earliestVestingDate: 't1',
  knockedOut: true,
  adjustmentBasedPrice: true,
};

export const TERMS = ['2W', '1M', '2M', '3M', '6M', '1Y'];
export const MAX_INSTRUMENTS = 5;
export const MAX_STRATEGIES = 3;

/** The validation message; undefined when the enquiry can be sent. */
export function enquiryError(
  { instruments, strategies, terms, notional }: EnquiryEntries,
  smallest: number,
): string | undefined {
  // The first mistake found is the one reported, so the order of the checks is the order in which
  // the customer is led through them.
  if (instruments.length === 0) return '请至少选择一个标的物';
  if (strategies.length === 0) return '请至少选择一个结构';
  if (terms.length === 0) return '请至少选择一个期限';
  if (notional.trim() === '') return '请输入询价规模';
  const size = readDecimal(notional);
  // If no number could be read, `?.` gives undefined, so such text is refused here together with
  // zero and negative sizes.
  if (!size?.gt(0)) return '请输入有效的询价规模';
  return size.lt(smallest) ? `询价规模不能小于${smallest}万元` : undefined;
}

interface Asked {
  options: readonly OptionStrategy[];
  party: { partyId: Id; partyName: string };
  withOtherRules: boolean;
}

export function enquiryBody(
  { instruments, strategies, terms, notional, ...rules }: EnquiryEntries,
  { options, party, withOtherRules }: Asked,
): EnquiryOrderBody {
  // The list has no keys, so each rule must be clear from its own text; a "no" is therefore
  // written out rather than left out.
  const otherRules = [
    rules.earliestVestingDate,
    rules.knockedOut ? '连续涨停强平' : '连续涨停不强平',
    rules.adjustmentBasedPrice ? '分红调整期初价格' : '分红不调整期初价格',
  ];
  // The size goes out as the string that was entered, not as the parsed number. An id without a
  // matching option would still be sent, with an empty name.
  return {
    instrumentList: instruments.map(({ instrumentId, instrumentName }) => [instrumentName, instrumentId].join(' ')),
    strategyList: strategies.map((id) => ({ id, name: options.find(({ value }) => value === id)?.label ?? '' })),
    termWithTypeList: terms,
    enquiryNotional: notional,
    enquiryParty: { id: party.partyId, userName: party.partyName },
    optionType: 'VANILLA',
    ...(withOtherRules && { otherRules }),
    termType: 2,
    switcher: false,
  };
}

/** The structures in the order in which customers look for them; others follow in the server's order. */
const WELL_KNOWN = ['100C', '103C', '105C', '110C', '120C', '80C', '95C', '90C'];

/**
 * Sorts a copy, since `sort` works in place and the list belongs to the caller. The sort is
 * stable, so structures with an equal place keep their order.
 */
export function sortStrategies(strategies: readonly OptionStrategy[]): OptionStrategy[] {
  const place = ({ label }: OptionStrategy) => {
    // A label only has to contain the code; with several codes in it, the one listed first counts.
    const index = WELL_KNOWN.findIndex((code) => label.includes(code));
    // Places run from 0 to 7, so 8 puts the rest at the end; the -1 of `findIndex` would put them
    // first.
    return index < 0 ? WELL_KNOWN.length : index;
  };
  return [...strategies].sort((one, other) => place(one) - place(other));
}

/*
 * Tests the check of an enquiry form and the request body built from it. Both tests start from one
 * valid form and override single fields.
 */
import { checkEnquiry, type EnquiryForm, emptyEnquiry, enquiryBody } from './enquiryForm';

const form: EnquiryForm = {
  ...emptyEnquiry,
  instruments: [{ instrumentId: '609001.SH', instrumentName: '示例控股' }],
  strategies: [{ id: 'STR', name: '100C' }],
  terms: ['1M', '2W'],
  size: '50',
};

// Some rows break several rules at once, which pins the order of the checks: without terms and
// size, the missing term is told first. With the minimum of 50, '49.99' is refused and the form's
// own '50' passes.
it.each<[Partial<EnquiryForm>, string | undefined]>([
  [emptyEnquiry, '请至少选择一个标的物'],
  [{ strategies: [], terms: [] }, '请至少选择一个结构'],
  [{ terms: [], size: '' }, '请至少选择一个期限'],
  [{ size: ' ' }, '请输入询价规模'],
  [{ size: '0' }, '请输入有效的询价规模'],
  [{ size: '49.99' }, '询价规模不能小于50万元'],
  [{}, undefined],
])('an enquiry with %j: %s', (fields, refusal) => {
  expect(checkEnquiry({ ...form, ...fields }, 50)).toBe(refusal);
});

it('names underlyings and rules in texts, and the account that asks', () => {
  const account = { partyId: 'T1', partyName: 'trs800101' };
  const body = {
    instrumentList: ['示例控股 609001.SH'],
    strategyList: [{ id: 'STR', name: '100C' }],
    termWithTypeList: ['1M', '2W'],
    enquiryNotional: '50',
    enquiryParty: { id: 'T1', userName: 'trs800101' },
    optionType: 'VANILLA',
    termType: 2,
    switcher: false,
  };
  // Without other rules the body has no `otherRules` at all.
  expect(enquiryBody({ form, account, hasOtherRules: false })).toEqual(body);
  expect(enquiryBody({ form: { ...form, endsAfterLimitUps: false }, account, hasOtherRules: true })).toEqual({
    ...body,
    otherRules: ['t1', '连续涨停不强平', '分红调整期初价格'],
  });
});

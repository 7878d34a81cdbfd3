/*
 * Checks the pure functions of `./enquiry`: the order of the validation messages, the shape of the
 * request body and the sorting of structures.
 */
import { emptyEnquiry, enquiryBody, enquiryError, sortStrategies } from './enquiry';

/**
 * A complete enquiry that passes validation; the cases below replace parts of it. The ids mix a
 * string and a number, and both must reach the body unchanged.
 */
const entries = {
  ...emptyEnquiry,
  instruments: [{ instrumentId: 'X.SH', instrumentName: '砚池' }],
  strategies: ['s1', 3104],
  terms: ['1M', '2W'],
  notional: '100',
};

it.each([
  [emptyEnquiry, '请至少选择一个标的物'],
  [{ strategies: [], terms: [] }, '请至少选择一个结构'],
  [{ terms: [] }, '请至少选择一个期限'],
  [{ notional: '' }, '请输入询价规模'],
  [{ notional: '0' }, '请输入有效的询价规模'],
  [{ notional: '49' }, '询价规模不能小于50万元'],
  [{ notional: '50' }, undefined],
])('with %j the customer reads %j', (change, error) => {
  // The smallest size is inclusive: with 50, '49' is refused and '50' passes.
  expect(enquiryError({ ...entries, ...change }, 50)).toBe(error);
});

it('the request contains the name and id of the instrument, and the account', () => {
  const asked = {
    options: [
      { value: 's1', label: '100C' },
      { value: 3104, label: '105C' },
    ],
    party: { partyId: 'P', partyName: 'trs' },
    withOtherRules: true,
  };
  expect(enquiryBody(entries, asked)).toEqual({
    instrumentList: ['砚池 X.SH'],
    strategyList: [
      { id: 's1', name: '100C' },
      { id: 3104, name: '105C' },
    ],
    termWithTypeList: ['1M', '2W'],
    enquiryNotional: '100',
    enquiryParty: { id: 'P', userName: 'trs' },
    optionType: 'VANILLA',
    otherRules: ['t1', '连续涨停强平', '分红调整期初价格'],
    termType: 2,
    switcher: false,
  });
  // Without the flag the key must be missing, not just empty.
  expect(enquiryBody(entries, { ...asked, withOtherRules: false })).not.toHaveProperty('otherRules');
});

it('lists well-known structures first', () => {
  // The first three have places 6, 0 and 5 among the well-known codes; '雪球' contains none of them
  // and goes last, '80C' before '95C'.
  const labels = ['95C', '100C', '雪球', '80C'];
  expect(sortStrategies(labels.map((label) => ({ label, value: label }))).map(({ label }) => label)).toEqual([
    '100C',
    '80C',
    '95C',
    '雪球',
  ]);
});

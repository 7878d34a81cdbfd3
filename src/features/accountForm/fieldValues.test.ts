/*
 * Checks the pure functions that normalize typed amounts, compare entries and read a page from the
 * server. Most cases are rows of a table, so a new rule usually needs just another row; the last
 * test builds whole pages, because the code given to a field depends on its neighbours.
 */
import type { FormField } from '@/services/http/api/applications';
import { entriesOf, isSameEntry, readFormPage, tidied } from './fieldValues';

it.each([
  ['600000.', '600000'],
  ['0050.50', '50.50'],
  ['.5', '0.5'],
  ['.', ''],
  [undefined, ''],
])('the typed amount %s becomes "%s"', async (typed, amount) => {
  // "0050.50" loses its leading zeros but keeps its fraction as typed, while ".5" gets a zero in
  // front. A lone point has neither part and becomes empty.
  expect(await tidied({ code: 'marginAmount', name: '', showType: 'numberInputWithSuffix' }, typed)).toBe(amount);
});

it.each([
  ['numberInputWithSuffix', '50000', '50000.00', true],
  ['number', '0622', '622', false], // of a bank account
  ['number', 2000000, '2000000.00', true],
  ['number', '100', '1', false],
  ['numberInput', '6', '6.0', true],
  ['date', '2036-05-17', '2036-05-17 00:00:00', true],
  ['date', '长期', '2036-05-17', false],
  ['tagPicker', false, 'false', true],
  ['tagPicker', null, false, false],
  ['singleCheckbox', null, false, true],
  ['checkbox', ['SALARY'], ['SALARY', 'OTHER'], false],
  ['tagPicker', ['SALARY', 'OTHER'], ['OTHER', 'SALARY'], true],
  ['idCards', ['front', 'back'], ['back', 'front'], false],
])('in a field of the kind "%s", %j and %j are the same entry: %s', (showType, one, other, isSame) => {
  // Zeros are dropped only after a decimal point, so "100" and "1" differ. "长期" has no day, so it
  // is compared as text.
  expect(isSameEntry({ code: 'x', name: '', showType }, one, other)).toBe(isSame);
});

it.each([
  ['radio', {}, 'true'],
  ['radio', { dataType: 'BOOLEAN' }, true],
  ['input', { dataType: 'BOOLEAN' }, 'true'],
  ['singleCheckbox', {}, true],
  ['checkbox', { allowableValueMap: { true: '是' } }, 'true'],
  ['checkbox', { allowableValueMap: {} }, true],
  ['agreeControl', {}, true],
])('the text "true" in a field of the kind "%s" (%j) becomes %j', (showType, more, value) => {
  const attributes = [{ code: 'x', name: '', showType, ...more }];
  // The value stays text where "true" can be an option or typed text, and becomes a boolean where
  // the field is a yes or no.
  expect(entriesOf({ attributes }, { x: 'true' })).toEqual({ x: value });
});

it('gives each field without a code its own, which stays the same when the page is recalculated', () => {
  const text = { showType: 'text' } as FormField;
  const box = { showType: 'nextRadio', code: null, name: null } as never;
  const job = { showType: 'select', code: 'job', name: '职业' };
  // Reads each page twice, since codes given by the first reading must survive the second.
  const codes = (nextPageName: string, attributes: FormField[]) =>
    readFormPage(readFormPage({ nextPageName, nextPageNum: 2, attributes })).attributes?.map(({ code }) => code) ?? [];
  const first = codes('基本信息', [text, { ...text, code: '' }, box]);
  // Three codes plus the empty string and `undefined` make five only if the codes differ and none
  // is missing.
  expect(new Set([...first, '', undefined]).size).toBe(5);
  // Only earlier fields without a code and of the same `showType` are counted, so the added `job`
  // fields shift nothing.
  expect(codes('基本信息', [job, text, text, job, box])).toEqual(['job', first[0], first[1], 'job', first[2]]);
  expect(codes('签署', [text, box]).filter((code) => first.includes(code))).toEqual([]);
});

import { entriesOf, isSameEntry, tidied } from './fieldValues';

it.each([
  ['600000.', '600000'],
  ['0050.50', '50.50'],
  ['.5', '0.5'],
  ['.', ''],
  [undefined, ''],
])('the typed amount %s becomes "%s"', async (typed, amount) => {
  expect(await tidied({ code: 'marginAmount', name: '', showType: 'numberInputWithSuffix' }, typed)).toBe(amount);
});

it.each([
  ['numberInputWithSuffix', '50000', '50000.00', true],
  ['number', '0622', '622', false], // of a bank account
  ['date', '2036-05-17', '2036-05-17 00:00:00', true],
  ['date', '长期', '2036-05-17', false],
  ['tagPicker', false, 'false', true],
  ['tagPicker', null, false, false],
  ['singleCheckbox', null, false, true],
  ['checkbox', ['SALARY'], ['SALARY', 'OTHER'], false],
  ['tagPicker', ['SALARY', 'OTHER'], ['OTHER', 'SALARY'], true],
  ['idCards', ['front', 'back'], ['back', 'front'], false],
])('in a field of the kind "%s", %j and %j are the same entry: %s', (showType, one, other, isSame) => {
  expect(isSameEntry({ code: 'x', name: '', showType }, one, other)).toBe(isSame);
});

it.each([
  ['radio', {}, 'true'],
  ['radio', { dataType: 'BOOLEAN' }, true],
  ['input', { dataType: 'BOOLEAN' }, 'true'],
  ['singleCheckbox', {}, true],
  ['checkbox', { allowableValueMap: { true: '是' } }, 'true'],
  ['agreeControl', {}, true],
])('the text "true" in a field of the kind "%s" (%j) becomes %j', (showType, more, value) => {
  const attributes = [{ code: 'x', name: '', showType, ...more }];
  expect(entriesOf({ attributes }, { x: 'true' })).toEqual({ x: value });
});

import { tidied } from './fieldValues';

it.each([
  ['600000.', '600000'],
  ['0050.50', '50.50'],
  ['.5', '0.5'],
  ['.', ''],
  [undefined, ''],
])('the typed amount %s becomes "%s"', async (typed, amount) => {
  expect(await tidied({ code: 'marginAmount', name: '', showType: 'numberInputWithSuffix' }, typed)).toBe(amount);
});

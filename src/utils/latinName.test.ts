/*
 * Compares names with their Latin spelling, among them mixed scripts, full-width input and
 * characters that sound different as a surname.
 */
import { foreignLetters, toLatinName } from './latinName';

it.each([
  ['张三 li', 'ZHANGSAN LI'],
  ['张 三', 'ZHANG SAN'],
  ['李 Lei 1号', 'LI LEI HAO'],
  ['A1-b', 'AB'],
  ['吕布', 'LYUBU'],
  ['曾国藩', 'ZENGGUOFAN'],
  ['单 田芳', 'SHAN TIANFANG'],
  ['张　三', 'ZHANG SAN'],
  ['Ｌi José·1', 'LI JOSE'],
])('writes %s as %s', async (name, latin) => {
  expect(await toLatinName(name)).toBe(latin);
});

it("keeps a letter that it can't transliterate, for the customer to replace", async () => {
  // 䶮 lies outside the range 4E00 to 9FA5, so it is never looked up.
  expect([await toLatinName('张䶮'), foreignLetters('张䶮·1'), foreignLetters('张 San')]).toEqual([
    'ZHANG䶮',
    '䶮',
    '',
  ]);
});

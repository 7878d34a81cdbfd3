import { toLatinName } from './latinName';

it.each([
  ['张三 li', 'ZHANGSAN LI'],
  ['张 三', 'ZHANG SAN'],
  ['李 Lei 1号', 'LI LEI HAO'],
  ['A1-b', 'AB'],
  ['吕布', 'LYUBU'],
  ['曾国藩', 'ZENGGUOFAN'],
  ['单 田芳', 'SHAN TIANFANG'],
])('writes %s as %s', async (name, latin) => {
  expect(await toLatinName(name)).toBe(latin);
});

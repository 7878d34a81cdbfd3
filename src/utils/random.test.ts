import { generateUUID } from './random';

it('makes ids that differ within one millisecond', () => {
  expect(generateUUID()).toMatch(/^[0-9a-f]+-[0-9a-f]{1,8}-0001$/);
  const counters = Array.from({ length: 65535 }, () => generateUUID().split('-')[2]);
  expect(new Set(counters).size).toBe(65535);
  expect([counters[65532], counters[65533], counters[65534]]).toEqual(['fffe', '0000', '0001']);
});

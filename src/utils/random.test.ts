/*
 * Checks the ids and the random integers. The first test needs a freshly loaded module, whose
 * counter starts at 0.
 */
import { generateUUID, getRandomInt } from './random';

it('makes ids that differ within one millisecond', () => {
  expect(generateUUID()).toMatch(/^[0-9a-f]+-[0-9a-f]{1,8}-0001$/);
  // The id above took 1, so these run from 2 to 65534 (fffe), then 0 and 1.
  const counters = Array.from({ length: 65535 }, () => generateUUID().split('-')[2]);
  expect(new Set(counters).size).toBe(65535);
  expect([counters[65532], counters[65533], counters[65534]]).toEqual(['fffe', '0000', '0001']);
});

it('reaches both ends of the range and nothing outside', () => {
  const seen = new Set(Array.from({ length: 500 }, () => getRandomInt(0.5, 3.5)));
  expect([...seen].sort()).toEqual([1, 2, 3]);
});

/*
 * Checks that chart settings survive a round trip through the storage, and that older or
 * incomplete stored shapes are still read.
 */
import { readJson, writeJson } from '@/platform/storage';
import { keepChartConfig, readChartConfig } from './config';

/**
 * Both values differ from the defaults, so falling back to those would fail the tests.
 */
const config = { showMa: false, adjustment: 'qfq' } as const;

it('stores the settings under those of the candles', async () => {
  await keepChartConfig(config);
  expect(await readJson('chart-storage', {})).toEqual({ line: {}, candle: config });
  expect(await readChartConfig()).toEqual(config);
});

it.each<[unknown, object]>([
  [config, config], // as some versions stored them
  [
    { line: {}, candle: { adjustment: 'other' } },
    { showMa: true, adjustment: 'normal' },
  ],
  [{}, { showMa: true, adjustment: 'normal' }],
])('reads %j', async (stored, expected) => {
  await writeJson('chart-storage', stored);
  expect(await readChartConfig()).toEqual(expected);
});

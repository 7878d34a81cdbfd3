/*
 * Checks the texts that `fundFigures` makes from small fund records: the choice of currency, the
 * source of the total, the sign of the gain, missing values and hiding. Several cases share the
 * account and the options below and override one property by spreading, so a change to these
 * constants reaches more than one test.
 */
import type { SelectedTradeAccount } from '@/stores/account';
import { fundFigures } from './fundFigures';

/**
 * The gaps matter: `marketValueAmount` is left out, and `totalFundAmount` has no USD, and both
 * must show as "-".
 */
const swapFundDetail = {
  balanceAmount: { CNY: 1234.5, USD: 171.46 },
  netAssetsAmount: { CNY: -20_000 },
  totalFundAmount: { CNY: 600_000 },
  positionPnlAmount: { CNY: -1234.5, USD: 0.004 },
};
/**
 * The purchase power of 0 must show as "0.00", since zero is a value and not a gap.
 */
const optionFundDetail = { netAssets: 1_500_000, availablePurchasePower: 0, survivalNetIncome: 12 };
const account: SelectedTradeAccount = { swapMarginMode: 'FIXED_LEVERAGE', swapFundDetail, optionFundDetail };
const inCny = { business: 'SWAP', currency: 'CNY', isVisible: true } as const;
const texts = (figures: { text: string }[]) => figures.map(({ text }) => text);

it('shows swap funds in the chosen currency, and "-" for missing values', () => {
  expect(fundFigures(account, inCny)).toMatchObject({
    total: { label: '总资产', text: '600,000.00' },
    gain: { text: '-1,234.50' },
    main: [{ text: '1,234.50' }, { text: '-' }, { text: '-' }],
  });
  expect(texts(fundFigures(account, inCny).more)).toEqual(['-', '-', '-', '-', '-20,000.00']);
  expect(fundFigures(account, { ...inCny, currency: 'USD' })).toMatchObject({
    total: { text: '-' },
    main: [{ text: '171.46' }, {}, {}],
  });
});

it('shows the net assets as the total for variable leverage', () => {
  // The total now comes from `netAssetsAmount` (-20,000), not from `totalFundAmount` (600,000).
  const { total, more } = fundFigures({ ...account, swapMarginMode: 'VARIABLE_LEVERAGE' }, inCny);
  expect([total.text, more.map(({ label }) => label)]).toEqual(['-20,000.00', ['可用资金', '累计总盈亏']]);
});

// In the last case the fund record exists and only the gain is missing, which counts as zero.
it.each([
  [{ CNY: '1234.5' }, '+1,234.50'],
  [{ CNY: 0 }, '0.00'],
  [undefined, '0.00'],
])('shows a position gain of %j as %s', (positionPnlAmount, text) => {
  expect(fundFigures({ swapFundDetail: { positionPnlAmount } }, inCny).gain.text).toBe(text);
});

it('shows "-" for every figure, also the gain, if there is no record of the swap funds', () => {
  const { total, gain, main, more } = fundFigures({}, inCny);
  // A set drops duplicates, so it equals one "-" only if all the texts are "-".
  expect(new Set(texts([total, gain, ...main, ...more]))).toEqual(new Set(['-']));
});

it('shows option funds without conversion', () => {
  // USD is chosen here, yet the plain option amounts come out unchanged.
  const { total, gain, main, more } = fundFigures(account, { ...inCny, business: 'OPTION', currency: 'USD' });
  expect(texts([total, gain, ...main])).toEqual(['1,500,000.00', '12.00', '0.00', '-', '-']);
  expect(texts(more)).toEqual(['-', '-', '-']);
});

it.each(['SWAP', 'OPTION'] as const)('hides all amounts of %s, even missing ones', (business) => {
  const { total, gain, main, more } = fundFigures({}, { ...inCny, business, isVisible: false });
  expect(new Set(texts([total, gain, ...main, ...more]))).toEqual(new Set(['****']));
});

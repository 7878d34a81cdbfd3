/*
 * Checks which label, action and warning the order and enquiry buttons get for an account, an
 * instrument and their load states. The cases start from a situation in which an order is allowed
 * and override a few fields, so a different result comes from those. The checked functions work on
 * their arguments alone, so no store or server is set up.
 */
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { enquiryPermission, isCurrencyAllowed, LOADING_LABEL, orderPermission, RELOAD_LABEL } from './permission';

/**
 * Cast, as just the fields that matter here are given. `enableOption` is missing, which an enquiry
 * treats as not enabled.
 */
const account = { partyCode: 'A', enableSwap: true, supportedCurrencies: ['CNY', 'HKD'] } as TradeAccountRecord;
const stock = {
  instrumentId: '609001.SH',
  instrumentType: 'STOCK',
  securityExchange: 'SH',
  tradingCurrency: 'CNY',
  enableSwap: true,
} as const;
/**
 * A partial situation to spread over another. `A_SHARE` is the market to which the exchange SH of
 * `stock` belongs.
 */
const varieties = (...orderVarieties: string[]) => ({
  detail: { swapTradeOrderVariety: [{ marketType: 'A_SHARE', orderVarieties }] },
});
const usual = {
  account,
  accountsState: 'loaded',
  detailState: 'loaded',
  instrument: stock,
  instrumentState: 'loaded',
  ...varieties('STOCK', 'ETF', 'INDEX'),
} as const;

// The same empty `detail` has three outcomes: no permission for the market once loaded, the
// loading label while loading, and a reload after a failure. The first obstacle found decides, so
// a missing account comes before anything about the instrument.
it.each<[string, Partial<Parameters<typeof orderPermission>[0]>, string, string]>([
  ['everything is loaded and allowed', {}, '下单', 'order'],
  ['funds count as ETF', { instrument: { ...stock, instrumentType: 'PUBLIC_FUND' } }, '下单', 'order'],
  ['index futures count as INDEX', { instrument: { ...stock, instrumentType: 'INDEX_FUTURES' } }, '下单', 'order'],
  ['the variety is missing', varieties('ETF'), '暂无当前品种交易权限', 'none'],
  ['the account has no such market', { detail: {} }, '暂无当前市场交易权限', 'none'],
  ['US has no market', { instrument: { ...stock, securityExchange: 'US' } }, '暂无当前市场交易权限', 'none'],
  [
    "the instrument can't be traded as a swap",
    { instrument: { ...stock, enableSwap: false } },
    '当前标的暂无交易权限',
    'none',
  ],
  ['there is no account', { account: undefined }, '暂无适用的交易账户', 'none'],
  ['the accounts are loading', { account: undefined, accountsState: 'loading' }, LOADING_LABEL, 'none'],
  ['the accounts failed to load', { account: undefined, accountsState: 'failed' }, RELOAD_LABEL, 'reload'],
  ['the permissions are loading', { detail: {}, detailState: 'loading' }, LOADING_LABEL, 'none'],
  ['the permissions failed to load', { detail: {}, detailState: 'failed' }, RELOAD_LABEL, 'reload'],
  ['the instrument failed to load, but is known to allow swaps', { instrumentState: 'failed' }, '下单', 'order'],
  [
    'the instrument failed to load, and may not allow swaps',
    { instrumentState: 'failed', instrument: { ...stock, enableSwap: undefined } },
    RELOAD_LABEL,
    'reload',
  ],
])('%s', (_, situation, label, action) => {
  // `toEqual` ignores undefined keys, so this also matches the allowed result, which has no
  // `warning` key.
  expect(orderPermission({ ...usual, ...situation })).toEqual({ label, action, warning: undefined });
});

// Both cases keep the usual label and leave the explanation to the warning. USD is refused because
// the account lists CNY and HKD.
it("warns if the account doesn't support swaps or the currency", () => {
  const closed = orderPermission({ ...usual, account: { ...account, enableSwap: false } });
  expect(closed).toMatchObject({ label: '下单', action: 'none', warning: expect.stringContaining('互换服务') });
  const dollars = orderPermission({ ...usual, instrument: { ...stock, tradingCurrency: 'USD' } });
  expect(dollars).toMatchObject({ label: '下单', action: 'none', warning: expect.stringContaining('币种') });
});

it('allows an enquiry if both the account and the instrument support options', () => {
  const options = { ...account, enableOption: true };
  const instrument = { ...stock, enableOption: true };
  // The empty `detail` would refuse an order, but an enquiry doesn't look at swap varieties.
  const situation = { ...usual, account: options, instrument, detail: {} };
  expect(enquiryPermission(situation)).toEqual({ label: '发起询价', action: 'order', warning: undefined });
  // Without an instrument the default one allows options, so the account alone decides.
  const ofAccount = { accountsState: 'loaded', detail: {} } as const; // the instruments are chosen in the form
  expect(enquiryPermission({ ...ofAccount, account: options })).toMatchObject({ action: 'order', warning: undefined });
  expect(enquiryPermission({ ...ofAccount, account })).toMatchObject({ action: 'none' });
  // `stock` doesn't say whether it allows options. After a failed load that is unknown and worth a
  // reload; once loaded, as below, it counts as not allowed.
  expect(enquiryPermission({ ...situation, instrument: stock, instrumentState: 'failed' })).toMatchObject({
    action: 'reload',
  });
  // The pattern permits no line break after the match, so the instrument adds no second warning.
  expect(enquiryPermission({ ...situation, account })).toMatchObject({
    label: '发起询价',
    action: 'none',
    warning: expect.stringMatching(/期权服务[^\n]*$/),
  });
  // If both are closed, the instrument's obstacle supplies the label, and the warnings are joined
  // with the account's first.
  const closed = { label: '当前标的暂无交易权限', action: 'none' };
  expect(enquiryPermission({ ...situation, instrument: stock })).toEqual({ ...closed, warning: closed.label });
  expect(enquiryPermission({ ...situation, instrument: stock, account })).toMatchObject({
    ...closed,
    warning: expect.stringMatching(/期权服务.*\n当前标的暂无交易权限$/),
  });
});

// The currencies may come as a comma-separated text, with or without spaces, or as a list. Missing
// and empty values say nothing, so they allow USD; a list without it doesn't.
it.each([
  ['CNY, USD', true],
  ['CNY,HKD', false],
  [undefined, true],
  [null, true],
  ['', true],
  [[], true],
  [['HKD'], false],
])('an account with the currencies %j may trade in USD: %s', (supportedCurrencies, isAllowed) => {
  const record = { supportedCurrencies } as unknown as TradeAccountRecord;
  expect(isCurrencyAllowed(record, { instrumentId: 'X', tradingCurrency: 'USD' })).toBe(isAllowed);
});

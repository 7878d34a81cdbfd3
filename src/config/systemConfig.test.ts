/*
 * Runs raw server settings through the reader and then the merge, and checks the configuration
 * that results. `fetched` joins the two steps and starts from the defaults unless a case passes
 * earlier values. The later tables feed the reader's result straight to `topNQuerySeconds` and
 * `listSupportedMarkets`, or call `parseTipsToMap` alone.
 */
import { parseTipsToMap, readSystemVariables } from './readSystemVariables';
import {
  INIT_SYSTEM_CONFIG,
  listSupportedMarkets,
  mergeSystemConfigVariable,
  type SystemVariable,
  topNQuerySeconds,
} from './systemConfig';

const defaults = INIT_SYSTEM_CONFIG.systemVariable;

/** What a configuration fetch makes of these settings. */
function fetched(received: Record<string, unknown>, previous: Partial<SystemVariable> = defaults) {
  // `received` goes in twice: the reader converts its values, while the merge looks only at which
  // keys it has, to tell an omitted setting from a blank one.
  return mergeSystemConfigVariable(received, readSystemVariables(received, previous), previous);
}

// The second column lists only what differs from defaults plus raw input. "abc" gives 100 because
// that is the previous value, and an empty LOGIN_METHOD leaves both login flags alone.
it.each([
  [{ SHOW_TRS_MODULE: 'false' }, { SHOW_TRS_MODULE: false }],
  [{ SHOW_OPTION_MODULE: '1' }, { SHOW_OPTION_MODULE: '1' }],
  [{ OPTION_MIN_EXECUTE_NOTIONAL: '50.5' }, { OPTION_MIN_EXECUTE_NOTIONAL: 50.5 }],
  [{ OPTION_MIN_EXECUTE_NOTIONAL: '' }, { OPTION_MIN_EXECUTE_NOTIONAL: 0 }],
  [{ OPTION_MIN_EXECUTE_NOTIONAL: 'abc' }, { OPTION_MIN_EXECUTE_NOTIONAL: 100 }],
  [
    { HIDDEN_STOCK_CHART_MODULE: '{"hiddenKlineByExchange":["HK"]}' },
    { HIDDEN_STOCK_CHART_MODULE: { hiddenKlineByExchange: ['HK'] } },
  ],
  [{ HIDDEN_STOCK_CHART_MODULE: 'null' }, { HIDDEN_STOCK_CHART_MODULE: {} }],
  [{ HIDDEN_STOCK_CHART_MODULE: null }, { HIDDEN_STOCK_CHART_MODULE: {} }],
  [{ LOGIN_METHOD: 'SMS,EMAIL' }, { ENABLE_PHONE_LOGIN: true, ENABLE_EMAIL_LOGIN: true }],
  [
    { LOGIN_METHOD: 'EMAIL', ENABLE_PHONE_LOGIN: 'true' },
    { ENABLE_PHONE_LOGIN: false, ENABLE_EMAIL_LOGIN: true },
  ],
  [{ LOGIN_METHOD: '' }, { ENABLE_PHONE_LOGIN: true, ENABLE_EMAIL_LOGIN: false }],
  [{ newSetting: 'x' }, { newSetting: 'x' }],
])('the settings %j change %j', (received, changed) => {
  expect(fetched(received)).toEqual({ ...defaults, ...received, ...changed });
});

// SHOW_OPTION_MODULE drops back to false although it was on. An empty SENTRY_DSN counts as sent,
// so it replaces the old one.
it('keeps only the error tracking settings when the server omits them', () => {
  const previous = { ...defaults, SENTRY_ENABLED: true, SENTRY_DSN: 'https://dsn', SHOW_OPTION_MODULE: true };
  expect(fetched({}, previous)).toEqual({ ...defaults, SENTRY_ENABLED: true, SENTRY_DSN: 'https://dsn' });
  expect(fetched({ SENTRY_DSN: '' }, previous).SENTRY_DSN).toBe('');
});

// The blank text is read as 0 and "-1" as a negative number, neither of which is above 0; "abc"
// has no previous value to fall back on and stays a text. All end at 5.
it.each([
  [3, 3],
  ['', 5],
  ['-1', 5],
  ['abc', 5],
  [undefined, 5],
])('the market boards with the period %j refresh every %i seconds', (period, seconds) => {
  expect(topNQuerySeconds(readSystemVariables(period === undefined ? {} : { TOP_N_QUERY_FREQUENCY: period }, {}))).toBe(
    seconds,
  );
});

it.each([
  [' SZ, HK,', ['SZ', 'HK']],
  [null, []],
])('the supported markets %j are %j', (setting, markets) => {
  expect(listSupportedMarkets(readSystemVariables({ SUPPORT_MARKET: setting }, {}))).toEqual(markets);
});

/**
 * Only "a" survives: the value of "b" is a number, and null and "x" have no key. Of the two
 * entries for "a" the later wins.
 */
const list = [{ key: 'a', value: '1' }, { key: 'b', value: 2 }, null, 'x', { key: 'a', value: '3' }];

// A text counts only when its JSON is a list, so the text of a record gives no tips although the
// record itself does.
it.each([
  [list, { a: '3' }],
  [JSON.stringify(list), { a: '3' }],
  [{ a: '1', b: 2 }, { a: '1' }],
  ['{"a":"1"}', {}],
  [' ', {}],
  [true, {}],
  [null, {}],
])('the tips %j are read as %j', (value, tips) => {
  expect(parseTipsToMap(value)).toEqual(tips);
});

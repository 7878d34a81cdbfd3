/*
 * Checks the rules by which the account's data is normalized, merged with pushed records and
 * prepared for display. The functions are called directly with small records, without a store or a
 * server. Most cases put a held record beside a newer, often incomplete one and compare the merged
 * result: which fields win, which survive, and where a new row goes. Ids appear both as text and
 * as numbers, and amounts with separators, since the merges have to treat these forms as equal.
 */
import type { CapitalAccount } from '@/services/http/api/accounts';
import type { EnquiryOrder } from '@/services/http/api/options';
import type { OmsOrder, OmsPosition, OmsPositionGroup } from '@/services/http/api/orders';
import type { Id } from '@/utils/id';
import { detailWithStatus, listWithStatus } from './accountStatus';
import { withAsset, withPushedAccounts } from './capitalFunds';
import { toHoldingInfo, withPushedPositions } from './holdings';
import { enquiryRows, optionListKey } from './optionLists';
import {
  isSameLoggedOrder,
  loggedOrderKey,
  orderKey,
  toShownOrders,
  withPushedOrders,
  withShownStatus,
} from './orders';
import { normalizeTradeAccountDetail, type SelectedTradeAccount, withNewerFields } from './tradeAccount';

// In the second row the new summary receives `partyCode` but not `accountId`, which isn't one of
// the fields kept twice. In the third there is no such field, so no summary is expected at all.
it.each([
  [
    'the summary wins',
    { partyCode: 'old', summary: { partyCode: 'A' } },
    { partyCode: 'A', summary: { partyCode: 'A' } },
  ],
  [
    'a summary is made',
    { partyCode: 'A', accountId: '1' },
    { partyCode: 'A', accountId: '1', summary: { partyCode: 'A' } },
  ],
  ['nothing to go by', { accountId: '1' }, { accountId: '1' }],
])('copies the main fields of a trade account to both places: %s', (_, detail, normalized) => {
  expect(normalizeTradeAccountDetail(detail as SelectedTradeAccount)).toEqual(normalized);
});

// Readers may look in either place, so a status that arrives in one of them has to change both.
// `accountId` stays at the top level.
it('updates the main fields in both places, whichever of them the new ones are in', () => {
  const held = normalizeTradeAccountDetail({ partyCode: 'A', accountStatus: 'NORMAL', accountId: '1' });
  const settling = { ...held, accountStatus: 'SETTLING', summary: { partyCode: 'A', accountStatus: 'SETTLING' } };
  expect(withNewerFields(held, { accountStatus: 'SETTLING' })).toEqual(settling);
  expect(withNewerFields(held, { summary: { accountStatus: 'SETTLING' } })).toEqual(settling);
});

it('treats null in a trade account as a missing field, at any depth', () => {
  const held = { accountCurrency: 'CNY', swapFundDetail: { tips: 'old' }, optionFundDetail: { netAssets: 1 } } as const;
  const newer = { swapFundDetail: null, optionFundDetail: { netAssets: null }, accountCurrency: null };
  // A destructuring default replaces `undefined` but not null, so 'none' proves that the null of
  // `swapFundDetail` became a missing field.
  const { swapFundDetail = 'none', ...account } = withNewerFields(held, newer as never);
  expect([swapFundDetail, account]).toEqual(['none', { accountCurrency: 'CNY', optionFundDetail: {} }]);
  // Unlike `swapFundDetail`, an `optionFundDetail` that is null as a whole leaves the held one in
  // place.
  expect(withNewerFields(held, { optionFundDetail: null } as never)).toEqual(held);
});

it('never loses the main fields of the account to a detail that lacks them', () => {
  const held = normalizeTradeAccountDetail({ partyCode: 'A', partyName: 'a', accountStatus: 'NORMAL' });
  // The code and the name are null wherever they occur, so the held 'A' and 'a' must survive in
  // both places, while the status in the summary still gets through.
  const detail = { partyCode: null, summary: { partyCode: null, partyName: null, accountStatus: 'SETTLING' } };
  const settling = { partyCode: 'A', partyName: 'a', accountStatus: 'SETTLING' };
  expect(withNewerFields(held, detail as never)).toEqual({ ...settling, summary: settling });
  const inDollars = withNewerFields(held, { supportedCurrencies: ['USD'] });
  // An empty list of currencies counts as missing, so the dollars of the step before remain.
  expect(withNewerFields(inDollars, { supportedCurrencies: [] })).toEqual(inDollars);
});

describe('pushed orders', () => {
  const order = (orderId: string, fields: Partial<OmsOrder> = {}) => ({ orderId, ...fields }) as OmsOrder;

  // Two things are needed for the changed status: the server's "Canceled" and a filled quantity
  // above 0. The text '0' and a missing quantity both count as nothing filled, and a "Filled"
  // order keeps its status.
  it.each([
    ['Canceled', 200, 'PartiallyCanceled'],
    ['Canceled', '0', 'Canceled'],
    ['Canceled', undefined, 'Canceled'],
    ['Filled', 200, 'Filled'],
  ])('%s with %s filled are shown as %s', (orderStatus, cumQty, shown) => {
    expect(withShownStatus(order('1', { orderStatus, cumQty })).orderStatus).toBe(shown);
  });

  // 01:30:05 at offset +0000 is 09:30:05 in China, so the first row names the same moment as the
  // order of today. The other two share the number 7 with it and differ in day or instrument.
  it.each<[string, Partial<OmsOrder>, boolean]>([
    ['the same in another form', { createTime: '2026-12-28T01:30:05.000+0000' }, true],
    ['another day', { createTime: '2026-12-27 09:30:05' }, false],
    ['another instrument', { instrumentId: '2.SH' }, false],
  ])('are told apart where numbers start anew each day: %s', (_, fields, isSame) => {
    const today = order('7', { instrumentId: '1.SH', createTime: '2026-12-28 09:30:05' });
    const logged = { ...today, ...fields };
    expect([isSameLoggedOrder(logged, today), loggedOrderKey(logged) === loggedOrderKey(today)]).toEqual([
      isSame,
      isSame,
    ]);
    // What is unknown can't tell two orders apart. Without an instrument and with a time that
    // gives no day, the equal number alone decides.
    expect(isSameLoggedOrder({ ...logged, instrumentId: undefined, createTime: 'early' }, today)).toBe(true);
  });

  // Both paths remove the separators before they choose the status, so '1,700' filled of a
  // cancelled order gives "PartiallyCanceled" whether the order was listed or pushed.
  it('may have quantities with separators, like those of the list', () => {
    const sent = [order('1', { instrumentId: 'A.SH', quantity: '2,000', cumQty: '1,700', orderStatus: 'Canceled' })];
    const shown = [{ quantity: '2000', cumQty: '1700', orderStatus: 'PartiallyCanceled' }];
    expect([withPushedOrders([], sent), toShownOrders(sent)]).toMatchObject([shown, shown]);
  });

  it('replace known orders in their place, also before the exchange has numbered them', () => {
    // An empty `orderId` makes `orderKey` fall back to `clOrderId`, as for an order that the
    // exchange hasn't numbered yet.
    const unnumbered = (clOrderId: string, fields: Partial<OmsOrder> = {}) => order('', { clOrderId, ...fields });
    const held = [
      order('1', { clOrderId: 'late' }),
      unnumbered('a'),
      unnumbered('b'),
      order('2', { orderStatus: 'New' }),
    ];
    // The push for 'late' has no number, but the held order 1 with the same `clOrderId` has one.
    // The push is therefore older and is dropped, which is why order 1 is expected without a
    // status.
    const pushed = [
      unnumbered('late', { orderStatus: 'PendingNew' }),
      order('2', { orderStatus: 'Canceled', cumQty: 100 }),
      unnumbered('b', { orderStatus: 'New' }),
      order('3', { clOrderId: 'a', orderStatus: 'New' }),
      order('4', { orderStatus: 'New' }),
    ];
    // Pushed order 3 carries the `clOrderId` 'a'. That gives the held row 'a' the number 3 as
    // well, so both have one key and the push takes over the second place instead of adding a row.
    const shown = withPushedOrders(held, pushed);
    // Order 4 matches nothing and goes to the front. Row 'b' is replaced under its `clOrderId`,
    // and order 2 has 100 filled, so its cancellation is shown as a partial one.
    expect(shown.map((one) => [orderKey(one), one.orderStatus])).toEqual([
      ['4', 'New'],
      ['1', undefined],
      ['3', 'New'],
      ['b', 'New'],
      ['2', 'PartiallyCanceled'],
    ]);
  });

  // The two rows swap which side has the id as text and which as a number. The comparison ignores
  // the form, but the merged order must keep the one of the list.
  it.each([
    ['1', 1],
    [1, '1'],
  ])('replace an order of the id %p that they call %p, and keep its ids for a cancellation', (listed, pushed) => {
    const ids = (id: Id) => ({ orderId: id, clOrderId: id, partyCode: id }) as OmsOrder;
    const filled = { ...ids(pushed), orderStatus: 'Filled' };
    expect(withPushedOrders([ids(listed)], [filled])).toEqual([{ ...ids(listed), orderStatus: 'Filled' }]);
    const unnumbered = { ...ids(listed), orderId: '' };
    // The held order had no `orderId`, so the pushed one is taken as it came, while `clOrderId`
    // and `partyCode` keep the form of the list.
    expect(withPushedOrders([unnumbered], [filled])).toEqual([{ ...filled, clOrderId: listed, partyCode: listed }]);
  });
});

it('adds up the balances of a capital account as they are shown, also of a pushed one', () => {
  const account = (accountName: string, balance: number | string) =>
    ({ accountName, balance, frozenFund: 0.204 }) as CapitalAccount;
  const shown = withPushedAccounts(
    [withAsset(account('CNY', 100.104)), withAsset(account('HKD', 1))],
    [account('HKD', '2,000')],
  );
  // Each amount is rounded before the sum: 100.104 and 0.204 become 100.10 and 0.20, which gives
  // 100.3. Rounding the raw sum of 100.308 would give 100.31, which doesn't match the two amounts
  // on the screen.
  expect(shown.map(({ accountName, asset }) => [accountName, asset])).toEqual([
    ['CNY', '100.3'],
    ['HKD', '2000.2'],
  ]);
});

// The push has the number 1 where the list has the text '1'. It must update that account to a
// balance of 6 without changing the form of any of the three ids.
it('keeps the ids of a capital account as the list has them, since payments send them', () => {
  const account = (id: Id, balance: number) =>
    ({ accountName: 'CNY', accountId: id, partyId: id, partyCode: id, balance }) as CapitalAccount;
  expect(withPushedAccounts([withAsset(account('1', 5))], [account(1, 6)])).toEqual([withAsset(account('1', 6))]);
});

it('tells capital accounts that share one name apart by their currency', () => {
  const account = (currency: string | undefined, balance: number, accountName = 'N') =>
    ({ accountName, currency, balance }) as CapitalAccount;
  const held = [account('CNY', 1), account('USD', 2)].map(withAsset);
  const balances = (...pushed: CapitalAccount[]) =>
    withPushedAccounts(held, pushed).map(({ currency, balance }) => [currency, balance]);
  const [cny, usd] = [
    ['CNY', 1],
    ['USD', 2],
  ];
  // A known currency is updated in its place, whereas HKD, which isn't held yet, is put in front.
  expect(balances(account('USD', 5))).toEqual([cny, ['USD', 5]]);
  expect(balances(account('HKD', 5))).toEqual([['HKD', 5], cny, usd]);
  // Two held accounts are named 'N', so a push without a currency can't be assigned to one of them
  // and is ignored. The one named 'other' matches none and isn't added as a new account either.
  expect(balances(account(undefined, 5), account('' as never, 5), account(undefined, 5, 'other'))).toEqual([cny, usd]);
  // With a single account of that name, the same push is unambiguous. It changes the balance, and
  // its empty currency doesn't replace 'CNY'.
  const [only] = withPushedAccounts(held.slice(0, 1), [account('' as never, 5)]);
  expect(only).toEqual(withAsset(account('CNY', 5)));
});

it('takes no missing balance for 0, and keeps what a push lacks', () => {
  const account = (accountName: string, fields: object) => ({ accountName, ...fields }) as CapitalAccount;
  const held = [account('CNY', { balance: 5 }), account('HKD', { balance: null, frozenFund: 1 })].map(withAsset);
  // A missing frozen fund adds nothing, so 5 stays '5'. A missing balance leaves the asset
  // undefined even though 1 is frozen, since a total of 1 would be false.
  expect(held.map(({ asset }) => asset)).toEqual(['5', undefined]);
  const updated = withPushedAccounts(held, [account('CNY', { balance: null, frozenFund: 2 })]);
  // For CNY the held balance of 5 and the pushed 2 give 7. HKD wasn't pushed; its null balance
  // comes out as undefined.
  expect(updated.map(({ balance, asset }) => [balance, asset])).toEqual([
    [5, '7'],
    [undefined, undefined],
  ]);
});

describe('a pushed account status', () => {
  const detail = normalizeTradeAccountDetail({
    accountName: 'a',
    partyCode: '1',
    accountStatus: 'NORMAL',
    swapFundDetail: { riskStatus: '安全', tips: 'funds' },
  });

  // The code decides wherever there is one: another name doesn't prevent a match, and an equal
  // name doesn't make up for another code. The name counts only while the code is empty or
  // missing.
  it.each([
    ['by its code, whatever its name is', { accountName: 'b', partyCode: '1' }, true],
    ['by its code as a number', { partyCode: 1 }, true],
    ['by its name where there is no code', { accountName: 'a', partyCode: '' }, true],
    ['of the same name', { accountName: 'a', partyCode: 'other' }, false],
    ['of nobody', {}, false],
  ])('finds its account %s', (_, names, isFound) => {
    const accountStatus = isFound ? 'SETTLED' : 'NORMAL';
    // The status is kept at the top level and in the summary, so both have to follow, or both stay
    // at 'NORMAL' when the push is for another account.
    expect(detailWithStatus(detail, { ...names, accountStatus: 'SETTLED' })).toMatchObject({
      accountStatus,
      summary: { accountStatus },
    });
    expect(listWithStatus([detail as never], { ...names, accountStatus: 'SETTLED' })).toMatchObject([
      { accountStatus },
    ]);
  });

  it('changes only the fields it has; of two risks, that of the funds applies', () => {
    // The risk of the funds, '预警', beats the '旧' beside it. `tradeStatus` is missing from the
    // funds and so comes from the top level, and the held `tips` stay.
    const update = { partyCode: '1', riskStatus: '旧', tradeStatus: '限制', swapFundDetail: { riskStatus: '预警' } };
    expect(detailWithStatus(detail, update)).toEqual({
      ...detail,
      swapFundDetail: { riskStatus: '预警', tradeStatus: '限制', tips: 'funds' },
    });
  });

  // An empty field must neither hide a value that the push has in the other place nor erase a held
  // one. The colour is the exception, because it belongs to one particular risk.
  it.each([null, ''])('has no value in a field that is %p, except for the colour of another risk', (empty) => {
    const none = { riskStatus: empty, riskStatusColorCode: empty, tradeStatus: empty };
    const danger = { riskStatus: '危险', riskStatusColorCode: 'red', tradeStatus: '限制' };
    const push = (held: SelectedTradeAccount, fields: object) =>
      detailWithStatus(held, { partyCode: '1', accountStatus: empty, ...fields } as never);
    const inDanger = { ...detail, swapFundDetail: { ...danger, tips: 'funds' } };
    expect(push(detail, { ...danger, swapFundDetail: none })).toEqual(inDanger);
    expect(push(detail, { ...none, swapFundDetail: danger })).toEqual(inDanger);
    // The risk is the same as before, so the empty colour means nothing new and the held red
    // remains.
    expect(push(inDanger, { ...none, riskStatus: '危险', swapFundDetail: null })).toEqual(inDanger);
    // Here the risk changes to '安全'. The red belonged to the old risk and would mislead beside the
    // new one, so the empty colour replaces it, while the empty `tradeStatus` still keeps '限制'.
    expect(push(inDanger, { ...none, swapFundDetail: { ...none, riskStatus: '安全' } }).swapFundDetail).toEqual({
      ...{ riskStatus: '安全', riskStatusColorCode: empty, tradeStatus: '限制', tips: 'funds' },
    });
    expect(listWithStatus([detail as never], { partyCode: '1', accountStatus: empty } as never)).toEqual([detail]);
  });
});

it('shows "--" for missing fields of an enquiry line, and keeps the other lines', () => {
  const complete = {
    subOrderId: '2',
    additionalInfo: {
      ENQUIRY_NOTIONAL: 100,
      STRATEGY: { detail: { dataSource: [{ optionalData: { expectationType: '看涨' } }] } },
    },
  };
  // The first line lacks both shown fields and must not cost the complete one beside it. The
  // second enquiry has null for its lines and adds no row.
  const enquiries = [
    { instrumentCode: '1.SH', instrumentName: '甲', subOrderList: [{ subOrderId: '1', additionalInfo: {} }, complete] },
    { instrumentCode: '2.SH', instrumentName: '乙', subOrderList: null },
  ] as object[] as EnquiryOrder[];
  expect(enquiryRows(enquiries)).toEqual([
    expect.objectContaining({ subOrderId: '1', instrumentName: '甲', expectationType: '--', enquiryNotional: '--' }),
    expect.objectContaining({ subOrderId: '2', instrumentCode: '1.SH', expectationType: '看涨', enquiryNotional: 100 }),
  ]);
});

it('gives a list another key for another day, account or query', () => {
  // The clock starts one minute before midnight in China, whatever the time zone of the machine,
  // so that the test can step into the next day.
  jest.useFakeTimers({ now: Date.parse('2024-05-06T23:59:00+08:00') });
  const keys = () => [
    optionListKey('orders', 'A', { today: true, status: undefined }),
    optionListKey('orders', 'A', { today: false }),
    optionListKey('orders', 'B', { today: true }),
    optionListKey('orders', 'A', { today: true, status: 'CANCELLED' }),
  ];
  const before = keys();
  // Five keys give four different ones, because a `status` that is undefined is left out of the
  // key like one that was never given.
  expect(new Set([...before, optionListKey('orders', 'A', { today: true })]).size).toBe(4);
  jest.advanceTimersByTime(60_000);
  // The date is now 7 May. It is part of the keys with `today: true`, so these change, while the
  // second one has no date and remains.
  expect(keys().map((key, index) => key === before[index])).toEqual([false, true, false, false]);
  jest.useRealTimers();
});

describe('pushed positions', () => {
  const row = (instrumentId: string, fields: Partial<OmsPosition> = {}): OmsPosition => ({
    instrumentId,
    partyCode: 'A',
    ...fields,
  });
  // The sums 7 and 8 deliberately differ from what the rows add up to, so a group that is summed
  // up again can be told from an untouched one.
  const held = toHoldingInfo([
    {
      businessUnit: 'SH',
      sumMarketValue: 7,
      multiMarketOmsPosition: [row('6.SH', { marketValue: 0.1, unRealizedPL: '1,000', quantity: 5 }), row('')],
    },
    { businessUnit: 'HK', sumMarketValue: 8, multiMarketOmsPosition: [row('7.HK'), row('5.HK')] },
  ] as OmsPositionGroup[]);

  it("are merged into their currency's group, and only those groups are summed up again", () => {
    const updated = withPushedPositions(held, [
      row('6.SH', { securityExchange: 'SH', marketValue: 0.3 }),
      row('1.SZ', { securityExchange: 'SZ', quantity: 1, marketValue: '1,000.6', unRealizedPL: -0.1 }),
      row('A.EU', { securityExchange: 'ICEEU', quantity: 1 }),
    ]);
    // Both exchanges belong to the CNY group. Its market value is 1000.6 + 0.3 = 1000.9. The push
    // for 6.SH has no profit, so the held 1,000 counts and gives 1000 - 0.1 = 999.9. The row
    // without an instrument is gone.
    expect(updated.CNY).toMatchObject({
      sumMarketValue: '1000.9',
      sumUnRealizedPL: '999.9',
      multiMarketOmsPosition: [{ instrumentId: '1.SZ' }, { instrumentId: '6.SH', marketValue: 0.3, quantity: 5 }],
    });
    // `toBe` asks for the very same object: a group without a push isn't rebuilt.
    expect(updated.HKD).toBe(held.HKD);
    expect(updated.USD).toBeUndefined();
    // A position on an exchange outside the currency groups isn't lost but collected in `extra`.
    expect(updated.extra?.multiMarketOmsPosition).toHaveLength(1);
  });

  // The code 7 as a number must find the row held under '7'. Otherwise the position would be
  // listed twice, with quantities of 1 and 2. The merged row keeps the text form.
  it('belong to the account whose code is the same number', () => {
    const updated = withPushedPositions({}, [row('1.SH', { partyCode: '7', quantity: 1 })]);
    const { CNY } = withPushedPositions(updated, [row('1.SH', { partyCode: 7, quantity: 2 })]);
    expect(CNY?.multiMarketOmsPosition).toEqual([row('1.SH', { partyCode: '7', quantity: 2 })]);
  });

  it('close a position only with a quantity of 0, since an update may have any single field', () => {
    const open = withPushedPositions({}, [row('1.HK', { securityExchange: 'HK', quantity: 100, marketValue: 7 })]);
    const change = (fields: Partial<OmsPosition>) => withPushedPositions(open, [row('1.HK', fields)]).HKD;
    // A market value of 0 is a price and not a sale, so the 100 pieces stay open.
    expect(change({ marketValue: 0 })?.multiMarketOmsPosition).toMatchObject([{ quantity: 100, marketValue: 0 }]);
    // A null value counts as not sent, so the held 7 stays in the sum.
    expect(change({ marketValue: null as never, unRealizedPL: 1 })).toMatchObject({ sumMarketValue: '7' });
    const sold = { multiMarketOmsPosition: [], sumMarketValue: '0' };
    expect(change({ quantity: '0.00' })).toMatchObject(sold);
    // The second push comes after the sale and has no quantity. It must not bring the position
    // back as a new row, even though both are merged in one call.
    const late = [row('1.HK', { quantity: 0 }), row('1.HK', { marketValue: 7 })];
    expect(withPushedPositions(open, late).HKD).toMatchObject(sold);
  });
});

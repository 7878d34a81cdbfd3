/*
 * Checks the account store from outside by starting its actions, answering their requests by hand
 * and comparing the state that results. Actions are often left unawaited, so a test can slip an
 * account change, a pushed event or a logout in between a request and its response. A request has
 * to be sent before it can be answered, which is why settled() stands between the two. The store,
 * the storage and the list of requests are shared by the tests, and the setup before each test
 * brings them back to the same start: a capital login, trade logins for A and B, A selected, and C
 * listed without a login.
 */
import { storage } from '@/platform/storage';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import type { OmsOrder, OmsPosition } from '@/services/http/api/orders';
import type { FundEvent } from '@/services/realtime/frames';
import {
  clearStorage,
  getCurrentTradeAccount,
  loginFlags,
  logoutTrs,
  setCurrentTradeAccount,
  startCapitalLogin,
  startTradeLogin,
} from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import type { Id } from '@/utils/id';
import { createFreshAccountState, useAccountStore } from '.';
import { optionListKey } from './optionLists';

/**
 * The transport adds to this same array as requests go out, so tests empty it in place with length
 * or splice; assigning a new array would cut the link.
 */
let requests: SentRequest[];
/**
 * Reads the state anew on each call. An object kept from an earlier call would not show later
 * changes.
 */
const store = () => useAccountStore.getState();
/**
 * Matches by the end of the path, so '/list' also finds '/order/list' or '/fund/list'. Where
 * several lists load at once, the tests give a longer ending.
 */
const sentTo = (path: string) => requests.filter((request) => request.path.endsWith(path));
/**
 * The cast hides the undefined of an empty match, so a call made before the request is sent fails
 * at answer().
 */
const last = (path: string) => sentTo(path).at(-1) as SentRequest;

/**
 * Expiry is in seconds, not milliseconds, and lies two hours ahead of the test's clock.
 */
const expiredAt = () => Math.floor(Date.now() / 1000) + 7200;
const tokens = (name: string) => ({ token: `${name} token`, refreshToken: `${name} refresh`, expiredAt: expiredAt() });
const account = (name: string, accountStatus = 'NORMAL') =>
  ({ partyCode: name, partyName: `${name} user`, label: name, accountStatus }) as TradeAccountRecord;
/**
 * Positions and orders built here differ between accounts by partyCode alone; instrument and order
 * id are the same, so the code under test cannot tell them apart by those.
 */
const position = (partyCode: string, marketValue = 10) =>
  ({ partyCode, instrumentId: '123401.SH', securityExchange: 'SH', quantity: 1, marketValue }) as OmsPosition;
const order = (partyCode: string, orderStatus = 'New') =>
  ({ partyCode, orderId: '1', instrumentId: '123401.SH', orderStatus }) as OmsOrder;
/**
 * Hands the event straight to the store, without a connection. Without records, data is an empty
 * array.
 */
const push = (topic: FundEvent['topic'], ...data: object[]) => store().applyFundEvent({ topic, data } as FundEvent);

beforeEach(async () => {
  jest.useFakeTimers();
  for (const method of ['log', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
  requests = fakeTransport();
  loginFlags.reset();
  // Comes before the logins and setState, because clearing the storage also empties the store.
  await clearStorage();
  await startCapitalLogin(tokens('user'));
  useAccountStore.setState({ trsAccountList: [account('A'), account('B'), account('C')] });
  for (const name of ['A', 'B']) await startTradeLogin(name, tokens(name));
  store().selectTradeAccount(account('A'));
  // Logins and selection start work of their own. Once that has settled, its requests are dropped,
  // so that counts and indexes in a test begin at zero.
  await settled();
  requests.length = 0;
});
afterEach(() => jest.restoreAllMocks());

describe('selecting another trade account', () => {
  it('leaves nothing of the previous one, even if responses or events for it come later', async () => {
    // Pushed records enter a list only after it has been loaded; the flags take the place of that
    // first load.
    useAccountStore.setState({ holdingApiReady: true, entrustedApiReady: true });
    // Records of both accounts are pushed, but those of B must not appear while A is selected.
    push('POSITION_UPDATE', position('A'), position('B'));
    push('ORDER_UPDATE', order('A'), order('B'));
    useAccountStore.setState({ swapEyeVisible: true });
    expect([store().holdingInfo.CNY?.multiMarketOmsPosition, store().entrustedList]).toEqual([
      [position('A')],
      [order('A')],
    ]);

    // Four loads for A stay open while B is selected; their answers and one more event for A then
    // arrive too late and must change nothing.
    void store().syncHoldingListHandle();
    void store().syncEntrustedListHandle();
    void store().getTradeAccountDetailHandle();
    void store().syncOptionFundsHandle();
    await settled();
    expect(requests).toHaveLength(4);
    store().selectTradeAccount(account('B'));
    push('ORDER_UPDATE', order('A'));
    for (const request of requests) await request.answer(200, [account('A')]);

    // These three fields belong to the login rather than to the selected account, so they may
    // differ from a fresh state. The remaining ones must be back at their start values, apart from
    // the detail, which is B's.
    const { trsAccountList, hasLoginTradeAccounts, tradeLoginsReady, ...fresh } = createFreshAccountState();
    expect(store()).toMatchObject({ ...fresh, trsAccountDetail: account('B') });
    // The selection is also written to the session, reduced to code and name.
    expect(await getCurrentTradeAccount()).toEqual({ partyCode: 'B', partyName: 'B user' });
  });

  it('shows only the funds of the new one, even if the responses come in the wrong order', async () => {
    const funds = (name: string) => ({ summary: account(name), swapFundDetail: { tips: `funds of ${name}` } });
    void store().getTradeAccountDetailHandle();
    await settled();
    store().selectTradeAccount(account('B'));
    void store().getTradeAccountDetailHandle();
    await settled();
    expect(requests.map(({ body }) => JSON.parse(String(body)).orderAccountUsername)).toEqual(['A user', 'B user']);
    // B is answered first and A second. If the last response simply won, A's funds would end up
    // under B.
    await requests[1]?.answer(200, funds('B'));
    await requests[0]?.answer(200, funds('A'));
    expect(store()).toMatchObject({ trsAccountDetail: funds('B') });
  });

  it('keeps the data of an account that is selected again', async () => {
    useAccountStore.setState({ entrustedList: [order('A')], swapEyeVisible: true });
    // Same partyCode with a new status: the status must reach both the detail and its summary,
    // while the orders and the eye setting stay as they were.
    store().selectTradeAccount(account('A', 'SETTLING'));
    expect(store()).toMatchObject({
      entrustedList: [order('A')],
      swapEyeVisible: true,
      trsAccountDetail: { accountStatus: 'SETTLING', summary: { accountStatus: 'SETTLING' } },
    });
  });

  it('is not undone by a login check that started before', async () => {
    // The check begins while A is selected and finishes after the change to B. It may update the
    // list of logins but must not put A back.
    const testing = store().getHasLoginTradeAccountsHandle();
    store().selectTradeAccount(account('B'));
    await testing;
    expect(store()).toMatchObject({
      trsAccountDetail: account('B'),
      hasLoginTradeAccounts: [account('A'), account('B')],
    });
  });
});

it("shows a business that the account has, and keeps the user's choice while the account stays the same", () => {
  const shown = () => store().shownBusiness;
  const both = { ...account('B'), enableSwap: true, enableOption: true };
  // B offers options alone, so OPTION is shown. C offers neither business, which leaves OPTION in
  // place. Coming back to B with both gives SWAP.
  store().selectTradeAccount({ ...account('B'), enableOption: true });
  expect(shown()).toBe('OPTION');
  store().selectTradeAccount({ ...account('C'), enableSwap: false, enableOption: false });
  expect(shown()).toBe('OPTION');
  store().selectTradeAccount(both);
  expect(shown()).toBe('SWAP');
  // The user picks OPTION by hand; selecting the same account with another status must not return
  // it to SWAP.
  store().accountStoreUpdateState('shownBusiness', 'OPTION');
  store().selectTradeAccount({ ...both, accountStatus: 'SETTLING' });
  expect(shown()).toBe('OPTION');
});

it("keeps the detail's fields where the list has them empty, but not where the detail itself has", async () => {
  const tips = () => store().trsAccountDetail.swapFundDetail?.tips;
  // Does not wait for the action itself, as it cannot finish before its request is answered in the
  // last step.
  const load = async (name: string, body: unknown) => {
    void (name === '/detail' ? store().getTradeAccountDetailHandle() : store().syncTradeAccountListHandle());
    await settled();
    await last(name).answer(200, body);
  };
  // Forms in which the list leaves a field empty: an empty object, funds of zero, an empty array,
  // and null below. None of them may count as a value.
  const unfilled = { swapFundDetail: {}, optionFundDetail: { netAssets: 0 }, capitalAccounts: [] };
  const listed = { ...account('A'), ...unfilled, swapTradeOrderVariety: [], accountCurrency: null } as never;
  await load('/list', [listed]);
  expect(store().trsAccountDetail).toEqual({ ...account('A'), summary: account('A') });
  // The detail brings real values. Loading the list and selecting its record again, both with
  // empty fields, must leave 'funds' and 'HKD' alone.
  await load('/detail', { ...account('A'), accountCurrency: 'HKD', swapFundDetail: { tips: 'funds' } });
  await load('/list', [listed]);
  store().selectTradeAccount(listed);
  expect([tips(), store().trsAccountDetail.accountCurrency]).toEqual(['funds', 'HKD']);
  // A null from the detail itself is a real answer, so here the old funds do go.
  await load('/detail', { ...account('A'), swapFundDetail: null });
  expect(tips()).toBeUndefined();
});

// Columns: business shown, option funds in the detail's response, withFunds, state of the load
// once the detail is answered, and final netAssets. The funds start at 1, a separate request
// brings 2 and the detail itself may bring 3. With null funds, OPTION waits for the separate
// request, while SWAP finishes first and gets the 2 later. Without withFunds nothing more is
// requested and the 1 stays.
it.each([
  ['OPTION', null, true, 'waits', 2],
  ['SWAP', null, true, 'is done', 2],
  ['OPTION', { netAssets: 3 }, true, 'is done', 3],
  ['OPTION', null, false, 'is done', 1], // only the permissions are needed
] as const)(
  '%s: if the detail has %j as option funds, they are loaded',
  async (shownBusiness, sent, withFunds, state, netAssets) => {
    const both = { ...account('A'), enableSwap: true, enableOption: true };
    store().selectTradeAccount(both);
    useAccountStore.setState({ shownBusiness, trsAccountDetail: { ...both, optionFundDetail: { netAssets: 1 } } });
    // A promise's state cannot be read directly, so this text changes when the load finishes.
    let reached = 'waits';
    const loading = store().getTradeAccountDetailHandle({}, { withFunds });
    void loading.then(() => (reached = 'is done'));
    await settled();
    await last('/detail').answer(200, { ...both, optionFundDetail: sent });
    expect(reached).toBe(state);
    void store().syncOptionFundsHandle(); // the poll aborts nothing
    await settled();
    // The last request is the poll's own and stays unanswered. The 2 can therefore come only from
    // the request that the detail load started, which the poll must have left running.
    for (const request of sentTo('/option-capital').slice(0, -1)) await request.answer(200, { netAssets: 2 });
    expect([await loading, store().trsAccountDetail.optionFundDetail]).toEqual([true, { netAssets }]);
  },
);

describe('the logins of trade accounts', () => {
  const loggedIn = () => store().hasLoginTradeAccounts.map(({ partyCode }) => partyCode);

  it('are checked, and when the selected one ends, the first remaining account is selected', async () => {
    await startTradeLogin('C', tokens('C'));
    await settled();
    expect([loggedIn(), store().trsAccountDetail.partyCode]).toEqual([['A', 'B', 'C'], 'A']);
    // Ends the login of the selected account: first A, which makes B the selected one, then B and
    // C in the loop, after which the detail is empty.
    await logoutTrs();
    await settled();
    expect([loggedIn(), store().trsAccountDetail.partyCode]).toEqual([['B', 'C'], 'B']);
    for (const _ of 'BC') {
      await logoutTrs();
      await settled();
    }
    expect([loggedIn(), store().trsAccountDetail]).toEqual([[], {}]);
  });

  it('keep an account selected while it is in settlement, or not yet in any list', async () => {
    store().selectTradeAccount(account('B', 'SETTLING'));
    // With the list empty, B is known from the detail alone and still counts as logged in. A has
    // tokens too, but no record to show, so it drops out.
    useAccountStore.setState({ trsAccountList: [] });
    void store().getHasLoginTradeAccountsHandle();
    await settled();
    expect([loggedIn(), store().trsAccountDetail.partyCode]).toEqual([['B'], 'B']);
  });

  it('restore the selected account after a restart, together with its short lists', async () => {
    const key = (query: { today: boolean; status?: string }) => optionListKey('orders', 'A', query);
    // Of the three lists, the one for today without a filter must survive the restart; the one
    // filtered by status and the one of 1000 rows must not.
    const short = { [key({ today: true })]: [{ id: '1' }] };
    const filtered = { [key({ today: true, status: 'ORDERED' })]: [{ id: '1' }] };
    const long = { [key({ today: false })]: Array(1000).fill({ id: '1' }) };
    useAccountStore.setState({ optionRows: { ...short, ...filtered, ...long } });
    await settled();
    // The stored text is taken before the store is emptied and put back afterwards, since the
    // emptied store can overwrite it. The selected account is stored apart from it and is set
    // separately.
    const kept = (await storage.getItem('account-storage')) ?? '';
    useAccountStore.setState(createFreshAccountState());
    await setCurrentTradeAccount({ partyCode: 'A' });
    await storage.setItem('account-storage', kept);
    await useAccountStore.persist.rehydrate();
    await settled();
    expect(store().trsAccountDetail).toMatchObject(account('A'));
    expect(store().optionRows).toEqual(short);
  });
});

// Ids may be a number in one service and a string in another. The form used in the account list is
// the one the store must keep and send.
it.each([
  [7, '7'],
  ['7', 7],
])('keeps the account %p selected, logged in and live where other services call it %p', async (listed, other) => {
  const named = (partyCode: Id) => ({ ...account('A'), partyCode });
  await startTradeLogin(other, tokens('7'));
  await setCurrentTradeAccount({ partyCode: other });
  useAccountStore.setState(createFreshAccountState());
  void store().syncTradeAccountListHandle();
  await settled();
  // B comes first and is logged in as well, so the account is found by its id and not by its place
  // in the list.
  await last('/list').answer(200, [account('B'), named(listed)]);
  await settled();
  expect(store().hasLoginTradeAccounts).toEqual([account('B'), named(listed)]);
  useAccountStore.setState({ entrustedList: [{ ...order('A'), partyCode: listed }], entrustedApiReady: true });

  void store().getTradeAccountDetailHandle();
  await settled();
  await last('/detail').answer(200, { ...named(other), summary: named(other) });
  expect(store().trsAccountDetail).toMatchObject({ partyCode: listed, summary: { partyCode: listed } });
  // The pushed id has the other form. The order must replace the row already there, not be ignored
  // or added as a second one, and the row keeps the listed form.
  push('ORDER_UPDATE', { ...order('A', 'Filled'), partyCode: other });
  expect(store().entrustedList).toEqual([{ ...order('A', 'Filled'), partyCode: listed }]);
  void store().syncEntrustedListHandle();
  await settled();
  expect(JSON.parse(String(last('order/list').body)).partyCodes).toEqual([listed]);
});

it('uses empty lists where the stored ones are null', async () => {
  // Null for a stored list would break code that loops over it. The accounts beside it show that
  // the rest of the stored state is still taken over.
  const state = { capitalAccountList: null, optionRows: null, trsAccountList: [account('A')] };
  await storage.setItem('account-storage', JSON.stringify({ state, version: 0 }));
  await useAccountStore.persist.rehydrate();
  expect(store()).toMatchObject({ capitalAccountList: [], optionRows: {}, trsAccountList: [account('A')] });
});

it('keeps the draft of the application for a capital account in memory only', async () => {
  void store().getCapitalAccountStatusHandle();
  await settled();
  await last('/capital-account/status').answer(200, {
    approvalStatus: 'STAGING',
    formData: { idCardNumber: 'E12345678' },
  });
  expect(store().latestAccountRequestDetail).toEqual({ idCardNumber: 'E12345678' });
  const kept = await storage.getItem('account-storage');
  // The approval status is written to the storage, but the form with its identity number is not.
  expect([kept?.includes('STAGING'), kept?.includes('E12345678')]).toEqual([true, false]);
});

describe('records pushed while a list is being loaded', () => {
  it('are newer than the response', async () => {
    void store().syncEntrustedListHandle();
    void store().syncHoldingListHandle();
    void store().syncCapitalAccountListHandle();
    void store().getTradeAccountDetailHandle();
    await settled();
    // The events arrive after the requests went out and before the older responses. Each response
    // carries the old value, such as 10 for the position, and the pushed 20 must win, also in the
    // sum of its currency.
    push('ORDER_UPDATE', order('A', 'Filled'));
    push('POSITION_UPDATE', position('A', 20));
    push('FUND_UPDATE', { accountName: 'CNY', balance: 2 });
    push('ACCOUNT_STATUS_UPDATE', { partyCode: 'A', accountStatus: 'SETTLING' });
    await last('/order/list').answer(200, [order('A')]);
    await last('/position/listMultiMarket').answer(200, [
      { businessUnit: 'SH', multiMarketOmsPosition: [position('A')], sumMarketValue: 10 },
    ]);
    await last('/fund/list').answer(200, [{ accountName: 'CNY', balance: 1 }]);
    await last('/detail').answer(200, account('A'));
    expect(store()).toMatchObject({
      entrustedList: [{ orderStatus: 'Filled' }],
      holdingInfo: { CNY: { sumMarketValue: '20' } },
      capitalAccountList: [{ asset: '2' }],
      trsAccountDetail: { accountStatus: 'SETTLING' },
    });
  });

  // A single pushed record would look like the complete list, so it is dropped both before the
  // first load and after a load that failed with 500.
  it('make no list before it has been loaded, also after a failure', async () => {
    push('ORDER_UPDATE', order('A'));
    push('POSITION_UPDATE', position('A'));
    for (const load of [store().syncEntrustedListHandle, store().syncHoldingListHandle]) void load();
    await settled();
    for (const request of requests) await request.answer(500);
    push('ORDER_UPDATE', order('A'));
    push('POSITION_UPDATE', position('A'));
    const { entrustedList, holdingInfo } = createFreshAccountState();
    expect(store()).toMatchObject({ entrustedList, holdingInfo });
  });

  it('leave a summary with its maps', () => {
    // A null map becomes an empty one, and an event without records empties the summary but keeps
    // both maps, so a rate can be looked up without a check.
    push('FUND_SUMMARY_UPDATE', { partyCode: 'P', balanceExchangeMap: { CNY: 1 }, frozenFundExchangeMap: null });
    const noRates = { balanceExchangeMap: {}, frozenFundExchangeMap: {} };
    expect(store().capitalSummary).toEqual({ ...noRates, partyCode: 'P', balanceExchangeMap: { CNY: 1 } });
    push('FUND_SUMMARY_UPDATE');
    expect(store().capitalSummary).toEqual(noRates);
  });
});

it('applications for trade accounts have amounts that can be multiplied', async () => {
  void store().syncPendingTradeAccountListHandle();
  await settled();
  // Number('200,000.00') is NaN because of the comma; without it the text converts to 200000.
  await last('/pending/list').answer(200, [{ marginAmount: '200,000.00' }]);
  expect(store().trsPendingApprovalList).toEqual([{ marginAmount: '200000.00' }]);
});

describe('logout', () => {
  it('empties the store and its stored copy, even if responses of the old login come later', async () => {
    const loads: Promise<unknown>[] = [
      store().syncCapitalAccountListHandle(),
      store().syncTradeAccountListHandle(),
      store().getCapitalAccountStatusHandle(),
    ];
    await settled();
    // Started after the loads have sent their requests, so the check is still under way when the
    // storage is cleared.
    loads.push(store().getHasLoginTradeAccountsHandle());
    await clearStorage();
    for (const request of requests) await request.answer(200, [account('A')]);
    // Waits until the late responses have been dealt with; otherwise a write that comes after the
    // logout could be missed.
    await Promise.all(loads);
    expect(store()).toMatchObject(createFreshAccountState());
    expect(await storage.getItem('account-storage')).toBeNull();
  });

  it('leaves no accounts for the next start, even if another tab has stored them once more', async () => {
    await clearStorage();
    // The copy of another tab appears after the logout. With no login, restoring must not bring X
    // back, and the stored text must be replaced as well.
    await storage.setItem('account-storage', JSON.stringify({ state: { trsAccountList: [account('X')] }, version: 0 }));
    await useAccountStore.persist.rehydrate();
    await settled();
    expect(store().trsAccountList).toEqual([]);
    expect(await storage.getItem('account-storage')).not.toContain('X user');
  });

  it('cancels a restore that is still running', async () => {
    await storage.setItem('account-storage', JSON.stringify({ state: { trsAccountList: [account('X')] }, version: 0 }));
    const restoring = useAccountStore.persist.rehydrate();
    // The reset happens between the start and the end of the restore, whose result must then be
    // dropped.
    store().resetAccountState();
    await restoring;
    expect(store().trsAccountList).toEqual([]);
  });
});

// An error status with or without a body, and a success whose body is not JSON: each makes the
// load return false and leaves the known accounts alone.
it.each([
  [404, ''],
  [503, '<html>'],
  [200, '<html>'],
])('keeps the lists when the server responds with %s %s', async (status, body) => {
  const lists = [account('A'), account('B'), account('C')];
  const loads = [store().syncTradeAccountListHandle(), store().syncHoldingListHandle()];
  await settled();
  for (const request of requests) await request.answer(status, body);
  expect(await Promise.all(loads)).toEqual([false, false]);
  expect(store()).toMatchObject({ trsAccountList: lists, trsAccountDetail: account('A') });
});

it('takes an empty status for a customer without an application, but not for the end of a known one', async () => {
  const ask = async (body: string | object) => {
    const result = store().getCapitalAccountStatusHandle();
    await settled();
    await last('/capital-account/status').answer(200, body);
    return (await result).data;
  };
  // With nothing known, null means no application and gives {}; after NOT_OPENED it still does.
  // Once STAGING is known, null is not believed: the data is null and the draft stays.
  expect(await ask('null')).toEqual({});
  await ask({ approvalStatus: 'NOT_OPENED' });
  expect(await ask('null')).toEqual({});
  const draft = { approvalStatus: 'STAGING', formData: { name: '林若彤' } };
  expect(await ask(draft)).toEqual(draft);
  expect(await ask('null')).toBeNull();
  expect(store().latestAccountRequestDetail).toEqual(draft.formData);
});

it('takes an empty response for an empty list, but not for the end of known accounts', async () => {
  const loadAll = async () => {
    const loads = [
      store().syncTradeAccountListHandle(),
      store().syncCapitalAccountListHandle(),
      store().syncPendingTradeAccountListHandle(),
      store().syncHoldingListHandle(),
      store().syncEntrustedListHandle(),
    ];
    await settled();
    // Taking the requests out of the array means that the second round answers its own requests
    // and not those of the first.
    for (const request of requests.splice(0)) await request.answer(200, 'null');
    return Promise.all(loads);
  };
  const known = {
    trsAccountList: [account('A')],
    capitalAccountList: [{ accountName: 'CNY' }],
    entrustedList: [order('A')],
  };
  useAccountStore.setState({ ...known, trsPendingApprovalList: [{}], holdingInfo: { CNY: {} } } as never);
  // The two account loads refuse the empty answer and report false. The other three report true:
  // applications and holdings are emptied, while the order already known stays.
  expect(await loadAll()).toEqual([false, false, true, true, true]);
  expect(store()).toMatchObject({ ...known, trsPendingApprovalList: [], trsAccountDetail: account('A') });
  expect(store().holdingInfo.CNY).toBeUndefined();

  // After the reset no accounts are known, so the same empty answers are accepted by each of the
  // five loads.
  store().resetAccountState(); // a new customer
  expect(await loadAll()).toEqual([true, true, true, true, true]);
});

it('checks the trade password of the capital accounts until it is known to exist', async () => {
  const check = async (status: number, body: object) => {
    const isAnswered = store().checkCapitalPasswordHandle();
    await settled();
    await last('/payPasswordEmpty').answer(status, body);
    return [await isAnswered, store().capitalPayPasswordEmpty];
  };
  // A failed request gives false and leaves the flag at true, so the next call asks again.
  expect(await check(500, {})).toEqual([false, true]);
  expect(await check(200, { payPasswordEmpty: true })).toEqual([true, true]);
  expect(await check(200, { payPasswordEmpty: false })).toEqual([true, false]);
  // Once the password is known to exist, the answer comes without a request. The count stays at
  // three, and a fourth request would leave this line waiting, as nobody answers it.
  expect(await store().checkCapitalPasswordHandle()).toBe(true);
  expect(sentTo('/payPasswordEmpty')).toHaveLength(3);
});

import { storage } from '@/platform/storage';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import type { OmsOrder, OmsPosition } from '@/services/http/api/orders';
import {
  clearStorage,
  emitterStore,
  getCurrentTradeAccount,
  setCurrentTradeAccount,
  startCapitalLogin,
  startTradeLogin,
} from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { createFreshAccountState, useAccountStore } from '.';

let requests: SentRequest[];
const store = () => useAccountStore.getState();
const last = () => requests[requests.length - 1] as SentRequest;

const expiredAt = () => Math.floor(Date.now() / 1000) + 7200;
const tokens = (name: string) => ({ token: `${name} token`, refreshToken: `${name} refresh`, expiredAt: expiredAt() });
const account = (name: string) => ({ partyCode: name, partyName: `${name} user`, label: name }) as TradeAccountRecord;
const position = (partyCode: string) =>
  ({ partyCode, instrumentId: '123401.SH', securityExchange: 'SH', marketValue: 10 }) as OmsPosition;
const order = (partyCode: string) => ({ partyCode, orderId: '1', orderStatus: 'New' }) as OmsOrder;
const select = (name: string) => store().accountStoreUpdateState('trsAccountDetail', account(name));

beforeEach(async () => {
  jest.useFakeTimers();
  for (const method of ['log', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
  requests = fakeTransport();
  emitterStore.reset();
  await clearStorage();
  await startCapitalLogin(tokens('user'));
  for (const name of ['A', 'B']) await startTradeLogin(name, tokens(name));
  useAccountStore.setState({ trsAccountList: [account('A'), account('B')] });
});
afterEach(() => jest.restoreAllMocks());

describe('switching the trade account', () => {
  it('leaves nothing of the account before, and drops what was asked for it', async () => {
    select('A');
    store().incrementUpdateHoldingListHandle([position('A'), position('B')]);
    store().incrementUpdateEntrustedListHandle([order('A'), order('B')]);
    expect(store().holdingInfo.CNY?.multiMarketOmsPosition).toHaveLength(1);
    expect(store().entrustedList).toEqual([order('A')]);

    store().syncHoldingListHandle();
    store().syncEntrustedListHandle();
    await settled();
    select('B');
    for (const request of requests) await request.answer(200, []);

    const { holdingInfo, holdingApiReady, holdingLoading, entrustedList, entrustedApiReady, entrustedLoading } =
      store();
    expect({
      holdingInfo,
      holdingApiReady,
      holdingLoading,
      entrustedList,
      entrustedApiReady,
      entrustedLoading,
    }).toEqual({
      holdingInfo: createFreshAccountState().holdingInfo,
      holdingApiReady: false,
      holdingLoading: false,
      entrustedList: [],
      entrustedApiReady: false,
      entrustedLoading: false,
    });
  });

  it('shows none of the old funds under the new name while the detail is on its way, or fails', async () => {
    useAccountStore.setState({ trsAccountDetail: { ...account('A'), swapFundDetail: { tips: 'funds of A' } } });
    const loading = store().getTradeAccountDetailHandle({ orderAccountUsername: 'B user' });
    await settled();
    expect(store().trsAccountDetail).toEqual(account('B'));
    await last().answer(500);
    await loading;
    expect(store().trsAccountDetail).toEqual(account('B'));
    expect(await getCurrentTradeAccount()).toEqual(account('B')); // whose second factor goes along
  });

  it('is not undone by a test of the logins that began before', async () => {
    select('A');
    const callback = jest.fn();
    const testing = store().getHasLoginTradeAccountsHandle(callback);
    await settled();
    select('B');
    await last().answer(200, account('A'));
    await testing;
    expect(store().trsAccountDetail).toEqual(account('B'));
    expect(callback).toHaveBeenCalledTimes(1);
  });

  it('ends the loading sign with the newest detail, even when that one is loaded quietly', async () => {
    select('A');
    store().getTradeAccountDetailHandle();
    store().getTradeAccountDetailHandle({ needLoading: false });
    await settled();
    expect(store().tradeAccountDetailLoading).toBe(true);
    await last().answer(200, account('A'));
    expect(store().tradeAccountDetailLoading).toBe(false);
  });
});

describe('testing the logins', () => {
  it('replaces a selected account that is no longer logged in', async () => {
    select('gone');
    const testing = store().getHasLoginTradeAccountsHandle();
    await settled();
    await last().answer(200, { summary: account('A'), swapFundDetail: { tips: 'funds of A' } });
    await testing;
    expect(store().hasLoginTradeAccounts).toEqual([account('A'), account('B')]);
    expect(store().trsAccountDetail).toMatchObject({ partyCode: 'A', swapFundDetail: { tips: 'funds of A' } });
  });

  it('finds the account selected before a restart, together with its lists', async () => {
    await setCurrentTradeAccount(account('B'));
    const kept = { trsAccountList: [account('A'), account('B')], orderList: [{ id: '1' }], listsPartyCode: 'B' };
    await storage.setItem('account-storage', JSON.stringify({ state: kept, version: 0 }));
    await useAccountStore.persist.rehydrate();
    await settled();
    await last().answer(200, account('B'));
    expect(store()).toMatchObject({ trsAccountDetail: account('B'), orderList: [{ id: '1' }] });
  });
});

describe('logout', () => {
  it('leaves the store and its stored copy empty, also when answers of the old login come later', async () => {
    select('A');
    const loads = [
      store().syncCapitalAccountListHandle(),
      store().syncTradeAccountListHandle(),
      store().getCapitalAccountStatusHandle(),
      store().getHasLoginTradeAccountsHandle(),
    ];
    await settled();
    await clearStorage();
    for (const request of requests) await request.answer(200, [account('A')]);
    await Promise.all(loads);
    expect(store()).toMatchObject(createFreshAccountState());
    expect(await storage.getItem('account-storage')).toBeNull();
  });
});

it.each([
  [404, ''],
  [503, '<html>'],
  [200, '<html>'],
])('keeps the lists when the server answers %s %s', async (status, body) => {
  select('A');
  const loads = [store().syncTradeAccountListHandle(), store().syncHoldingListHandle()];
  await settled();
  for (const request of requests) await request.answer(status, body);
  await Promise.all(loads);
  expect(store()).toMatchObject({ trsAccountList: [account('A'), account('B')], trsAccountDetail: account('A') });
});

it('asks for options with the token of the selected account, and gives each list its newest answer', async () => {
  store().refreshOrderListHandle();
  await settled();
  expect(requests).toHaveLength(0); // nobody's

  select('B');
  store().refreshOrderListHandle();
  store().refreshOrderListHandle({ updateType: 'list', status: 'CANCELLED' });
  await settled();
  expect(requests.map(({ headers }) => headers.Authorization)).toEqual(['Bearer B token', 'Bearer B token']);
  await requests[1]?.answer(200, { payLoad: { list: [{ id: 'cancelled' }] } });
  await requests[0]?.answer(200, { payLoad: { list: [{ id: 'any' }] } });
  expect(store()).toMatchObject({ allOrderList: [{ id: 'cancelled' }], orderList: [{ id: 'any' }] });
});

/*
 * Tests the endpoint functions from call to request and from response to result, using a fake
 * transport and a fake clock. Each test first logs in the app user, then calls endpoints and
 * inspects the recorded requests or answers them. Covered are refusal without a trade account,
 * time limits, empty responses, and the exact method, path, query and body of endpoints that build
 * their own request.
 */
import { startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { MANAGER, MANAGER_V1 } from '@/services/transport/paths';
import * as api from '.';

const OPERATION = `${MANAGER_V1}/operation`;
const EMAIL_CODE = '/api/qel-auth-service/qelauth/v1/email/sendVerificationCode';
const contract = { partyId: 'P1', accountId: 'A1' };

it('refuses a request without the trade account it needs, at compile time and at run time', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'user token', expiredAt: Math.floor(Date.now() / 1000) + 7200 });
  // @ts-expect-error the account is missing
  const result = await api.submitOrderApi({} as api.CloseOptionBody);
  // The call still resolves instead of throwing, and the empty request list shows that it was
  // stopped before the transport.
  expect([result.noToastShown, requests.length]).toEqual([true, 0]);
  // @ts-expect-error the same
  void (() => api.placeOrderApi({} as api.PlaceOrderBody));
  // @ts-expect-error this request uses the app user's login and takes no account
  void (() => api.getOrderCalcApi({} as api.OrderCalcBody, { account: 'A' }));
});

it('times out after 30 seconds, uploads after two minutes; the outcome of a payment is then unknown', async () => {
  jest.useFakeTimers();
  fakeTransport();
  // The login lasts 7200 seconds, well beyond the 120 that this test lets pass, so it can't expire
  // and spoil the result.
  await startCapitalLogin({ token: 'user token', expiredAt: Math.floor(Date.now() / 1000) + 7200 });
  const payment = api.addOutCapitalApi({} as api.OutCapitalBody);
  const upload = jest.fn();
  // Not awaited, because the clock only moves when the test advances it; the mock records when the
  // upload settles.
  void api.uploadAttachmentApi(new FormData()).then(upload);
  await jest.advanceTimersByTimeAsync(30_000);
  // A payment that timed out may still have reached the server, so the result must not read as a
  // plain failure.
  expect((await payment).mayBeDone).toBe(true);
  expect(upload).not.toHaveBeenCalled(); // uploads have more time
  // 30 seconds have passed already, so 90 more make the full two minutes.
  await jest.advanceTimersByTimeAsync(90_000);
  expect(upload).toHaveBeenCalled();
});

it('takes {} for an empty page, but not for an empty array, which would remove known rows', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'user token', expiredAt: Math.floor(Date.now() / 1000) + 7200 });
  const results = [
    api.notificationDetailListApi({ msgCategory: 'INFO', page: 0, pageSize: 5 }),
    api.getAccountListApi({}),
  ];
  // Requests are sent only after some pending promises have run. Without this wait the loop could
  // find none to answer, and the results would never arrive.
  await settled();
  for (const request of requests) await request.answer(200, {});
  // The same {} gives two outcomes: the paged endpoint turns it into a page with no rows, while
  // the account list yields null, which a caller can tell from a real empty list.
  expect((await Promise.all<{ data: unknown }>(results)).map(({ data }) => data)).toEqual([
    { page: [], totalCount: 0 },
    null,
  ]);
});

/** Functions that build their request instead of passing the argument on. */
it.each<[string, () => unknown, string, unknown]>([
  [
    'a missing argument',
    () => api.getTradeAccountListApi(),
    `POST ${MANAGER}/app/order-account/list`,
    { acceptExpired: false },
  ],
  ['an empty body', () => api.getSummaryInfoApi('P/1'), `POST ${MANAGER_V1}/omsgateway/fund/summary/P%2F1`, {}],
  ['no body', () => api.getCapitalAccountStatusApi(), `POST ${MANAGER}/capital-account/status`, undefined],
  [
    'a flag in the query',
    () => api.renewOperationApi({ ...contract, renewPeriod: 'ONE_MONTH', ignoreWarning: false }, { account: 'A' }),
    `POST ${OPERATION}/renew?ignoreWarning=false`,
    { ...contract, renewPeriod: 'ONE_MONTH' },
  ],
  [
    'the same flag in the body',
    () =>
      api.applyLimitAdjustmentApi(
        { ...contract, limit: 1, instrumentId: '1.SH', currency: 'CNY', ignoreWarning: true },
        { account: 'A' },
      ),
    `POST ${OPERATION}/singleInstrumentLimit`,
    { ...contract, limit: 1, instrumentId: '1.SH', currency: 'CNY', ignoreWarning: true },
  ],
  [
    'a purpose with its own spelling',
    () => api.sendEmailCaptchaApi({ type: 'LOGIN', email: 'a@b.c' }),
    `POST ${EMAIL_CODE}/login`,
    { email: 'a@b.c' },
  ],
  [
    'a purpose as it is',
    () => api.sendEmailCaptchaApi({ type: 'CHANGE_PASSWORD', email: 'a@b.c' }),
    `POST ${EMAIL_CODE}/CHANGE_PASSWORD`,
    { email: 'a@b.c' },
  ],
  [
    'the other market',
    () => api.getTodayStockDataApi('HK'),
    `GET ${MANAGER}/priceChangeScoreStats?market=HK`,
    undefined,
  ],
  [
    'the market by default',
    () => api.getTodayStockDataApi(),
    `GET ${MANAGER}/priceChangeScoreStats?market=A`,
    undefined,
  ],
  ['no user name', () => api.getWatchlistApi({ username: 'u' }), `POST ${MANAGER_V1}/selected-instrument/list`, {}],
])('sends %s', async (_, call, address, body) => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'user token', expiredAt: Math.floor(Date.now() / 1000) + 7200 });
  // Each row wraps its call in a function so that it runs only now, after the login and the fake
  // transport are in place. The result isn't awaited, since nobody answers the request.
  call();
  await settled();
  const [request] = requests;
  // Cuts off whatever precedes the first "/api", so the rows needn't know the host. Path values
  // are compared in encoded form: "P/1" must arrive as "P%2F1", or its slash would split the path.
  expect(`${request?.method} ${request?.url.replace(/.*?(?=\/api)/, '')}`).toBe(address);
  // An undefined body skips the parsing, which would throw on it, and so stays distinct from an
  // empty object: the status request sends no body, the summary request sends {}.
  expect(request?.body && JSON.parse(String(request.body))).toEqual(body);
});

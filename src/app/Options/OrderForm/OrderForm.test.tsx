/*
 * Runs the order screen in a real navigator, with fake timers and a fake transport whose requests
 * the tests answer by hand. The setup leaves an opening form that is filled in, with its quote and
 * buying power loaded but the smallest sizes still unanswered, so that each test decides when
 * those arrive. Toasts and the requests sent after a press show whether it was accepted. The order
 * of answers and the time between them are the subject of the tests, so moving a step usually
 * changes what is tested.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useToastStore } from '@/components/Toast';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { clearStorage, setTrsTfaToken, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { news } from '@/stores/realtime/news';
import { outdated } from '@/stores/realtime/reloads';
import { OptionOrderScreen } from '.';

const Stack = createNativeStackNavigator();
const login = { token: 'token', expiredAt: 4e9 };
const account = { partyCode: 'A', partyId: 'P', partyName: 'trsA', accountStatus: 'NORMAL' } as TradeAccountRecord;
const QUOTE = '/brokers/quotes/Q';
const FUNDS = '/option-capital/query';
const LIMITS = '/scale-limit';

/**
 * The form orders 60, which lies between the smallest size of 50 and the quoted 200, so a test
 * fails on the size only if it withholds the smallest sizes.
 */
const quote = { quoteId: 'Q', version: 1, instrumentCode: '609001.SH', quotedNotional: 200, productType: 'VANILLA' };
/**
 * Only the price varies while the version stays 1, so a changed price alone has to count as new
 * terms.
 */
const quoted = (quotedPrice: number) => ({ payLoad: { currentQuote: { ...quote, quotedPrice } } });
const limits = { payLoad: [{ productType: 'VANILLA', minScale: 50 }] };
const funds = (availablePurchasePower: number) => ({ availablePurchasePower });

let requests: SentRequest[];
/**
 * Matches a part of the path and includes requests that have been answered already, so lengths
 * count everything since the setup.
 */
const sentTo = (part: string) => requests.filter(({ path }) => path.includes(part));
/**
 * Even with 0 milliseconds this lets waiting promises and due timers run, inside `act` so that the
 * screen has rendered their results.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
type Answer = [status: number, body?: object];
/**
 * Answers the latest matching request. If none was sent, nothing happens and no error is raised,
 * so a wrong path shows up only in the later expectations.
 */
const answer = async (part: string, ...[status, body = {}]: Answer) => {
  await act(async () => sentTo(part).at(-1)?.answer(status, body));
  await pass();
};
const toast = () => useToastStore.getState().toast?.content;
const press = async (name = '下单') => {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass();
};
/**
 * Mounts a new screen with the given route parameters. A test that calls it again has to unmount
 * the previous screen first.
 */
const open = async (params: object) => {
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="OptionSubmitOrderScreen" component={OptionOrderScreen} initialParams={params} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await pass();
};

// Fake timers come first, so that the timers of the screen are under control from its start.
// Storage is cleared before the logins, which would otherwise be lost. The market way is chosen
// because it needs neither a price nor a duration.
beforeEach(async () => {
  jest.useFakeTimers();
  for (const method of ['log', 'warn', 'error'] as const) jest.spyOn(console, method).mockImplementation();
  useToastStore.setState({ toast: null });
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin(login);
  await startTradeLogin('A', login);
  await setTrsTfaToken('second factor', 'A');
  useAccountStore.setState({ trsAccountList: [account] });
  await open({ account, line: { quoteId: 'Q' } });
  await answer(QUOTE, 200, quoted(5));
  await answer(FUNDS, 200, funds(1e6));
  fireEvent(screen.getByTestId('option.open.field.notional'), 'change', { nativeEvent: { text: '60' } });
  fireEvent.press(screen.getByRole('radio', { name: '市价' }));
});

/**
 * Stands for an accepted press: the tests expect 0 when the form or its figures stop the order,
 * and 1 when sending goes on.
 */
const passwordChecks = () => sentTo('/payPasswordEmpty').length;
/** The time that the customer has to read the quote before a press counts. */
const read = () => pass(500);

// Each row holds the answers to the quote and the buying power after the press, then the expected
// toast; undefined means that the order goes on. In the last row a buying power of 1 yuan can't
// pay the premium on 60万. An answer with status 200 and an `error` counts as a refusal.
it.each<[string, Answer, Answer, string | undefined]>([
  ['the same', [200, quoted(5)], [200, funds(1e6)], undefined],
  ['missing', [200, quoted(5)], [503], '可用购买力获取失败，请稍后重试'],
  ['refused', [200, { error: '系统清算中' }], [200, funds(1e6)], '报价获取失败：系统清算中'],
  ['another price', [200, quoted(6)], [200, funds(1e6)], '报价已更新，请重新确认'],
  ['too low', [200, quoted(5)], [200, funds(1)], '可用资金不足，无法下单'],
])('keeps figures after a failure, and loads them again at the press: then %s', async (_, latest, power, text) => {
  // The news makes the screen load its figures again within two seconds. Both requests then fail,
  // and the figures from the setup must remain visible.
  await answer(LIMITS, 200, limits);
  act(() => news.emit({ topic: 'OPTION_ORDER_REFRESH', data: [] }));
  await pass(2000);
  await answer(QUOTE, 503);
  await answer(FUNDS, 503);
  expect(screen.getByText('200.00万CNY')).toBeTruthy();
  expect(screen.getByText('1,000,000.00元 CNY')).toBeTruthy();

  // The press itself asks for both figures again. Until they are answered there is neither a toast
  // nor a password check.
  await press();
  expect([toast(), passwordChecks()]).toEqual([undefined, 0]);
  await answer(QUOTE, ...latest);
  await answer(FUNDS, ...power);
  expect([toast(), passwordChecks()]).toEqual([text, text ? 0 : 1]);
});

it('a press before the first quote sends nothing, and does not call that quote updated', async () => {
  // The setup has already loaded a quote, so the screen is mounted afresh. Its form starts empty,
  // which is why size and way are entered again.
  screen.unmount();
  await open({ account, line: { quoteId: 'Q' } });
  fireEvent(screen.getByTestId('option.open.field.notional'), 'change', { nativeEvent: { text: '60' } });
  fireEvent.press(screen.getByRole('radio', { name: '市价' }));
  await press();
  await answer(LIMITS, 200, limits);
  await answer(QUOTE, 200, quoted(5));
  await answer(FUNDS, 200, funds(1e6));
  expect([toast(), passwordChecks()]).toEqual(['报价已加载，请重新确认', 0]);
});

// The smallest sizes are never answered here. After five seconds the default of 100万 applies, and
// the 60 in the form is too small for it.
it('waits a few seconds for the smallest sizes, then the default counts', async () => {
  await read();
  await press();
  expect([toast(), passwordChecks()]).toEqual([undefined, 0]);
  await pass(5000);
  expect(toast()).toBe('最小规模不能小于100万');
});

// The account changes after the press has been accepted but before the password check is answered.
// The account must therefore be looked at again later than the form, right before the order would
// go out.
it("sends nothing when the account's settlement has begun before the trade password is checked", async () => {
  await answer(LIMITS, 200, limits);
  await read();
  await press();
  act(() => void useAccountStore.setState({ trsAccountList: [{ ...account, accountStatus: 'SETTLED' }] }));
  await answer('/payPasswordEmpty', 200, { payPasswordEmpty: false });
  await answer('/checkTfaValid', 200, { existence: true });
  expect(toast()).toBe('交易账户暂不可用，本次操作未提交');
  expect(sentTo('/option-order')).toHaveLength(0);
});

// Either change makes new terms, although the expiry date affects no figure of the form. The first
// press comes without any time to read and is dropped; the same press half a second later counts.
it.each([
  ['price', { quotedPrice: 6 }],
  ['expiry date', { expiryDate: '2027-03-01' }],
])('a press right after the %s has changed sends nothing, and a later one does', async (_, change) => {
  await answer(LIMITS, 200, limits);
  await read();
  act(() => news.emit({ topic: 'OPTION_ORDER_REFRESH', data: [] }));
  await pass(2000);
  await answer(QUOTE, 200, { payLoad: { currentQuote: { ...quote, quotedPrice: 5, ...change } } });
  await answer(FUNDS, 200, funds(1e6));
  expect(toast()).toBe('报价已更新，请重新确认');
  await press();
  expect(passwordChecks()).toBe(0);
  await read();
  await press();
  expect(passwordChecks()).toBe(1);
});

// The new price arrives while the press is still waiting for the password check. It is announced
// only when that press ends, and the time to read starts there, not at the arrival: the two
// seconds in between don't help the next press.
it('a price that has changed during a press appears at its end, and is read only after that', async () => {
  await answer(LIMITS, 200, limits);
  await read();
  await press();
  act(() => news.emit({ topic: 'OPTION_ORDER_REFRESH', data: [] }));
  await pass(2000);
  await answer(QUOTE, 200, quoted(6));
  await answer(FUNDS, 200, funds(1e6));
  await pass(2000);
  await answer('/payPasswordEmpty', 200, { payPasswordEmpty: false });
  await answer('/checkTfaValid', 200, { existence: true });
  expect([toast(), sentTo('/checkTfaValid').length]).toEqual(['报价已更新，请重新确认', 1]);
  await press();
  expect(sentTo('/checkTfaValid')).toHaveLength(1);
  await read();
  await press();
  // The last press gets as far as the second factor without another answer to a password check, so
  // that request is the one to count here.
  expect(sentTo('/checkTfaValid')).toHaveLength(2);
});

// A reason marks a refusal by the server, which takes the terms off the page. The row without one
// is a mere failure: the old terms stay, and the quote is listed in `outdated` instead.
it.each<[string, Answer, string | undefined]>([
  ['refused with status 200', [200, { error: '报价已失效' }], '报价已失效'],
  ['refused with status 400', [400, { message: '报价已失效' }], '报价已失效'],
  ['a failure', [429, { message: '请求过于频繁' }], undefined],
])('a quote that expires is no lost connection: %s', async (_, latest, reason) => {
  await answer(LIMITS, 200, limits);
  await read();
  // The same answer comes twice in a row, so the result must also hold after a repeated reload.
  for (let time = 0; time < 2; time += 1) {
    act(() => news.emit({ topic: 'OPTION_ENQUIRY_REFRESH', data: [] }));
    await pass(10_000);
    await answer(QUOTE, ...latest);
  }
  // The premium's label is a row of the terms, so its absence shows that the reason has taken
  // their place.
  expect(screen.queryAllByText('期权费率')).toHaveLength(reason ? 0 : 1);
  expect(screen.queryAllByText(reason ?? '报价已失效')).toHaveLength(reason ? 1 : 0);
  expect(outdated.getState().size).toBe(reason ? 0 : 1);

  // A press on a refused quote loads it once more, and the newer reason replaces the old one on
  // the page too.
  await press();
  await answer(QUOTE, 200, { error: '报价已撤回' });
  expect([toast(), passwordChecks()]).toEqual(['报价获取失败：报价已撤回', 0]);
  expect(screen.getByText('报价已撤回')).toBeTruthy();
});

it.each([
  ["the order's own", 'VANILLA', undefined],
  ["the quote's", 'AIRBAG_CAP_PRICE_INQUIRY', '报价已更新，请重新确认'],
])('the change of an order accepts the premium on its page, here %s, not the terms of the quote', async (...row) => {
  // The first element only completes the test's title.
  const [, productType, text] = row;
  screen.unmount();
  // Without `INFO_MODIFICATION` among the next operations the form would refuse any change. The
  // order's premium of 5 differs from the 6 that the quote has after the press, which shows which
  // of the two was accepted.
  const order = {
    ...{ id: '7', nextOperations: [{ eventType: 'INFO_MODIFICATION' }], instrumentCode: '609001.SH' },
    ...{ quoteId: 'Q', productType, premium: 5, orderNotional: 60, orderStrategy: 'MARKET_ORDER' },
  };
  await open({ account, order });
  await answer(LIMITS, 200, { payLoad: [{ productType, minScale: 50 }] });
  await answer(FUNDS, 200, funds(1e6));
  await answer(QUOTE, 503);
  await press('确认修改');
  await answer(QUOTE, 200, quoted(6));
  expect([toast(), sentTo('/modifyInfo').length]).toEqual([text, text ? 0 : 1]);
});

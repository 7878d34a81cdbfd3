/*
 * Runs the payment hook inside a real navigation stack, with the alert and trade password dialogs
 * mounted, to check what is sent and what the customer sees. The form reads its mistakes, payment
 * and figures from variables that a test sets, and `send` stays open until the test answers it.
 * Most cases open the form, press the button, change something in between, and then look at the
 * toast, the open pages and the number of unanswered requests.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import { dismissTradePassword } from '@/features/tradePassword/askTradePassword';
import { TradePasswordDialog } from '@/features/tradePassword/TradePasswordDialog';
import { goToSettingScreen } from '@/navigation/goTo';
import type { ApiResult } from '@/services/http/types';
import { clearStorage, sessionNumber, startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { news } from '@/stores/realtime/news';
import { useReloads } from '@/stores/realtime/useReloads';
import { PaymentPage } from './PaymentPage';
import { type Payment, usePayment } from './usePayment';

const Stack = createNativeStackNavigator();
const Nothing = () => null;
const result = { title: '申请已提交', contentList: [], linkText: '存入资金记录', linkName: 'CapitalLog' as const };

/**
 * The resolvers of the requests that are still open, oldest first. Its length therefore tells how
 * many were sent and not yet answered.
 */
let answers: ((answer: Partial<ApiResult>) => void)[];
/**
 * Lets promises that can already settle do so, together with the renders they cause.
 */
const pass = () => act(async () => {});
const answer = (given: Partial<ApiResult>) => act(async () => answers.shift()?.(given));
const toast = () => useToastStore.getState().toast?.content;

/**
 * The form reads these variables when it renders or is pressed, so a new mistake counts from the
 * next render on.
 */
let payment: Payment;
let mistake: string | undefined;
let typedMistake: string | undefined;
/** The results of the loads of the form's figures; true if there are none. */
let loads: (boolean | Promise<boolean>)[];
function Form() {
  // Each load takes the next entry of `loads`. A promise there keeps the figures loading until the
  // test resolves it.
  const figures = useReloads(async () => loads.shift() ?? true);
  const sender = usePayment('deposit', { mistake, typedMistake, figures: [figures] });
  const submit = () => sender.submit(payment);
  return (
    <PaymentPage title="表单" recordsLabel="记录" onOpenRecords={() => {}} payment={sender} onSubmit={submit}>
      {null}
    </PaymentPage>
  );
}

/** Opens the form on top of another page. */
async function openForm(own: Partial<Payment> = {}) {
  const navigation = createNavigationContainerRef();
  // By default `send` records its resolver and stays pending. Fields in `own` come last and so
  // replace the defaults.
  payment = { send: jest.fn(() => new Promise((resolve) => answers.push(resolve as never))), result, ...own };
  render(
    <NavigationContainer ref={navigation} onStateChange={dismissTradePassword}>
      <Stack.Navigator>
        <Stack.Screen name="CommonPage" component={Nothing} />
        <Stack.Screen name="SaveScreen" component={Form} />
        <Stack.Screen name="SettingScreen" component={Nothing} />
        <Stack.Screen name="CompleteApplication" component={Nothing} />
      </Stack.Navigator>
      <GlobalCustomAlert />
      <TradePasswordDialog />
    </NavigationContainer>,
  );
  act(() => navigation.dispatch({ type: 'PUSH', payload: { name: 'SaveScreen' } }));
  await pass();
  const press = async () => {
    // The button has another text while an earlier payment is under way, so both are matched.
    fireEvent.press(screen.getByText(/提交申请|上一笔/));
    await pass();
  };
  return { navigation, press, open: () => navigation.getRootState()?.routes.map(({ name }) => name) };
}

beforeEach(() => {
  jest.useFakeTimers();
  answers = [];
  mistake = undefined;
  typedMistake = undefined;
  loads = [];
  useToastStore.setState({ toast: null });
});

afterEach(async () => {
  // A payment under way is tracked by its subject beyond the life of the form. One left open would
  // block the button in the next test, since they all use 'deposit'.
  while (answers.length > 0) await answer({ success: true });
});

it('sends nothing while the form has a validation error', async () => {
  mistake = '提取金额不能为空';
  const { press } = await openForm();
  await press();
  expect([toast(), answers.length]).toEqual(['提取金额不能为空', 0]);
});

it('sends one request after a double tap, for the present login only, and replaces the form by the result page', async () => {
  const { press, open } = await openForm();
  await press();
  await press();
  // `toEqual` ignores undefined properties, so the absent second factor needs no mention here.
  expect(jest.mocked(payment.send).mock.calls).toEqual([[{ session: sessionNumber() }]]);
  await answer({ success: true, data: null });
  expect(open()).toEqual(['CommonPage', 'CompleteApplication']);
  expect(toast()).toBeUndefined();
});

it('shows a toast if another page is open, and still replaces the submitted form', async () => {
  const { navigation, press, open } = await openForm();
  await press();
  act(() => goToSettingScreen(navigation));
  await answer({ success: true });
  // The form is replaced in its own place below the settings, which stay on top.
  expect(open()).toEqual(['CommonPage', 'CompleteApplication', 'SettingScreen']);
  expect(toast()).toBe('申请已提交');
});

const password = { account: 'capital', title: '提取资金' } as const;
async function logIn() {
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  return fakeTransport();
}

it.each([
  ['while the app checks whether it exists', false],
  ['while it is being typed', true],
])('shows that nothing was sent when the login ends before the trade password is entered, %s', async (_, isTyping) => {
  const requests = await logIn();
  const { navigation, press } = await openForm({ password });
  await press();
  // Replaces the whole stack, as the end of a login does. The state change also dismisses an open
  // password dialog.
  const end = () => act(() => navigation.resetRoot({ index: 0, routes: [{ name: 'SettingScreen' }] }));
  // Here the page is gone before the answer to the check arrives, so the dialog must not open at
  // all. In the other case it is open when the stack is replaced.
  if (!isTyping) end();
  await act(async () => requests[0]?.answer(200, { payPasswordEmpty: false }));
  expect(screen.queryAllByText('提取资金')).toHaveLength(isTyping ? 1 : 0);
  if (isTyping) end();
  await pass();
  expect([toast(), answers.length]).toEqual(['您已离开页面，申请未提交', 0]);
});

it('shows only a toast if the form was closed before the response', async () => {
  const { navigation, press, open } = await openForm();
  await press();
  act(() => navigation.goBack());
  await answer({ success: true });
  expect([open(), toast()]).toEqual([['CommonPage'], '申请已提交']);
});

it('says that the form which was left is still being sent, and sends no second one until the response', async () => {
  const { navigation, press } = await openForm();
  await press();
  act(() => navigation.goBack());
  // This is a new form with no state from the first one. It knows of the open request only through
  // the shared subject.
  act(() => navigation.dispatch({ type: 'PUSH', payload: { name: 'SaveScreen' } }));
  await press();
  expect(screen.getByText('上一笔提交中...')).toBeTruthy();
  expect(answers).toHaveLength(1);
  await answer({ success: false, status: 400, message: '余额不足' });
  expect(screen.queryByText(/上一笔/)).toBeNull();
  await press();
  // The refused request has left the list, so this one is new: the button works again after the
  // answer.
  expect(answers).toHaveLength(1);
});

it('sends nothing if something has come up while the trade password was typed', async () => {
  const requests = await logIn();
  // Read through a closure at each check. It is undefined at the check before the password and set
  // by the time of the one after it.
  let obstacle: string | undefined;
  const { press } = await openForm({ password, findObstacle: () => obstacle });
  await press();
  // Answers the newest request whose path has this ending, since others may have been made in
  // between.
  const reply = (end: string, body: unknown) =>
    act(async () => requests.findLast(({ path }) => path.endsWith(end))?.answer(200, body));
  await reply('/payPasswordEmpty', { payPasswordEmpty: false });
  fireEvent.changeText(screen.getByTestId('trade.password.input.hidden', { includeHiddenElements: true }), '888888');
  await pass();
  await act(async () => requests.at(-1)?.answer(200, 'none')); // how passwords are encrypted
  obstacle = '银行卡已不可用';
  await reply('/getTfaTokenByPayPassword', { token: 'second factor' });
  expect(screen.getByText('银行卡已不可用')).toBeTruthy();
  expect(answers).toEqual([]);
});

it('loads outdated figures again before it sends anything, and sends nothing without them', async () => {
  // The first failure is the load when the form opens, the second the one that the press starts.
  // The next press then takes the promise pushed below.
  loads = [false, false];
  const { press } = await openForm();
  await press();
  expect(screen.getByText('最新信息获取失败，请稍后重试')).toBeTruthy();
  fireEvent.press(screen.getByText('我知道了'));
  let finish = (_isLoaded: boolean) => {};
  loads.push(
    new Promise((resolve) => {
      finish = resolve;
    }),
  );
  await press();
  expect(answers).toHaveLength(0);
  await act(async () => finish(true));
  expect(answers).toHaveLength(1);
});

it.each([
  ['are loading', false],
  ['have failed', true],
])(
  'a press whose figures %s ends when another page opens, and sends nothing after the return',
  async (_, hasFailed) => {
    let finish = (_isLoaded: boolean) => {};
    loads.push(
      new Promise((resolve) => {
        finish = resolve;
      }),
    );
    // The failure goes to the load at opening, which leaves the pending promise for the press.
    if (hasFailed) loads.unshift(false); // then the press loads it again
    const { navigation, press } = await openForm();
    await press();
    act(() => goToSettingScreen(navigation));
    await pass();
    // The load is still pending here: leaving the page ends the press without waiting for it.
    expect(toast()).toBe('您已离开页面，申请未提交');
    act(() => navigation.goBack());
    // Finishing the load after the return must not revive the press that has already ended.
    await act(async () => finish(true));
    expect(answers).toHaveLength(0);
  },
);

describe('while figures load after the return to the app', () => {
  let finish: (isLoaded: boolean) => void;
  const openLoading = async () => {
    const { press } = await openForm();
    loads.push(
      new Promise((resolve) => {
        finish = resolve;
      }),
    );
    // The form first loads at once, since `loads` is empty then. This event makes it load again,
    // now with the pending promise.
    await act(async () => news.emit({ topic: 'NOW' }));
    return press;
  };

  it('the press waits, and checks the form with them', async () => {
    const press = await openLoading();
    await press();
    // Set after the press but before the load ends, so it is found only if the check uses the
    // form's latest render.
    mistake = '提取金额不能大于最大可提预估金额';
    await act(async () => finish(true));
    expect(screen.getByText(mistake)).toBeTruthy();
    expect(answers).toHaveLength(0);
  });

  it('a mistake in what was typed is told at once', async () => {
    mistake = '请选择收款银行';
    typedMistake = '提取金额不能为空';
    const press = await openLoading();
    await press();
    // While figures load, the mistake in the typed text is the one that counts; the missing bank
    // could still come with them.
    expect(toast()).toBe(typedMistake);
  });

  it('what was missing at the press, such as a card, is not sent unseen', async () => {
    mistake = '请选择收款银行';
    const press = await openLoading();
    await press();
    expect(toast()).toBeUndefined();
    mistake = undefined;
    await act(async () => finish(true));
    // The form is complete by now, but the payment was made from the incomplete one, so the
    // customer has to press again.
    expect(screen.getByText('最新信息已加载，请确认后重新提交')).toBeTruthy();
    expect(answers).toHaveLength(0);
  });
});

it('shows the result page even if the notice before it is closed with the back key', async () => {
  const { press, open } = await openForm({ noticeIn: () => '额度未能同步调整' });
  await press();
  // `data` has to be truthy, as the notice is looked for only in an answer that has some.
  await answer({ success: true, data: {} });
  expect(open()).toEqual(['CommonPage', 'SaveScreen']);
  // The event that a React Native modal gets from the Android back key. The result page waits for
  // the alert to close, whichever way that happens.
  fireEvent(screen.getByText('额度未能同步调整'), 'requestClose');
  await pass();
  expect(open()).toEqual(['CommonPage', 'CompleteApplication']);
});

// Both leave open whether the payment was made, unlike a refusal. The message names the records by
// the link text of the result, and the form stays open.
it.each([
  ['a request without response', { noToastShown: true, mayBeDone: true }],
  ['a 502', { status: 502 }],
])('after %s it asks the customer to check before trying again', async (_, failure) => {
  const { press, open } = await openForm();
  await press();
  await answer({ error: true, success: false, ...failure });
  expect(screen.getByText('未收到申请结果，请先在“存入资金记录”中核对，以免重复提交')).toBeTruthy();
  expect(open()).toEqual(['CommonPage', 'SaveScreen']);
});

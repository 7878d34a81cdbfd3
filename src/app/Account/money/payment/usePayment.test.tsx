import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import { dismissTradePassword } from '@/features/tradePassword/askTradePassword';
import { TradePasswordDialog } from '@/features/tradePassword/TradePasswordDialog';
import { goToSettingScreen } from '@/navigation/goTo';
import type { ApiResult } from '@/services/http/types';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { PaymentPage } from './PaymentPage';
import { type Payment, usePayment } from './usePayment';

const Stack = createNativeStackNavigator();
const Nothing = () => null;
const result = { title: '申请已提交', contentList: [], linkText: '存入资金记录', linkName: 'CapitalLog' as const };

let answers: ((answer: Partial<ApiResult>) => void)[];
const pass = () => act(async () => {});
const answer = (given: Partial<ApiResult>) => act(async () => answers.shift()?.(given));
const toast = () => useToastStore.getState().toast?.content;

let payment: Payment;
function Form() {
  const sender = usePayment('deposit');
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
  payment = { send: () => new Promise((resolve) => answers.push(resolve as never)), result, ...own };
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
    fireEvent.press(screen.getByText('提交申请'));
    await pass();
  };
  return { navigation, press, open: () => navigation.getRootState()?.routes.map(({ name }) => name) };
}

beforeEach(() => {
  jest.useFakeTimers();
  answers = [];
  useToastStore.setState({ toast: null });
});

afterEach(async () => {
  while (answers.length > 0) await answer({ success: true });
});

it('sends nothing while the form has a validation error', async () => {
  const { press } = await openForm({ mistake: '提取金额不能为空' });
  await press();
  expect([toast(), answers.length]).toEqual(['提取金额不能为空', 0]);
});

it('sends one request after a double tap, and replaces the form by the result page', async () => {
  const { press, open } = await openForm();
  await press();
  await press();
  expect(answers).toHaveLength(1);
  await answer({ success: true, data: null });
  expect(open()).toEqual(['CommonPage', 'CompleteApplication']);
  expect(toast()).toBeUndefined();
});

it('shows a toast if another page is open, and still replaces the submitted form', async () => {
  const { navigation, press, open } = await openForm();
  await press();
  act(() => goToSettingScreen(navigation));
  await answer({ success: true });
  expect(open()).toEqual(['CommonPage', 'CompleteApplication', 'SettingScreen']);
  expect(toast()).toBe('申请已提交');
});

it.each([
  ['while the app checks whether it exists', false],
  ['while it is being typed', true],
])('shows that nothing was sent when the login ends before the trade password is entered, %s', async (_, isTyping) => {
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  const requests = fakeTransport();
  const { navigation, press } = await openForm({ password: { account: 'capital', title: '提取资金' } });
  await press();
  const end = () => act(() => navigation.resetRoot({ index: 0, routes: [{ name: 'SettingScreen' }] }));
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
  act(() => navigation.dispatch({ type: 'PUSH', payload: { name: 'SaveScreen' } }));
  await press();
  expect(screen.getByText('您的上一笔申请正在提交，收到结果后才能再次提交')).toBeTruthy();
  expect(answers).toHaveLength(1);
  await answer({ success: false, status: 400, message: '余额不足' });
  expect(screen.queryByText(/上一笔申请/)).toBeNull();
  await press();
  expect(answers).toHaveLength(1);
});

it('sends nothing if something speaks against the payment by then', async () => {
  let obstacle: string | undefined;
  const { press } = await openForm({
    whenComplete: async () => {
      obstacle = '融资额度测算失败';
    },
    findObstacle: () => obstacle,
  });
  await press();
  expect(screen.getByText('融资额度测算失败')).toBeTruthy();
  expect(answers).toEqual([]);
});

it('shows the result page even if the notice before it is closed with the back key', async () => {
  const { press, open } = await openForm({ noticeIn: () => '额度未能同步调整' });
  await press();
  await answer({ success: true, data: {} });
  expect(open()).toEqual(['CommonPage', 'SaveScreen']);
  fireEvent(screen.getByText('额度未能同步调整'), 'requestClose');
  await pass();
  expect(open()).toEqual(['CommonPage', 'CompleteApplication']);
});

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

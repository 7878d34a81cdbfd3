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
const result = { title: '申请已提交', contentList: [], linkText: '记录', linkName: 'CapitalLog' as const };

let answers: ((answer: Partial<ApiResult>) => void)[];
const pass = () => act(async () => {});
const answer = (given: Partial<ApiResult>) => act(async () => answers.shift()?.(given));
const toast = () => useToastStore.getState().toast?.content;

let payment: Payment;
function Form() {
  const sender = usePayment();
  const submit = () => sender.submit(payment);
  return (
    <PaymentPage title="表单" recordsLabel="记录" onOpenRecords={() => {}} payment={sender} onSubmit={submit}>
      {null}
    </PaymentPage>
  );
}

/** A form with a page below it. */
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

it('sends nothing while there is a mistake', async () => {
  const { press } = await openForm({ mistake: '提取金额不能为空' });
  await press();
  expect([toast(), answers.length]).toEqual(['提取金额不能为空', 0]);
});

it('sends once, however often it is pressed, and puts the result in the place of the form', async () => {
  const { press, open } = await openForm();
  await press();
  await press();
  expect(answers).toHaveLength(1);
  await answer({ success: true, data: null });
  expect(open()).toEqual(['CommonPage', 'CompleteApplication']);
  expect(toast()).toBeUndefined();
});

it('tells who has left the form, and leaves no filled form behind', async () => {
  const { navigation, press, open } = await openForm();
  await press();
  act(() => goToSettingScreen(navigation));
  await answer({ success: true });
  expect(open()).toEqual(['CommonPage', 'CompleteApplication', 'SettingScreen']);
  expect(toast()).toBe('申请已提交');
});

it.each([
  ['while the server says whether there is one', false],
  ['while it is typed', true],
])('says that nothing was sent when the login ends before the trade password is given, %s', async (_, isTyping) => {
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

it('changes no other page when the form has been closed', async () => {
  const { navigation, press, open } = await openForm();
  await press();
  act(() => navigation.goBack());
  await answer({ success: true });
  expect([open(), toast()]).toEqual([['CommonPage'], '申请已提交']);
});

it('shows the result however the notice of an accepted application closes', async () => {
  const { press, open } = await openForm({ noticeIn: () => '额度未能同步调整' });
  await press();
  await answer({ success: true, data: {} });
  expect(open()).toEqual(['CommonPage', 'SaveScreen']);
  fireEvent(screen.getByText('额度未能同步调整'), 'requestClose');
  await pass();
  expect(open()).toEqual(['CommonPage', 'CompleteApplication']);
});

it.each([
  ['no answer', { noToastShown: true, mayBeDone: true }],
  ['a server that broke down', { status: 502 }],
])('after %s it asks to check before another try', async (_, failure) => {
  const { press, open } = await openForm();
  await press();
  await answer({ error: true, success: false, ...failure });
  expect(screen.getByText('未收到申请结果，请先在记录中核对，以免重复提交')).toBeTruthy();
  expect(open()).toEqual(['CommonPage', 'SaveScreen']);
});

/*
 * Runs the two transfer screens against a fake transport and fake timers, answering requests by
 * hand to control their order. The first test follows one form through a failed and a repeated
 * financing calculation and counts the password checks sent. The second feeds different account
 * details to the page for all accounts and looks for the text that results.
 */
import { CommonActions, createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { InPage } from '@/navigation/InPage';
import type { CapitalAccount, TradeAccountRecord } from '@/services/http/api/accounts';
import { clearStorage, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { CapitalTransferScreen } from '.';
import { SubAccountTransferScreen } from './SubAccountTransferScreen';

const Stack = createNativeStackNavigator();
const login = { token: 'token', refreshToken: 'refresh', expiredAt: 4e9 };
/**
 * Fixed leverage, together with the default SWAP business, makes the margin ticks appear.
 */
const accountDetail = {
  ...{ partyId: 'T', partyCode: 'A', partyName: 'trsA', accountCurrency: 'CNY', swapMarginCurrency: 'CNY' },
  swapMarginMode: 'FIXED_LEVERAGE',
};

it('asks for the trade password only after the financing for the last amount is calculated', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin(login);
  await startTradeLogin('A', login);
  const payer = { accountId: 'C', partyId: 'P', currency: 'CNY', balance: 5000 } as CapitalAccount;
  // Advancing by 0 still runs due timers and pending promises, which lets React render the
  // answers.
  const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  const sentTo = (end: string) => requests.filter(({ path }) => path.endsWith(end));
  // Waits 300 ms because the amount must settle for that long before it is sent to the server. The
  // last request is answered, since earlier ones belong to older amounts.
  const calculate = async (status: number, body: object) => {
    await pass(300);
    await act(async () => sentTo('/calc').at(-1)?.answer(status, body));
    await pass();
  };
  const type = (text: string) =>
    fireEvent(screen.getByTestId('trade.transfer.input.amount'), 'change', { nativeEvent: { text } });
  const press = async (text: string) => {
    fireEvent.press(screen.getByText(text));
    await pass();
  };
  const tick = () => screen.getByRole('checkbox', { name: '同步发起融资额度申请' });
  // Counts requests since the start of the test, so the expected numbers add up: 0, then 1, then
  // 2.
  const passwordChecks = () => sentTo('/payPasswordEmpty').length;
  const navigation = createNavigationContainerRef();
  // Changes the parameters of the mounted screen, so the typed amount and the ticks remain.
  const open = (moduleType: 'SWAP' | 'OPTION') =>
    act(() => navigation.dispatch(CommonActions.setParams({ moduleType })));
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Form" component={SubAccountTransferScreen} initialParams={{ accountDetail }} />
      </Stack.Navigator>
      <GlobalCustomAlert />
    </NavigationContainer>,
  );
  await pass();
  await act(async () => sentTo('/fund/list')[0]?.answer(200, [payer]));

  type('1000');
  await press('转入保证金');
  await press('同步发起融资额度申请');
  await calculate(200, { referenceFinancingAmount: 3000 });
  // The answer for 1000 is still held when 2000 is submitted. The submission must wait for the new
  // calculation; its failure clears the tick and no password check is sent.
  type('2000');
  await press('申请划转');
  await calculate(500, { message: '测算服务异常' });
  expect(screen.getByText(/融资额度测算失败/)).toBeTruthy();
  expect(tick()).not.toBeChecked();
  expect(passwordChecks()).toBe(0);

  await press('我知道了');
  // Ticking again asks for the same 2000 once more. The password check may follow only after the
  // answer with 6000.
  await press('同步发起融资额度申请');
  await press('申请划转');
  expect(passwordChecks()).toBe(0);
  await calculate(200, { referenceFinancingAmount: 6000 });
  expect(screen.getByText('申请调整融资额度：6,000.00 CNY')).toBeTruthy();
  expect(passwordChecks()).toBe(1);
  // Ends the second submission with a failure, so that the next press can start another.
  await act(async () => sentTo('/payPasswordEmpty').at(-1)?.answer(500, {}));

  open('OPTION'); // has no financing, whatever is ticked
  await press('申请划转');
  expect(passwordChecks()).toBe(2);
});

// The first detail enables no business, yet the currency row appears because it needs just an
// account. The last two say nothing about the account and count as failed loads, though their
// status is 200.
it.each([
  [{ summary: {} }, '到账账户'],
  [{ enableOption: true }, '到账账户'],
  [{ enableSwap: false, enableOption: false }, '该交易账户暂无可选账户类型'],
  [{ summary: null, enableSwap: null }, '加载失败，点击重试'],
  [{ message: '系统繁忙' }, '加载失败，点击重试'],
])('with the detail %j, the page for all accounts shows "%s"', async (detail, text) => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin(login);
  const account = { partyCode: 'A', partyName: 'trsA', label: '账户A', accountStatus: 'NORMAL' };
  useAccountStore.setState({ trsAccountList: [account as TradeAccountRecord] });
  const pass = () => act(() => jest.advanceTimersByTimeAsync(0));
  render(<CapitalTransferScreen />, { wrapper: InPage });
  await pass();
  fireEvent.press(screen.getByText('请选择'));
  await pass();
  fireEvent.press(screen.getByText('账户A'));
  await pass();
  await act(async () => requests.findLast(({ path }) => path.endsWith('/detail'))?.answer(200, detail));
  expect(screen.getByText(text)).toBeTruthy();
});

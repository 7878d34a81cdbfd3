import { CommonActions, createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import type { CapitalAccount } from '@/services/http/api/accounts';
import { clearStorage, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { SubAccountTransferScreen } from './SubAccountTransferScreen';

const Stack = createNativeStackNavigator();
const login = { token: 'token', refreshToken: 'refresh', expiredAt: 4e9 };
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
  const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  const sentTo = (end: string) => requests.filter(({ path }) => path.endsWith(end));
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
  const passwordChecks = () => sentTo('/payPasswordEmpty').length;
  const navigation = createNavigationContainerRef();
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
  type('2000');
  await press('申请划转');
  await calculate(500, { message: '测算服务异常' });
  expect(screen.getByText(/融资额度测算失败/)).toBeTruthy();
  expect(tick()).not.toBeChecked();
  expect(passwordChecks()).toBe(0);

  await press('我知道了');
  await press('同步发起融资额度申请');
  await press('申请划转');
  expect(passwordChecks()).toBe(0);
  await calculate(200, { referenceFinancingAmount: 6000 });
  expect(screen.getByText('申请调整融资额度：6,000.00 CNY')).toBeTruthy();
  expect(passwordChecks()).toBe(1);
  await act(async () => sentTo('/payPasswordEmpty').at(-1)?.answer(500, {}));

  open('OPTION'); // has no financing, whatever is ticked
  await press('申请划转');
  expect(passwordChecks()).toBe(2);
});

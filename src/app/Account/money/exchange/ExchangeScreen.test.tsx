/*
 * Drives the exchange screen from rendering to the request bodies, to pin down how long a repeated
 * press is refused. Jest's fake clock is moved by the test itself, which also answers the requests
 * by the end of their path. The steps build on each other and can't be reordered: a press without
 * a rate, one after the rate has changed, one that is sent and refused by the server, and finally
 * the retry.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import { clearStorage, loginFlags, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { ExchangeScreen } from './ExchangeScreen';

const Stack = createNativeStackNavigator();

it('a press that only a new rate has stopped can soon be repeated, any other not for 1.5 seconds', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  loginFlags.set('nowInLoginPage', false);
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  // Answers the newest request whose path ends like this. When there is none, nothing happens
  // here, and a later expectation has to notice it.
  const answer = async (end: string, status: number, body: unknown) => {
    await act(async () => requests.findLast(({ path }) => path.endsWith(end))?.answer(status, body));
    await act(settled);
  };
  const press = async (text: string) => {
    fireEvent.press(screen.getByText(text));
    await act(settled);
  };
  const sent = () =>
    requests.filter(({ path }) => path.endsWith('/internal-capital-transfer/add')).map(({ body }) => String(body));
  // The currency doubles as the account id, and both accounts share one party.
  const accounts = (['HKD', 'USD'] as const).map((currency) => ({ currency, accountId: currency, partyId: 'P' }));
  useAccountStore.setState({
    capitalAccountList: accounts.map((account) => ({ ...account, partyCode: 'C', accountName: '' })),
  });
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="ExchangeScreen" component={ExchangeScreen} />
      </Stack.Navigator>
      <GlobalCustomAlert />
    </NavigationContainer>,
  );
  await act(settled);
  await answer(
    '/fund/list',
    200,
    accounts.map((account) => ({ ...account, balance: 5000 })),
  );
  // 1000 is below the balance of 5000, so the button is not disabled.
  fireEvent(screen.getByTestId('capital.exchange.input.amount'), 'change', { nativeEvent: { text: '1000' } });

  await press('申请兑换');
  await answer('/system-config', 200, 0.1);
  expect(screen.getByText('最新信息已加载，请确认后重新提交')).toBeTruthy(); // there was no rate before
  await press('我知道了');
  await pass(500);
  await press('刷新');
  await answer('/system-config', 200, 0.2);
  await press('申请兑换');
  expect(screen.getByText('参考汇率已更新，请确认后重新提交')).toBeTruthy();
  await press('申请兑换');
  expect(useToastStore.getState().toast?.content).toBe('请勿频繁点击'); // the second of a double tap
  await press('我知道了');
  // The refused tap did not extend the wait, so 500 ms after the message about the rate a press
  // counts again.
  await pass(500);
  expect(sent()).toEqual([]);
  await press('申请兑换');
  expect(sent()).toEqual([expect.stringContaining('"fxRate":0.2')]);

  await answer('/internal-capital-transfer/add', 400, { message: '当前时段暂不支持兑换' });
  // The wait runs from the press, and the server's refusal doesn't shorten it: after 1400 ms a
  // press is still too soon, after 1400 + 100 = 1500 ms it is sent.
  await pass(1400);
  await press('申请兑换');
  expect([sent().length, useToastStore.getState().toast?.content]).toEqual([1, '请勿频繁点击']);
  await pass(100);
  await press('申请兑换');
  expect(sent()).toHaveLength(2);
});

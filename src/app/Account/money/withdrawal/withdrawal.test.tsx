import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { clearStorage, loginFlags, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { DrawAccountCapital } from '.';

const Stack = createNativeStackNavigator();

it('disables the submit button until the accounts and the maximum are loaded', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  loginFlags.set('nowInLoginPage', false);
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  const answer = async (end: string, status: number, body: unknown) => {
    await act(async () => requests.findLast(({ path }) => path.endsWith(end))?.answer(status, body));
    await act(settled);
  };
  const press = async (text: string) => {
    fireEvent.press(screen.getByText(text));
    await act(settled);
  };
  const submit = () => screen.getByTestId('capital.withdraw.button.submit');
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="DrawAccountCapital" component={DrawAccountCapital} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(settled);

  await answer('/fund/list', 500, {});
  await press('重新加载');
  await answer('/fund/list', 200, [{ accountId: 'H', partyId: 'P', partyCode: 'C', currency: 'HKD', balance: 500 }]);
  expect(screen.queryByText('重新加载')).toBeNull();

  fireEvent(screen.getByTestId('capital.withdraw.input.amount'), 'change', { nativeEvent: { text: '100' } });
  await answer('/max-drawable-balance', 200, { maxWithdrawEstimate: null, missingFxRate: true });
  expect(submit()).toBeDisabled();
  await press('刷新');
  await answer('/max-drawable-balance', 200, { maxWithdrawEstimate: '100.00', missingFxRate: false });
  expect(submit()).toBeEnabled();
});

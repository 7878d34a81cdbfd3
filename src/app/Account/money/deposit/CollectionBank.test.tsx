/*
 * Runs the receiving account page inside a real navigator, against a transport whose answers the
 * test gives by hand. It starts a capital session, renders the page for HKD, answers the request
 * for the accounts and then switches from the first account to the second.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { CollectionBank } from './CollectionBank';

const Stack = createNativeStackNavigator();

it('shows the first receiving account even without a number, but only one with a number can be used', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="CollectionBank" component={CollectionBank} initialParams={{ currency: 'HKD' }} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(settled);
  // The first account has no `beneficiaryAccount`, so it is preselected and shown while the button
  // stays disabled.
  const banks = [
    { beneficiaryBankShortName: '峤海银行', beneficiaryName: '券商甲' },
    { beneficiaryBankShortName: '启屿银行', beneficiaryName: '券商乙', beneficiaryAccount: '2620' },
  ];
  await act(async () => requests.find(({ path }) => path.endsWith('/bank-card/view/list'))?.answer(200, banks));
  await act(settled);
  // A function, because the button has to be looked up again after the choice changes.
  const button = () => screen.getByRole('button', { name: '我已转账，通知查看收款' });
  expect(screen.getByText('券商甲')).toBeTruthy();
  expect(button()).toBeDisabled();
  // The first press opens the picker through its current label, the second picks the other
  // account.
  fireEvent.press(screen.getByText('峤海银行'));
  fireEvent.press(screen.getByText('启屿银行'));
  expect(screen.getByText('券商乙')).toBeTruthy();
  expect(button()).toBeEnabled();
});

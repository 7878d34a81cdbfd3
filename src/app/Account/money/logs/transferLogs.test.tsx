/*
 * Opens three transfer logs in turn with the party id "7" from the route, while the rows and the
 * store carry the number 7. A strict comparison anywhere on the way would leave the list empty or
 * the title wrong, so the test looks for the party's own record and for the absence of another's.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render, screen } from '@testing-library/react-native';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { AllTransfersOutLog } from './AllTransfersOutLog';
import { ExchangeLog } from './ExchangeLog';
import { TransferOutLog } from './TransferOutLog';

const Stack = createNativeStackNavigator();

it.each([
  ['兑换记录', ExchangeLog],
  ['提取记录', TransferOutLog],
  ['划转记录', AllTransfersOutLog],
])('the page %s shows the records of its party, whose id may be a number there', async (_, Log) => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', expiredAt: 4e9 });
  // The empty label makes the title fall back to the name from the route.
  useAccountStore.setState({
    capitalAccountList: [{ partyId: 'P', partyCode: 'P' }] as never,
    trsAccountList: [{ partyId: 7, accountName: 'shared by several', label: '' }] as never,
  });
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Log" component={Log} initialParams={{ partyId: '7', partyName: 'trs7' }} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(settled);
  // The amount tells the rows apart on the screen: 1,234 belongs to party 7 and 5,678 to party 8.
  const row = (partyId: number, transferInAmount: number) => ({
    ...{ id: partyId, partyId, partyName2: 'P', transferInAmount, transferOutAmount: transferInAmount },
    ...{ transferType: 'PARTY_TRANSFER', approvalStatus: 'REVIEWED', transferInCapitalAccountCurrency: 'CNY' },
  });
  const page = [row(7, 1234), row(8, 5678)];
  // Other requests may have been sent as well, so the one for the records is picked by its path.
  await act(async () => requests.findLast(({ path }) => path.endsWith('transfer/list'))?.answer(200, { page }));
  await act(settled);
  // An exchange shows the amount twice, as sold and as bought, and `queryByText` would throw on
  // two matches. Hence `queryAllByText` for the row that should be there.
  expect([screen.queryAllByText(/1,234/).length > 0, screen.queryByText(/5,678/)]).toEqual([true, null]);
  if (Log === TransferOutLog) expect(screen.getByText('trs7')).toBeTruthy();
});

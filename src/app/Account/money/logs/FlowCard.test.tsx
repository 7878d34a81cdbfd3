import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render, screen } from '@testing-library/react-native';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { CapitalFlowLog } from './CapitalFlowLog';
import { TradeFlowLog } from './TradeFlowLog';

const Stack = createNativeStackNavigator();

it.each([
  ['capital accounts, after the name of the flow', CapitalFlowLog, '分红&XYZ', 'XYZ'],
  ['a trade account, whole', TradeFlowLog, 'AT&T', 'AT&T'],
])('shows the remarks of %s', async (_, Log, comment, remark) => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', expiredAt: 4e9 });
  useAccountStore.setState({ capitalAccountList: [{ partyId: 'P', partyCode: 'P' }] as never });
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Log" component={Log} initialParams={{ accountDetail: { partyId: 'T' } }} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(settled);
  await act(async () => requests.at(-1)?.answer(200, { page: [{ id: '1', comment }], totalCount: 1 }));
  await act(settled);
  expect(screen.getByText(remark)).toBeTruthy();
});

import { act, render } from '@testing-library/react-native';
import { clearStorage, setTrsTfaToken, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { BalanceEye } from './BalanceEye';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  useNavigation: () => ({ isFocused: () => true, addListener: () => () => {} }),
  useFocusEffect: (effect: () => void) => jest.requireActual('react').useEffect(effect, [effect]),
}));

it.each([
  ['hides the amounts if the trade password is no longer valid', 200, { existence: false }, [[false]]],
  ['keeps them visible if the check fails', 500, {}, []],
])('when the page becomes visible, %s', async (_, status, body, changes) => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  const login = { token: 'token', expiredAt: 4e9 };
  await startCapitalLogin(login);
  await startTradeLogin('A', login);
  await setTrsTfaToken('factor', 'A');
  requests.length = 0;
  const onChange = jest.fn();
  useAccountStore.setState({ tabIndex: 0 });
  render(<BalanceEye account={{ partyCode: 'A' }} isOpen onChange={onChange} />);
  await act(settled);
  expect(requests).toHaveLength(0); // the other page of the tab is shown

  act(() => void useAccountStore.setState({ tabIndex: 1 }));
  await act(settled);
  await act(async () => requests.at(-1)?.answer(status, body));
  expect(onChange.mock.calls).toEqual(changes);
});

/*
 * Checks when an open eye closes by itself: once its page is shown, and again when the app returns
 * from the background. Each test starts from openEye, which logs in, stores a second factor and
 * renders the eye while another page of the tab is selected. The test then shows the page and
 * answers the latest recorded request by hand, and the calls of onChange tell whether the amounts
 * were hidden.
 */
import { act, render } from '@testing-library/react-native';
import { fakeAppState } from '@/platform/fakeAppState';
import { clearStorage, setTrsTfaToken, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { BalanceEye } from './BalanceEye';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  useNavigation: () => ({ isFocused: () => true, addListener: () => () => {} }),
  // Stands in for the focus effect without a navigator: it runs on mount and again whenever the
  // callback changes, as if the screen always had focus.
  useFocusEffect: (effect: () => void) => jest.requireActual('react').useEffect(effect, [effect]),
}));

/** An open eye on the page of the account tab that is not shown. */
async function openEye() {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  const login = { token: 'token', expiredAt: 4e9 };
  await startCapitalLogin(login);
  await startTradeLogin('A', login);
  await setTrsTfaToken('factor', 'A');
  // Empties the recorded list in place, so that requests made by the logins don't count.
  requests.length = 0;
  const onChange = jest.fn();
  useAccountStore.setState({ tabIndex: 0 });
  render(<BalanceEye account={{ partyCode: 'A' }} isOpen onChange={onChange} />);
  await act(settled);
  return { requests, onChange };
}

const showPage = () => void useAccountStore.setState({ tabIndex: 1 });

// Only a definite "no" hides the amounts. A failed request tells nothing about the password, so
// the eye stays open.
it.each([
  ['hides the amounts if the trade password is no longer valid', 200, { existence: false }, [[false]]],
  ['keeps them visible if the check fails', 500, {}, []],
])('when the page becomes visible, %s', async (_, status, body, changes) => {
  const { requests, onChange } = await openEye();
  // While its page isn't shown, the eye asks nothing.
  expect(requests).toHaveLength(0);

  act(showPage);
  await act(settled);
  await act(async () => requests.at(-1)?.answer(status, body));
  expect(onChange.mock.calls).toEqual(changes);
});

it('hides the amounts when the app returns after the trade password has expired', async () => {
  const changeTo = fakeAppState();
  const { requests, onChange } = await openEye();
  act(showPage);
  await act(settled);
  await act(async () => requests.at(-1)?.answer(200, { existence: true }));
  expect(onChange).not.toHaveBeenCalled();

  for (const state of ['background', 'active'] as const) act(() => changeTo(state));
  await act(settled);
  await act(async () => requests.at(-1)?.answer(200, { existence: false }));
  expect(onChange.mock.calls).toEqual([[false]]);
});

/*
 * Mounts the hook for one part of the account store while the fake server stays silent, and looks
 * eight seconds later whether `outdated` has an entry. Each part runs twice, first without and
 * then with a stored record, and a warning is expected for the stored one.
 */
import { act, renderHook } from '@testing-library/react-native';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { outdated } from '@/stores/realtime/reloads';
import { useUpToDate } from './useUpToDate';

// The page is rendered without a navigator, so a focus effect runs here as a plain effect of the
// mounted component.
jest.mock('@react-navigation/native', () => {
  const { useEffect } = jest.requireActual('react');
  return { useFocusEffect: (effect: () => void) => useEffect(effect, [effect]) };
});

it.each([
  ['capitalStatus', { capitalAccountStatusInfo: { approvalStatus: 'CHECKING' } }],
  ['capitalAccounts', { capitalAccountList: [{}] }],
  ['tradeAccounts', { trsAccountList: [{}] }],
  ['accountDetail', { trsAccountDetail: { partyCode: 'A', partyName: 'A' } }],
] as const)('tells that the record of the last run may be old while the server is silent: %s', async (part, record) => {
  jest.useFakeTimers();
  await clearStorage();
  fakeTransport();
  await startCapitalLogin({ token: 'token', expiredAt: 4e9 });
  const isToldAfter = async (stored: object) => {
    useAccountStore.setState(stored);
    const page = renderHook(() => useUpToDate(part));
    await act(() => jest.advanceTimersByTimeAsync(8000));
    const isTold = outdated.getState().size > 0;
    page.unmount();
    return isTold;
  };
  // The run without a record has to come first: `setState` merges, so `{}` would not remove a
  // record stored before it.
  expect([await isToldAfter({}), await isToldAfter(record)]).toEqual([false, true]);
});

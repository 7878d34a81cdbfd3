/*
 * Checks when a guarded action may open its page: by the account's status, by its trade password,
 * and by what the customer does while the password check is running. A small page exposes the
 * hook's run function and renders the alerts. Each test selects an account, presses, and answers
 * the requests by hand through a fake transport. The result is read from a mock that stands for
 * opening the page, from the toast store and from the screen.
 */
import { act, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import { clearStorage, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { type SelectedTradeAccount, useAccountStore } from '@/stores/account';
import { type ActionGuard, useGuardedAction } from './useGuardedAction';

/**
 * A single object for all renders, so that a test can reach the listener which the hook has
 * registered.
 */
const mockNavigation = {
  isFocused: () => true,
  blur: () => {},
  // Keeps the latest listener in the place of blur. Calling mockNavigation.blur() then acts as if
  // the customer had gone to another screen.
  addListener(_: 'blur', listener: () => void) {
    this.blur = listener;
    return () => {};
  },
  setOptions: () => {},
};
jest.mock('@react-navigation/native', () => ({ useNavigation: () => mockNavigation }));

/**
 * A guard with withoutPassword makes the hook ask the server about the password; one without it is
 * decided by the status alone.
 */
const PASSWORD = { withoutPassword: '暂无交易密码', inSettlement: '发起新申请' };
const login = { token: 'token', refreshToken: 'refresh', expiredAt: 4e9 };
let requests: SentRequest[];
const open = jest.fn();
/**
 * Lets pending promises and timers that are due run, without moving the clock.
 */
const settle = () => act(() => jest.advanceTimersByTimeAsync(0));

let action: ReturnType<typeof useGuardedAction>;
function Page() {
  action = useGuardedAction();
  return <GlobalCustomAlert />;
}
async function press(account: SelectedTradeAccount, guard: ActionGuard) {
  // Not awaited, because the run may wait for an answer that the test gives later.
  act(() => void action.run(account, guard, open));
  await settle();
}
/**
 * Answers the latest request. Where another one may follow, the test has to keep the earlier one
 * itself.
 */
const answer = (status: number, body: unknown) => act(async () => requests.at(-1)?.answer(status, body));
const select = (account: SelectedTradeAccount) => act(() => useAccountStore.getState().selectTradeAccount(account));

beforeEach(async () => {
  jest.useFakeTimers();
  open.mockClear();
  useToastStore.setState({ toast: null });
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin(login);
  await startTradeLogin('A', login);
  // Drops requests sent by the logins, so the counts below start at zero. The array is emptied in
  // place, since the transport goes on adding to this same one.
  requests.length = 0;
  render(<Page />);
});

// Columns: the case, the status, changes to the guard, and the expected refusal, where undefined
// means that the page opens. An unknown status is refused with the text for a settlement unless
// the guard allows it.
it.each<[string, string | undefined, Partial<ActionGuard>, string | undefined]>([
  ['in use', 'NORMAL', {}, undefined],
  ['in use, in lower and upper case', 'Normal', {}, undefined],
  ['in settlement', 'SETTLING', {}, '结算状态的账户不支持发起新申请'],
  ['settled', 'SETTLED', {}, '已结算的账户不支持发起新申请'],
  ['of unknown status', undefined, {}, '结算状态的账户不支持发起新申请'],
  ['of unknown status, for an action that allows it', undefined, { allowsUnknownStatus: true }, undefined],
])('checks an account %s', async (_, accountStatus, guard, refusal) => {
  const account = { partyCode: 'A', accountStatus } as SelectedTradeAccount;
  select(account);
  // No withoutPassword here, so the page opens without any request being answered.
  await press(account, { inSettlement: '发起新申请', ...guard });
  expect(open).toHaveBeenCalledTimes(refusal ? 0 : 1);
  if (refusal) expect(screen.getByText(refusal)).toBeTruthy();
});

// Four presses send three requests: the first fails, the second finds no password, and the third
// finds one. The fourth uses that result, so the page has opened twice in the end.
it('repeats a failed check for a trade password, and skips it once there is a password', async () => {
  const account = { partyCode: 'A', accountStatus: 'NORMAL' } as const;
  select(account);
  await press(account, PASSWORD);
  await answer(500, {});
  expect(useToastStore.getState().toast?.content).toBe('交易密码状态获取失败，请稍后重试');
  // Neither the failure nor the missing password is remembered, so each of the next two presses
  // asks again; the customer may have set a password meanwhile.
  await press(account, PASSWORD);
  await answer(200, { payPasswordEmpty: true });
  expect(useToastStore.getState().toast?.content).toBe('暂无交易密码');
  await press(account, PASSWORD);
  await answer(200, { payPasswordEmpty: false });
  // No answer follows: a request sent here would stay open, and both counts in the next line would
  // be wrong.
  await press(account, PASSWORD);
  expect([open.mock.calls.length, requests.length]).toEqual([2, 3]);
});

// Columns: the case, how often the page opens, and what happens between the second press and the
// answer.
it.each([
  ['the page when the customer stays', 1, () => {}],
  [
    'nothing when another account is selected',
    0,
    () => useAccountStore.getState().selectTradeAccount({ partyCode: 'B' }),
  ],
  [
    'nothing when the other business is selected',
    0,
    () => useAccountStore.getState().accountStoreUpdateState('shownBusiness', 'OPTION'),
  ],
  [
    'nothing when the settlement has begun',
    0,
    () =>
      useAccountStore.getState().applyFundEvent({
        topic: 'ACCOUNT_STATUS_UPDATE',
        data: [{ partyCode: 'A', accountStatus: 'SETTLING' }],
      }),
  ],
  ['nothing when the customer has been on another screen', 0, () => mockNavigation.blur()],
  [
    'nothing when the customer has been to the other page of the tab',
    0,
    () => {
      // Ends on the page where it began. Comparing the page before and after the check would miss
      // this, so the hook has to notice the change itself.
      useAccountStore.getState().setTabIndex(1);
      useAccountStore.getState().setTabIndex(0);
    },
  ],
])('says that the check is running at a second press, and opens %s', async (_, times, leave) => {
  const account = { partyCode: 'A', accountStatus: 'NORMAL' } as const;
  select(account);
  await press(account, PASSWORD);
  // The second press finds the check running: it gets a toast and sends nothing, so the count
  // stays at 1.
  await press(account, PASSWORD);
  expect([useToastStore.getState().toast?.content, requests.length]).toEqual(['正在校验交易密码，请稍后重试', 1]);
  // Taken before the customer leaves, as leaving could send requests that would then be the
  // latest.
  const check = requests.at(-1);
  act(() => void leave());
  // The answer itself would allow the page, so a count of 0 can come only from what happened in
  // between.
  await act(async () => check?.answer(200, { payPasswordEmpty: false }));
  expect(open).toHaveBeenCalledTimes(times);
});

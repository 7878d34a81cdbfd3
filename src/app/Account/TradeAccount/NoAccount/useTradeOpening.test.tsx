/*
 * Runs the hook against a fake transport and checks, for each way an opening can end, what the
 * customer is told, how many requests went out and whether a screen was opened. Each case lists
 * its answers in the order in which the hook sends its requests. The test lets one request go out,
 * answers it, and repeats until the list is used up. An empty message stands for success: the form
 * is in the account store and one navigation has been dispatched.
 */
import { act, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useTradeOpening } from './useTradeOpening';

/**
 * The hook's navigation ends in this dispatch, so counting its calls tells whether a screen was
 * opened. The page counts as focused throughout.
 */
const mockNavigation = { isFocused: () => true, addListener: () => () => {}, dispatch: jest.fn() };
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  useNavigation: () => mockNavigation,
}));

let requests: SentRequest[];
let apply: () => Promise<void>;
/**
 * Hands the hook's function to the test, and renders the host of the alerts so that a dialog's
 * text can be found on the screen.
 */
function Page() {
  apply = useTradeOpening();
  return <GlobalCustomAlert />;
}

beforeEach(async () => {
  jest.useFakeTimers();
  mockNavigation.dispatch.mockClear();
  // The toast store outlives a test, so a message left by the previous case could pass for this
  // one's.
  useToastStore.setState({ toast: null });
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  render(<Page />);
});

const open = { approvalStatus: 'PASSED' };

it.each<[string, [status: number, body: unknown][], string]>([
  ['there is no capital account', [[200, { approvalStatus: 'PENDING' }]], '请先完成资金账户开户'],
  ['the status of the capital account fails to load', [[404, {}]], '资金账户状态获取失败，请稍后重试'],
  [
    'the risk assessment says that there is no capital account',
    [
      [200, open],
      [200, { capitalAccountStatus: 'NOT_OPENED' }],
    ],
    '请先完成资金账户开户',
  ],
  [
    'the risk assessment fails to load',
    [
      [200, open],
      [404, {}],
    ],
    '风险测评状态获取失败，请稍后重试',
  ],
  [
    'the risk assessment does not allow it',
    [
      [200, open],
      [200, { allow: false, message: '请重新测评' }],
    ],
    '请重新测评',
  ],
  [
    'the form fails to load',
    [
      [200, open],
      [200, { allow: true }],
      [404, {}],
    ],
    '获取开户配置失败，请稍后重试',
  ],
  [
    'the customer may apply',
    [
      [200, open],
      [200, { allow: true }],
      [200, { currentPageName: 'start' }],
    ],
    '',
  ],
])('shows the right message, or the form, when %s', async (_, answers, told) => {
  act(() => void apply());
  for (const [status, body] of answers) {
    // Lets the pending promises run, so that the next request has been sent. Without it, at(-1)
    // would still be the request answered before.
    await act(() => jest.advanceTimersByTimeAsync(0));
    await act(async () => requests.at(-1)?.answer(status, body));
  }
  await act(() => jest.advanceTimersByTimeAsync(0));
  // Some refusals come as a toast, others in a dialog. The toast is looked at first, and the
  // dialog's text counts when there is none.
  const inDialog = screen.queryByText(told) ? told : '';
  expect(useToastStore.getState().toast?.content ?? inDialog).toBe(told);
  // Shows that the hook stopped at the refusing step: one request when the capital account fails,
  // three when the form is reached.
  expect(requests).toHaveLength(answers.length);
  expect(mockNavigation.dispatch).toHaveBeenCalledTimes(told ? 0 : 1);
  if (!told) expect(useAccountStore.getState().accountData).toEqual({ currentPageName: 'start' });
});

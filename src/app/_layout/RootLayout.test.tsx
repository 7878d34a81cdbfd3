/*
 * Runs the whole app, from `startUp` to the rendered layout, against a fake transport, fake
 * sockets and fake timers. The tests follow the login through its life: forced logout, expiry,
 * background work per login, and a start without storage. `requests` collects what the app sends,
 * and a test answers an entry by hand to steer what happens next. Time moves on only through
 * `pass`, so each wait is a deliberate part of a test.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { customAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import { askTradePassword } from '@/features/tradePassword/askTradePassword';
import { goToSettingScreen } from '@/navigation/goTo';
import { fetchWrapper } from '@/services/http/fetchWrapper';
import { fakeSockets } from '@/services/realtime/fakeSockets';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import {
  clearStorage,
  hasCapitalLogin,
  loginFlags,
  setCurrentTradeAccount,
  startCapitalLogin,
  startTradeLogin,
} from '@/services/session';
import { raiseForcedLogout } from '@/services/session/loginFlags';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { useGlobalStore } from '@/stores/global';
import { goToLogin, navigationRef } from './navigationRef';
import { RootLayout } from './RootLayout';
import { startUp } from './startUp';

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
// Reports a missing connection and no later change, so the tests don't depend on the network of
// the machine.
jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: false }),
  addNetworkStateListener: () => ({ remove: () => {} }),
}));

/**
 * `expiredAt` is in seconds: 4e9 lies in the year 2096, so these tokens end only when a test
 * answers 401.
 */
const tokens = (name: string) => ({ token: name, refreshToken: `${name} refresh`, expiredAt: 4e9 });
const openPages = () => navigationRef.getRootState()?.routes.map(({ name }) => name);
/**
 * The async variant also lets promises settle between timers, so `pass(0)` is enough to finish
 * work that waits for no time.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
let requests: SentRequest[];
let endApp = () => {};
const sentTo = (path: string) => requests.filter((request) => request.path.endsWith(path));

// Stores, flags and storage outlive a test, so they are emptied here; the fakes come first, so
// that clearing already runs on them.
beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  fakeSockets();
  useToastStore.setState({ toast: null });
  loginFlags.reset();
  await clearStorage();
});
// The arrow function reads `endApp` after the test; passing `endApp` itself would register the
// empty function it starts with.
afterEach(() => endApp());

function openApp() {
  endApp = startUp();
  render(<RootLayout />);
}

/**
 * The login has to come before `openApp`, since the stack chooses its first page only once. The
 * second page lets a test see whether pages were closed.
 */
async function openAppLoggedIn() {
  await startCapitalLogin(tokens('user'));
  openApp();
  await pass(100);
  act(() => goToSettingScreen(navigationRef));
  await pass(0);
  expect(openPages()).toEqual(['Main', 'SettingScreen']);
}

it.each([
  ['multipleLogin', '您的账号已在其他设备登录', '登录已失效', '您的账号已在其他设备登录'],
  ['modifyAccount', '', '您的账号登录信息已被修改', /若非本人操作，请及时修改密码/],
] as const)('allows only the way to the login page after a forced logout (%s)', async (reason, sent, title, shown) => {
  // A dialog and a password question are open before the logout, to show that neither stays in the
  // way of its message.
  await openAppLoggedIn();
  act(() => void customAlert({ title: '撤单？', buttons: [{ text: '撤单' }] }));
  const onPassword = jest.fn();
  act(() => void askTradePassword({ account: 'capital' }).then(onPassword));
  act(() => raiseForcedLogout(reason, sent));
  expect(screen.queryByText('解锁交易')).toBeNull();
  expect(screen.getByText(title)).toBeTruthy();
  expect(screen.getByText(shown)).toBeTruthy();
  expect(useGlobalStore.getState().loginStatus).toBe(false);
  expect(await hasCapitalLogin()).toBe(false);
  expect(onPassword).toHaveBeenCalledWith(false);

  // The back key must not close the message: the button is still there to be pressed afterwards.
  fireEvent(screen.getByText(title), 'requestClose'); // the back key
  await pass(0);
  fireEvent.press(screen.getByText('确定'));
  await pass(0);
  expect(screen.queryByText(title)).toBeNull();
  expect(screen.queryByText('撤单？')).toBeNull();
  expect(openPages()).toEqual(['Login']);
});

it('shows both reasons one after the other when the server sends two', async () => {
  await openAppLoggedIn();
  act(() => raiseForcedLogout('multipleLogin', ''));
  act(() => raiseForcedLogout('modifyAccount', ''));
  // `getByText` throws on two matches, so finding one "确定" also shows that the second message
  // waits for the first to be confirmed.
  for (const title of ['登录已失效', '您的账号登录信息已被修改']) {
    await pass(100);
    expect(screen.getByText(title)).toBeTruthy();
    fireEvent.press(screen.getByText('确定'));
  }
  await pass(0);
  expect(openPages()).toEqual(['Login']);
});

it.each([
  ['app user', {}, ['Login'], '登录已过期，请重新登录'],
  [
    'selected trade account',
    { access: 'trade', account: 'A' } as const,
    ['Main'],
    '当前交易账户登录已过期，请重新登录',
  ],
])('closes all pages when the login of the %s has expired', async (_, options, pages, toast) => {
  jest.spyOn(console, 'warn').mockReturnValue();
  await openAppLoggedIn();
  await startTradeLogin('A', tokens('A'));
  await setCurrentTradeAccount({ partyCode: 'A' });
  act(() => void customAlert({ title: '撤单？' }));
  // Not awaited, since the request ends only through the answers below: the first 401 makes the
  // app refresh the token, and the 401 to that refresh ends the login.
  void fetchWrapper('/orders', options);
  await pass(0);
  await act(async () => sentTo('/orders')[0]?.answer(401));
  await act(async () => sentTo('/refreshToken')[0]?.answer(401));
  await pass(0);
  expect(useToastStore.getState().toast?.content).toBe(toast);
  // The toast is read beforehand; the pages get another 600 ms to close.
  await pass(600);
  expect(openPages()).toEqual(pages);
  expect(screen.queryByText('撤单？')).toBeNull(); // the dialog of a closed page
});

it('takes the question for the trade password away with the page that asked, and answers it with no', async () => {
  await openAppLoggedIn();
  const leaves = [
    () => navigationRef.goBack(),
    () => goToSettingScreen(navigationRef),
    goToLogin,
    () => screen.unmount(), // as after a crash
  ];
  // Each way of leaving starts where the previous one ended: back to the main page, to the
  // settings, to the login, and finally out of the app.
  for (const leave of leaves) {
    const onAnswer = jest.fn();
    act(() => void askTradePassword({ account: 'capital' }).then(onAnswer));
    // New parameters change the navigation state but not the key of the page, so the question has
    // to stay open.
    act(() => navigationRef.setParams({ page: 1 } as never));
    await pass(0);
    expect(screen.getByText('解锁交易')).toBeTruthy();
    expect(onAnswer).not.toHaveBeenCalled();
    act(leave);
    await pass(0);
    expect(onAnswer).toHaveBeenCalledWith(false);
  }
});

it('starts background work with each login, and stops it at the logout', async () => {
  const tasks = () => globalTaskScheduler.getAllTasks().map(({ id }) => id);
  await openAppLoggedIn();
  // Does by hand what `followAppState` does when the app is active.
  globalTaskScheduler.setAppState(true);
  expect([sentTo('/bankInfo/list').length, sentTo('/profile').length]).toEqual([1, 1]);
  // "log-upload" remains because it belongs to the app and not to a login.
  await act(() => clearStorage());
  expect(tasks()).toEqual(['log-upload']);

  await startCapitalLogin(tokens('next user'));
  // `followLogin` listens to this store value; the stored tokens alone start no work.
  act(() => useGlobalStore.getState().setLoginStatus(true));
  await pass(0);
  expect(tasks()).toEqual(['log-upload', 'app-heartbeat', 'hasLoginTradeAccountTask', 'user-profile']);
  expect([sentTo('/bankInfo/list').length, sentTo('/profile').length]).toEqual([2, 2]);
  // Index 1 is the request of the second login; index 0 belongs to the first user.
  await act(async () => sentTo('/bankInfo/list')[1]?.answer(500)); // the user hasn't asked for it: no toast
  await act(async () => sentTo('/profile')[1]?.answer(500));
  // 12 seconds cover one 10-second interval of "user-profile", so the failed load is repeated
  // once, as index 2. Its success removes the task, and the next 12 seconds add no fourth request.
  await pass(12_000);
  await act(async () => sentTo('/profile')[2]?.answer(200, { username: 'next' }));
  await pass(12_000);
  expect([tasks().includes('user-profile'), sentTo('/profile').length]).toEqual([false, 3]);
  expect(useToastStore.getState().toast).toBeNull();
});

it('opens a tab at once, since its code is loaded in advance', async () => {
  await openAppLoggedIn();
  act(() => navigationRef.goBack());
  // Gives `loadPagesInAdvance` its pause of 1000 ms. There is no wait between the press and the
  // check below, so a tab whose code still had to load would fail.
  await pass(1000);
  fireEvent.press(screen.getByLabelText('我的'));
  expect(screen.getByText('帮助中心')).toBeTruthy();
  await pass(0);
});

it("shows the first page even if the phone's storage doesn't respond", async () => {
  jest.spyOn(console, 'warn').mockReturnValue();
  // This promise never settles, so only a time limit can end the start: nothing is shown after 4
  // seconds, the login page after 6.
  const read = jest.spyOn(AsyncStorage, 'getItem').mockReturnValue(new Promise(() => {}));
  openApp();
  await pass(4000);
  expect(screen.toJSON()).toBeNull();
  await pass(2000);
  read.mockRestore();
  expect(screen.getByText('登录')).toBeTruthy();
});

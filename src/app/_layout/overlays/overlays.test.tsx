/*
 * Checks the dialogs and the banner that lie over the pages, and the error page that takes the
 * place of a crashed app. Time is faked throughout: `press` and `pass` move the clock inside
 * `act`, so that promises, timers and the drawing they cause are done before the next expectation.
 * Where a result ends up in a store, the test reads the store itself rather than the screen.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { setStringAsync } from 'expo-clipboard';
import * as SecureStore from 'expo-secure-store';
import { Linking, Text } from 'react-native';
import { useToastStore } from '@/components/Toast';
import { useGlobalStore } from '@/stores/global';
import { ErrorBoundary } from '../ErrorBoundary';
import { NetworkStatusBanner } from './NetworkStatusBanner';
import { NewVersionDialog } from './NewVersionDialog';
import { PasswordSaveAlert } from './PasswordSaveAlert';

jest.mock('expo-clipboard', () => ({ setStringAsync: jest.fn(async () => true) }));

/**
 * Even 0 ms is of use: the async variant lets pending promises go on, besides running the timers
 * that are due.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await pass();
};

beforeEach(() => jest.useFakeTimers());

// `times` serves twice, as the calls of `onClose` after the back key and as the number of close
// buttons. An EMERGENCY version offers neither way out, hence 0.
it.each([
  ['NORMAL', 1],
  ['EMERGENCY', 0],
] as const)('a new version (%s) can be closed: %d', (status, times) => {
  const onClose = jest.fn();
  render(<NewVersionDialog visible versionItem={{ appVersion: '2.0', status }} onClose={onClose} />);
  fireEvent(screen.getByText('检测到新版本 2.0'), 'requestClose'); // the back key
  expect(onClose).toHaveBeenCalledTimes(times);
  expect(screen.queryAllByLabelText('关闭')).toHaveLength(times);
});

it('copies the download link when no browser can be opened', async () => {
  jest.spyOn(console, 'warn').mockReturnValue();
  jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('no browser'));
  render(<NewVersionDialog visible versionItem={{ appVersion: '2.0', url: 'https://a/app' }} onClose={() => {}} />);
  await press('点击下载');
  expect(setStringAsync).toHaveBeenCalledWith('https://a/app');
  expect(screen.getByText('下载链接已复制，打开浏览器手动粘贴链接进行下载')).toBeTruthy();

  // The dialog stays mounted, so the hint from the first press must not keep this one from
  // showing.
  screen.rerender(<NewVersionDialog visible versionItem={{ appVersion: '2.0' }} onClose={() => {}} />);
  await press('点击下载');
  expect(screen.getByText('暂无下载链接，请稍后重试')).toBeTruthy();
});

it('shows trouble immediately, and hides the banner after a lasting recovery', async () => {
  const banner = (isOnline: boolean, isNetworkSlow: boolean, onRefresh = async () => {}, isPageOutdated = false) => (
    <NetworkStatusBanner
      heartbeatStatus={{ isOnline, isNetworkSlow, lastCheckTime: 0, consecutiveFailures: 0 }}
      {...{ onRefresh, isPageOutdated }}
    />
  );
  const offline = '服务连接异常，请稍后重试';
  render(banner(true, false));
  await pass(1000);
  expect(screen.toJSON()).toBeNull();
  screen.rerender(banner(true, true));
  expect(screen.getByText('当前网络较慢，请检查网络')).toBeTruthy();
  // Both flags report trouble here, and being offline outranks being slow.
  screen.rerender(banner(false, true));
  expect(screen.getByText(offline)).toBeTruthy();

  const check = jest.fn(async () => {});
  screen.rerender(banner(false, false, check));
  // `check` resolves at once, yet the button still reads 刷新中 when the next line looks for it. A
  // press during that time must not start a second check.
  await press('刷新');
  await press('刷新中');
  expect(check).toHaveBeenCalledTimes(1);

  // The connection drops again after 900 ms, which has to cancel the pending hiding. A timer left
  // over from this first recovery would end 100 ms into the next stretch and remove the banner
  // while offline.
  screen.rerender(banner(true, false));
  await pass(900);
  screen.rerender(banner(false, false));
  await pass(900);
  expect(screen.getByText(offline)).toBeTruthy();
  screen.rerender(banner(true, false));
  await pass(1000);
  expect(screen.toJSON()).toBeNull();

  const outdated = (isOnline: boolean) => banner(isOnline, false, undefined, true);
  screen.rerender(outdated(true));
  expect(screen.getByText('部分信息未能更新，请稍后重试')).toBeTruthy();
  screen.rerender(outdated(false));
  expect(screen.getByText(offline)).toBeTruthy();
  // After the recovery the banner keeps the text of the last trouble until it hides, so 900 ms
  // later it still speaks of outdated data.
  screen.rerender(outdated(true));
  screen.rerender(banner(true, false));
  await pass(900);
  expect(screen.getByText('部分信息未能更新，请稍后重试')).toBeTruthy();
});

it.each([
  [true, '密码已保存'],
  [false, '保存失败'],
])('reports whether the password was saved (secure store: %s)', async (isSecure, text) => {
  jest.spyOn(SecureStore, 'isAvailableAsync').mockResolvedValue(isSecure);
  render(<PasswordSaveAlert />);
  const saveData = { type: 'trs', trsData: 'T1', password: 'secret' } as const;
  act(() =>
    useGlobalStore
      .getState()
      .showPasswordSaveAlertDialog({ title: '是否保存密码？', message: '', primaryButtonText: '保存', saveData }),
  );
  await press('保存');
  expect(useToastStore.getState().toast?.content).toBe(text);
  // The dialog closes in both cases, and a failure is told by the toast alone.
  expect(useGlobalStore.getState().passwordSaveAlertConfig).toBeNull();
});

/**
 * `Page` reads this on each render, so a test decides what the next mounting does by setting it
 * before the press.
 */
let failure: Error | undefined;
function Page() {
  if (failure) throw failure;
  return <Text>行情</Text>;
}

it('mounts the app again after a crash, and reports it unless code failed to load', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
  const onCrash = jest.fn();
  const draw = () =>
    render(
      <ErrorBoundary onCrash={onCrash}>
        <Page />
      </ErrorBoundary>,
    );
  // The error's name marks code that failed to load, which shows the error page without a call of
  // `onCrash`.
  failure = Object.assign(new Error('Loading module a failed'), { name: 'AsyncRequireError' });
  draw();
  expect(screen.getByText('应用出现错误')).toBeTruthy();
  expect(onCrash).not.toHaveBeenCalled();
  failure = new Error('price is undefined');
  await press('返回');
  expect(screen.getByText('应用出现错误')).toBeTruthy();
  // Only the second crash counts: the first was a loading failure.
  expect(onCrash).toHaveBeenCalledTimes(1);
  failure = undefined;
  await press('返回');
  expect(screen.getByText('行情')).toBeTruthy();
});

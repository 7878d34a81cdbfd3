/*
 * Tests the login page inside a real navigation stack, with a fake transport that records requests
 * and leaves them open until a test answers them. A typical test opens the page, types and
 * presses, lets fake time pass, answers a request and then checks the toast, the open pages, the
 * requests or the stored token. The order counts: a request can be answered only after pass has
 * let the page send it. Stores, storage and the list of requests are shared, so beforeEach resets
 * them.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Toast, useToastStore } from '@/components/Toast';
import { INIT_SYSTEM_CONFIG } from '@/config/systemConfig';
import type { RegisterParams } from '@/navigation/routes';
import { biometrics } from '@/platform/biometrics';
import { fakeAppState } from '@/platform/fakeAppState';
import { storage } from '@/platform/storage';
import { getPhoneLoginHistory, savePhoneLoginHistory } from '@/services/credentials/savedLogins';
import { setFailureNotifier } from '@/services/http/failures';
import { globalTaskScheduler } from '@/services/realtime/taskScheduler';
import { clearStorage, getCapitalToken } from '@/services/session';
import { BUILD_SERVER, replaceServer } from '@/services/transport/chosenServer';
import { fakeTransport, type SentRequest } from '@/services/transport/fakeTransport';
import { useAppStore } from '@/stores/app';
import { LoginScreen } from '.';

// Jest moves these mocks above the imports, so the modules under test already see them while
// loading.
jest.mock('expo-constants', () => ({
  expoConfig: { extra: { API_BASE_URL: 'https://broker.test', ANDROID_CODE: '7' } },
}));
// The device counts as connected throughout, and the listener never reports a change.
jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: true }),
  addNetworkStateListener: () => ({ remove: () => {} }),
}));

const PHONE = { countryCode: '+86', phoneNumber: '13800138000' };
const Stack = createNativeStackNavigator();
/**
 * Lets tests navigate and read the routes from outside the rendered components.
 */
const navigation = createNavigationContainerRef();
/**
 * The names run from the bottom of the stack to the top, so the last one is the visible page.
 */
const openPages = () => navigation.getRootState()?.routes.map(({ name }) => name);

let requests: SentRequest[];
/**
 * The async variant also runs promise callbacks, so pass() with 0 ms is enough to let the page go
 * on after a press.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
/**
 * Compares the end of the path, so '/app_login' doesn't match '/app_login_email'.
 */
const sentTo = (path: string) => requests.filter((request) => request.path.endsWith(path));
/**
 * Answers the latest request to the path. If there is none, nothing happens and a later
 * expectation has to notice; older requests are answered by their index in sentTo.
 */
const answer = (path: string, status: number, body: unknown) =>
  act(async () => sentTo(path).at(-1)?.answer(status, body));
const toast = () => useToastStore.getState().toast?.content;

const type = (placeholder: string, text: string) =>
  fireEvent.changeText(screen.getByPlaceholderText(placeholder), text);

/**
 * Puts a configuration in the store as if it had just been fetched: the defaults, overridden by
 * what the test passes.
 */
function configure(systemVariable: Partial<typeof INIT_SYSTEM_CONFIG.systemVariable> = {}) {
  const fetched = { ...INIT_SYSTEM_CONFIG.systemVariable, ...systemVariable };
  useAppStore.setState({ systemConfig: { systemVariable: fetched, fetchTime: Date.now() } });
}

/**
 * The option is the HTTP status of the captcha's answer, so 503 opens a page without a picture.
 */
async function openLoginPage({ picture = 200 } = {}) {
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Login" component={LoginScreen} />
        {['RegisteredScreen', 'CommonPage', 'Main'].map((name) => (
          <Stack.Screen key={name} name={name}>
            {() => null}
          </Stack.Screen>
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await pass();
  // With 'none' the password is sent as typed, which lets tests compare it in the request's body.
  await answer('/getEncryptMethod', 200, 'none');
  // The uuid is what a login has to send back as imageCaptchaId.
  await answer('/getCapthcaImage', picture, { image: 'data:,', uuid: 'picture' });
}

/**
 * Fills the form only after the captcha has arrived, so the typed code belongs to the picture on
 * display.
 */
async function openFilledPage({ imageCaptcha = '1234' } = {}) {
  await openLoginPage();
  type('请输入手机号', PHONE.phoneNumber);
  type('请输入密码', 'Demo1234');
  type('请输入验证码', imageCaptcha);
}

/**
 * Stops at the point where the number is confirmed and the login itself is still unanswered, so
 * that each caller can choose the answer.
 */
async function sendLogin() {
  await openFilledPage();
  fireEvent.press(screen.getByText('登录'));
  await pass();
  await answer('/judgePhoneUsed', 200, true);
}

beforeEach(async () => {
  jest.useFakeTimers();
  for (const name of ['warn', 'error'] as const) jest.spyOn(console, name).mockImplementation();
  useToastStore.setState({ toast: null });
  // A new list for each test, so counts of requests start at zero.
  requests = fakeTransport();
  await clearStorage();
  configure();
});

it('logs in and updates the saved password', async () => {
  // The old password shows later whether the login replaces this entry or adds a second one.
  await savePhoneLoginHistory(PHONE, 'old');
  // Stands for a task of another part of the app, which must outlive the login page. Its long
  // interval keeps it from becoming due.
  globalTaskScheduler.addTask({ id: 'log-upload', checkInterval: 1e9, executor: () => {} });
  await openFilledPage({ imageCaptcha: ' 12 34' });
  fireEvent.press(screen.getByText('登录'));
  // The second press comes before anything was answered and must not start a second lookup.
  fireEvent.press(screen.getByText('登录'));
  await pass();
  expect(sentTo('/judgePhoneUsed')).toHaveLength(1);
  await answer('/judgePhoneUsed', 200, true);
  // The number is joined with its country code, '+86' also gives the region 'CN', and the typed '
  // 12 34' has lost its spaces.
  expect(JSON.parse(String(sentTo('/app_login')[0]?.body))).toMatchObject({
    phoneNumber: '+8613800138000',
    region: 'CN',
    password: 'Demo1234',
    imageCaptchaCode: '1234',
    imageCaptchaId: 'picture',
    loginMethod: 'PASSWORD',
  });

  await answer('/app_login', 200, {
    errorCode: 0,
    msg: 'success',
    token: 'new',
    refreshToken: 'refresh',
    expiredAt: 4e9,
  });
  await answer('/profile', 500, {}); // the login doesn't need the profile
  // Main is the only page left, so the customer can't go back to the login page.
  expect([openPages(), await getCapitalToken()]).toEqual([['Main'], 'new']);
  expect((await getPhoneLoginHistory()).map(({ password }) => password)).toEqual(['Demo1234']);
  // The page's own tasks are gone, while the foreign one is still there.
  expect(globalTaskScheduler.getAllTasks().map(({ id }) => id)).toEqual(['log-upload']);
});

it('logs in as the customer whose number stands in the form until the answer', async () => {
  await openFilledPage();
  fireEvent.press(screen.getByText('登录'));
  await pass();
  // Both the edit and the change of tab come while the lookup is pending and must have no effect.
  type('请输入手机号', '13900139000');
  fireEvent.press(screen.getByText('验证码登录'));
  await answer('/judgePhoneUsed', 200, true);
  expect(screen.getByPlaceholderText('请输入手机号')).toHaveProp('value', PHONE.phoneNumber);
  expect(JSON.parse(String(sentTo('/app_login')[0]?.body))).toMatchObject({ phoneNumber: '+8613800138000' });

  // An errorCode of 0 alone isn't a success: without a token the message is shown as a refusal.
  await answer('/app_login', 200, { errorCode: 0, msg: '密码错误' });
  expect(useToastStore.getState().toast?.content).toBe('密码错误');
  type('请输入手机号', '13900139000'); // although no new captcha has arrived
  expect(screen.getByPlaceholderText('请输入手机号')).toHaveProp('value', '13900139000');
});

// The first row returns without a registration, so the waiting login is completed. The second
// returns with another name, so the answer for the old name is dropped.
it.each([
  ['the same name', undefined, ['Main'], 'new'],
  ['a new name', { countryCode: '+86', phoneNumber: '13900139000' }, ['Login'], ''],
])(
  'a login that is answered while another page is open waits for the return with %s',
  async (_, registered, pages, token) => {
    await sendLogin();
    fireEvent.press(screen.getByText('立即注册'));
    const params = navigation.getCurrentRoute()?.params as RegisterParams | undefined;
    await answer('/app_login', 200, { token: 'new', refreshToken: 'refresh', expiredAt: 4e9 });
    // The answer has arrived, yet neither the token nor the page may change while the customer is
    // elsewhere.
    expect([openPages(), await getCapitalToken()]).toEqual([['Login', 'RegisteredScreen'], '']);

    act(() => {
      // The callback runs before going back, so the new name is known when the login page
      // continues.
      if (registered) params?.callback?.(registered);
      navigation.goBack();
    });
    await pass();
    expect([openPages(), await getCapitalToken()]).toEqual([pages, token]);
  },
);

it('asks for consent once the customer has read the documents', async () => {
  await openFilledPage();
  // The other tests log in without touching this box, so the press here withdraws the consent.
  fireEvent.press(screen.getByLabelText('阅读并同意服务协议和隐私政策'));
  fireEvent.press(screen.getByText('登录'));
  await pass();
  act(() => navigation.navigate('CommonPage' as never));
  await answer('/judgePhoneUsed', 200, true);
  // Hidden elements are included, because the login page now lies under another one and a plain
  // query would miss the dialog there.
  expect(screen.queryByText('同意', { includeHiddenElements: true })).toBeNull();
  act(() => navigation.goBack());
  await pass();
  fireEvent.press(screen.getByText('同意'));
  await pass();
  // Agreeing continues the same login; the button needs no second press.
  expect(sentTo('/app_login')).toHaveLength(1);
});

it('sends a code only with the address that it was sent to', async () => {
  configure({ ENABLE_PHONE_LOGIN: false, ENABLE_EMAIL_LOGIN: true });
  await openLoginPage();
  const logIn = async () => {
    fireEvent.press(screen.getByText('登录'));
    await pass();
    await answer('/judgeEmailUsed', 200, true);
  };
  fireEvent.press(screen.getByText('验证码登录'));
  // Leaves two requests for codes open, the first for a and the second for b.
  for (const address of ['a@example.com', 'b@example.com']) {
    type('请输入邮箱地址', address);
    fireEvent.press(screen.getByText('获取验证码'));
    await pass();
    await answer('/judgeEmailUsed', 200, true);
  }
  type('请输入验证码', '222222');
  await logIn();
  // The form shows b, whose code is still on its way, so the login has to wait.
  expect(toast()).toBe('验证码请求中...');
  // The answers arrive in reverse order, so the late one for a must not replace the code for b.
  for (const [place, name] of [[1, 'b'] as const, [0, 'a'] as const]) {
    const body = { errorCode: 0, emailCaptchaId: `code for ${name}` };
    await act(async () => sentTo('/sendVerificationCode/login')[place]?.answer(200, body));
  }
  expect(screen.getByText('60秒后可重发')).toBeTruthy();

  type('请输入邮箱地址', 'c@example.com');
  await logIn();
  // No code was ever sent to c, so the login stops before any request.
  expect([toast(), sentTo('/app_login_email')]).toEqual(['请先请求验证码', []]);
  // Going back to b finds its code again, without a new request.
  type('请输入邮箱地址', 'b@example.com');
  await logIn();
  expect(JSON.parse(String(sentTo('/app_login_email')[0]?.body))).toMatchObject({
    email: 'b@example.com',
    emailCaptchaCode: '222222',
    emailCaptchaId: 'code for b',
  });
});

describe('a code that is requested for a phone number', () => {
  // With both logins enabled the page opens on the email tab, hence the press on the phone tab.
  // The lookup of the number is left unanswered for the tests.
  beforeEach(async () => {
    configure({ ENABLE_EMAIL_LOGIN: true });
    await openLoginPage();
    fireEvent.press(screen.getByText('手机'));
    fireEvent.press(screen.getByText('验证码登录'));
    type('请输入手机号', PHONE.phoneNumber);
    fireEvent.press(screen.getByText('获取验证码'));
    await pass();
  });
  // Hidden elements are included, so that a slider on a tab in the background would be found too.
  const slider = () => screen.queryByText('安全验证', { includeHiddenElements: true });

  it('needs the slider', async () => {
    await answer('/judgePhoneUsed', 200, true);
    expect(slider()).toBeTruthy();
  });

  // A registered number would normally bring up the slider, an unregistered one a toast and then
  // the registration. The rows turn away before the answer and expect neither.
  it.each([
    ['types another number', true, () => type('请输入手机号', '13900139000')],
    ['opens the other tab', true, () => fireEvent.press(screen.getByText('邮箱'))],
    ['opens the other tab', false, () => fireEvent.press(screen.getByText('邮箱'))],
    ['chooses the login with a password', false, () => fireEvent.press(screen.getByText('密码登录'))],
  ])('asks and reports nothing more after the customer %s (registered: %s)', async (_, isRegistered, turnAway) => {
    turnAway();
    await answer('/judgePhoneUsed', 200, isRegistered);
    // Long enough for the delayed step to the registration, which would otherwise go unnoticed.
    await pass(1000);
    expect([slider(), toast(), openPages()]).toEqual([null, undefined, ['Login']]);
  });
});

// Answers without a usable message get the general text, a message from the server is shown as it
// is, and 503 has a text of its own.
it.each([
  [404, '', '登录失败，请稍后重试'],
  [200, '<html>', '登录失败，请稍后重试'],
  [409, { message: '账号已冻结' }, '账号已冻结'],
  [503, '', '服务维护中，请稍后再试'],
])('shows an error when the login is answered with %s %s', async (status, body, text) => {
  // Sends the failures reported by the HTTP layer to the toast, where the test can read them.
  setFailureNotifier(Toast.fail);
  await sendLogin();
  await answer('/app_login', status, body);
  expect([toast(), await getCapitalToken()]).toEqual([text, '']);
});

it('sends one login at a time, even from both tabs', async () => {
  await openLoginPage();
  type('请输入手机号', PHONE.phoneNumber);
  // Turns on the second tab after the first has been filled in, so both forms are complete at the
  // same time.
  act(() => configure({ ENABLE_EMAIL_LOGIN: true }));
  type('请输入邮箱地址', 'user@example.com');
  // The hidden tab stays mounted, so this presses the login button of both.
  for (const button of screen.getAllByText('登录', { includeHiddenElements: true })) fireEvent.press(button);
  await pass();
  // Either lookup may be the one that is sent, so the pattern accepts both paths.
  expect(requests.filter(({ path }) => /judge(Email|Phone)Used$/.test(path))).toHaveLength(1);
});

it('looks up only complete phone numbers, and shows an error when that fails', async () => {
  await openLoginPage();
  fireEvent.press(screen.getByText('登录'));
  await pass();
  // With an empty number the mistake is told at once, without a request.
  expect([toast(), sentTo('/judgePhoneUsed')]).toEqual(['请输入正确的手机号', []]);
  type('请输入手机号', PHONE.phoneNumber);
  // An empty body with status 200 is neither true nor false, so it has to count as a failure just
  // like the 404.
  for (const status of [404, 200]) {
    // Cleared in each round, so the second can't pass with the toast of the first.
    useToastStore.setState({ toast: null });
    fireEvent.press(screen.getByText('登录'));
    await pass();
    await answer('/judgePhoneUsed', status, '');
    expect(toast()).toBe('网络错误，请稍后重试~');
  }
});

it('reloads a missing captcha once the server answers, but checks for a new version only once', async () => {
  // Starts with the built-in configuration, as before the server has answered for the first time.
  useAppStore.setState({ systemConfig: INIT_SYSTEM_CONFIG });
  await openLoginPage({ picture: 503 });
  expect([sentTo('/getCapthcaImage').length, sentTo('/getLatestVersion').length]).toEqual([1, 1]);
  // A fetched configuration shows that the server answers, which makes the page ask for the
  // missing picture again.
  act(() => configure());
  await pass();
  expect([sentTo('/getCapthcaImage').length, sentTo('/getLatestVersion').length]).toEqual([2, 1]);
});

it('a tap replaces the captcha, and also a request without a response', async () => {
  await openLoginPage();
  // Collects the picture URIs from the rendered tree; null means that no picture is shown.
  const pictures = () => JSON.stringify(screen.toJSON()).match(/data:,\w*/g);
  expect(pictures()).toEqual(['data:,']);
  const tap = () => fireEvent.press(screen.getAllByLabelText('换一张验证码')[0] as never);
  tap();
  tap();
  await pass();
  // One request from opening the page and one from each tap. The old picture disappears at once,
  // since its code is no longer wanted.
  expect([sentTo('/getCapthcaImage').length, pictures()]).toEqual([3, null]);
  type('请输入验证码', '1234');
  // Index 1 is the first tap's request, which the second tap has replaced, so its answer must be
  // ignored.
  await act(async () => sentTo('/getCapthcaImage')[1]?.answer(200, { image: 'data:,old', uuid: 'old' }));
  await answer('/getCapthcaImage', 200, { image: 'data:,new', uuid: 'new' });
  expect(pictures()).toEqual(['data:,new']);
  // The code was typed before this picture arrived and can't belong to it.
  expect(screen.getByPlaceholderText('请输入验证码')).toHaveProp('value', '');
});

it('replaces a captcha that may have expired on return to the app, unless its code has been typed', async () => {
  setFailureNotifier(Toast.fail);
  const changeAppState = fakeAppState();
  useAppStore.setState({ systemConfig: INIT_SYSTEM_CONFIG });
  await openLoginPage();
  // A return is a change to the background and back to active, followed by time for the page to
  // react.
  const comeBack = async () => {
    act(() => ['background' as const, 'active' as const].forEach(changeAppState));
    await pass();
  };
  const picture = () => JSON.stringify(screen.toJSON()).match(/data:,\w*/)?.[0];
  await comeBack();
  await answer('/getCapthcaImage', 503, '');
  // The customer didn't ask for this reload, so its failure shows no toast and keeps the old
  // picture.
  expect([picture(), toast()]).toEqual(['data:,', undefined]);
  act(() => configure()); // the server answers again
  await pass();
  await answer('/getCapthcaImage', 200, { image: 'data:,new', uuid: 'new' });
  expect(picture()).toBe('data:,new');

  await comeBack();
  type('请输入验证码', '1234');
  // The code was typed while this request was open, so the late picture must not replace the one
  // it belongs to.
  await answer('/getCapthcaImage', 200, { image: 'data:,late', uuid: 'late' });
  await comeBack();
  // Four requests: on opening, on the first return, after the configuration arrived, and on the
  // second return. The third return adds none, because a code has been typed.
  expect([picture(), sentTo('/getCapthcaImage').length]).toEqual(['data:,new', 4]);
  expect(screen.getByPlaceholderText('请输入验证码')).toHaveProp('value', '1234');
});

it('replaces a captcha before it expires in front of the customer, unless its code has been typed', async () => {
  // The renewal is a scheduled task, so this test needs the scheduler to run.
  globalTaskScheduler.start();
  await openLoginPage();
  await pass(5 * 60_000);
  await answer('/getCapthcaImage', 200, { image: 'data:,new', uuid: 'new' });
  type('请输入验证码', '1234');
  await pass(5 * 60_000);
  globalTaskScheduler.stop();
  // The first five minutes bring one renewal. The next five bring none, because of the typed code,
  // so with the first picture there are two requests.
  expect(sentTo('/getCapthcaImage')).toHaveLength(2);
});

it('fills in a saved password only for its phone number, and not when the user logs in with a code', async () => {
  // Picking a saved login asks for biometrics, which a test can't provide.
  jest.spyOn(biometrics, 'authenticate').mockResolvedValue({ success: true });
  await savePhoneLoginHistory(PHONE, 'Demo1234');
  await openLoginPage();
  const pickSaved = async () => {
    fireEvent.press(screen.getByLabelText('选择已保存的登录'));
    await pass();
    fireEvent.press(screen.getAllByText('登录')[0] as never); // the list's button is rendered before the page's own
    await pass();
  };
  const typed = (placeholder: string) => screen.getByPlaceholderText(placeholder).props.value;
  fireEvent.press(screen.getByText('验证码登录'));
  await pickSaved();
  fireEvent.press(screen.getByText('密码登录'));
  // Picked during the login with a code, the entry fills in the number but leaves the password
  // empty.
  expect([typed('请输入手机号'), typed('请输入密码')]).toEqual([PHONE.phoneNumber, '']);

  await pickSaved();
  expect(typed('请输入密码')).toBe('Demo1234');
  type('请输入手机号', '13900139000');
  // The filled-in password belonged to the saved number, so it goes when the number changes.
  expect(typed('请输入密码')).toBe('');
  type('请输入密码', 'Other1234');
  type('请输入手机号', PHONE.phoneNumber);
  // A password typed by hand isn't tied to a number and survives the change.
  expect(typed('请输入密码')).toBe('Other1234');
});

it('shows why a login was refused, and loads a new captcha', async () => {
  await sendLogin();
  const pictures = sentTo('/getCapthcaImage').length;
  // The answer contains a token, but the message marks it as a refusal, so the token must not be
  // stored.
  await answer('/app_login', 200, { msg: '账号已锁定', token: 'locked' });
  expect([toast(), sentTo('/getCapthcaImage').length, await getCapitalToken()]).toEqual([
    '账号已锁定',
    pictures + 1,
    '',
  ]);
  expect(screen.getByPlaceholderText('请输入验证码')).toHaveProp('value', ''); // it belonged to the old captcha
});

it('asks for the key for passwords again on return to the app and after a refusal', async () => {
  const changeAppState = fakeAppState();
  await sendLogin();
  const keys = () => sentTo('/getEncryptMethod').length;
  // Counted here because opening the page has already asked for the key; only the increase
  // matters.
  const before = keys();
  await answer('/app_login', 200, { msg: '账号或密码错误' });
  // The refusal alone triggers the new request, before the customer tries again.
  expect(keys()).toBe(before + 1);
  act(() => ['background' as const, 'active' as const].forEach(changeAppState));
  await pass();
  expect(keys()).toBe(before + 2);
});

it('fills in the login name after a registration, even on the other tab', async () => {
  configure({ ENABLE_EMAIL_LOGIN: true });
  await openLoginPage();
  fireEvent.press(screen.getByText('立即注册'));
  const params = navigation.getCurrentRoute()?.params as RegisterParams | undefined;
  // The registration takes its type from the open tab, which is email here, while the callback
  // below returns a phone number.
  expect(params?.registerType).toBe('email');
  act(() => {
    params?.callback?.(PHONE);
    navigation.goBack();
  });
  expect(screen.getByPlaceholderText('请输入手机号')).toHaveProp('value', PHONE.phoneNumber); // finds visible fields only
});

it('opens the registration for an unknown number once, and only if the customer goes on with it', async () => {
  configure({ ENABLE_EMAIL_LOGIN: true });
  await openLoginPage();
  fireEvent.press(screen.getByText('手机'));
  type('请输入手机号', PHONE.phoneNumber);
  fireEvent(screen.getByPlaceholderText('请输入手机号'), 'blur'); // as when they open the list of countries
  await pass();
  // Leaving the field isn't enough for a lookup; the customer must move on to the password.
  expect(sentTo('/judgePhoneUsed')).toEqual([]);

  // The function next runs between the lookup and its answer, the moment in which the customer can
  // still turn away.
  const goOn = async (next = () => {}) => {
    fireEvent(screen.getByPlaceholderText('请输入密码'), 'focus');
    await pass();
    act(next);
    await answer('/judgePhoneUsed', 200, false);
  };
  await goOn(() => navigation.navigate('CommonPage' as never));
  await pass(1000);
  expect(openPages()).toEqual(['Login', 'CommonPage']);
  act(() => navigation.goBack());

  await goOn(() => fireEvent.press(screen.getByText('邮箱')));
  await pass(1000);
  expect([toast(), openPages()]).toEqual([undefined, ['Login']]);
  fireEvent.press(screen.getByText('手机'));

  await goOn();
  // Repeats the step before the registration has opened, to show that only one page is pushed.
  await goOn();
  await pass(1000);
  expect(openPages()).toEqual(['Login', 'RegisteredScreen']);

  act(() => navigation.goBack());
  await goOn();
  await pass(1000);
  // The customer has come back from the registration, so the same number doesn't send them there
  // again.
  expect(openPages()).toEqual(['Login']);
});

it('opens the registration when a code is requested for an unknown address', async () => {
  configure({ ENABLE_PHONE_LOGIN: false, ENABLE_EMAIL_LOGIN: true });
  await openLoginPage();
  fireEvent.press(screen.getByText('验证码登录'));
  type('请输入邮箱地址', 'new@example.com');
  fireEvent.press(screen.getByText('获取验证码'));
  await pass();
  await answer('/judgeEmailUsed', 200, false);
  // The toast comes first and the registration follows after a pause, with the address already
  // filled in.
  expect(toast()).toBe('邮箱未注册');
  await pass(1000);
  expect(navigation.getCurrentRoute()?.params).toMatchObject({ registerType: 'email', email: 'new@example.com' });
});

it("doesn't open the registration over another page after a code was requested", async () => {
  await openLoginPage();
  fireEvent.press(screen.getByText('验证码登录'));
  type('请输入手机号', PHONE.phoneNumber);
  fireEvent.press(screen.getByText('获取验证码'));
  await pass();
  await answer('/judgePhoneUsed', 200, false);
  // Leaves during that pause, when the number is already known to be unregistered.
  act(() => navigation.navigate('CommonPage' as never));
  await pass(1000);
  expect(openPages()).toEqual(['Login', 'CommonPage']);
});

it('switches to the server of a phone number, with its encryption key and captcha', async () => {
  // A server lists the login names that belong to it, and typing one of them selects it.
  const own = { API_BASE_URL: 'https://own.test', API_DOC_URL: 'https://own.test', login_names: [PHONE.phoneNumber] };
  configure({ AVAILABLE_SERVERS: [own] });
  await openLoginPage();
  type('请输入手机号', PHONE.phoneNumber);
  await pass();
  const asked = (path: string) => sentTo(path).at(-1)?.url.startsWith('https://own.test');
  // The key and the captcha are asked for again, since those of the previous server don't fit the
  // new one.
  expect([asked('/getEncryptMethod'), asked('/getCapthcaImage')]).toEqual([true, true]);

  // One digit fewer no longer matches the list, so the stored choice of server has to go.
  type('请输入手机号', '1380013800');
  await pass();
  expect(await storage.getItem('customApiUrl')).toBeFalsy();
});

it("recovers when the app leaves a server that doesn't answer, even if a login is pending", async () => {
  setFailureNotifier(Toast.fail);
  // Renders the page directly, because openLoginPage would answer the first requests and this
  // server must stay silent.
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Login" component={LoginScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  type('请输入手机号', PHONE.phoneNumber);
  type('请输入验证码', '1234');
  fireEvent.press(screen.getByText('登录'));
  await pass(5000);
  // Changes the server while the login is still waiting for the old one.
  await act(() => replaceServer({ baseUrl: 'https://other.test', docUrl: '', source: 'speedTest' }));
  await pass();
  // One request for each host: the captcha is loaded anew after the change, without a tap.
  expect(sentTo('/getCapthcaImage').map(({ url }) => new URL(url).host)).toEqual(['broker.test', 'other.test']);

  await pass(5000);
  // Ten seconds after the press the pending login gives up with a message, which frees the button
  // for the next attempt.
  expect(toast()).toBe('当前网络异常，请检查网络连接');
  expect(screen.getByPlaceholderText('请输入验证码')).toHaveProp('value', '');
  fireEvent.press(screen.getByText('登录'));
  await pass();
  expect(sentTo('/judgePhoneUsed').at(-1)?.url).toContain('https://other.test');
  // The chosen server is shared by the whole module, so the built-in one is put back.
  await act(() => replaceServer(BUILD_SERVER));
});

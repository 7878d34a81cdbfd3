import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import type { RunningApp } from './app';
import { until } from './until';

export const CUSTOMER = { phone: '13800138000', password: 'Demo1234' };
/** Has no capital account yet. */
export const NEWCOMER = { phone: '13800138001', password: CUSTOMER.password };

interface SentCode {
  kind: string;
  id: string;
  code: string;
}

/** The newest code of a kind that the back end has given out. */
export async function codeOf(app: RunningApp, kind: 'sms' | 'email' | 'image' | 'slider'): Promise<string> {
  const code = (await app.control<SentCode[]>('GET', 'codes')).find((sent) => sent.kind === kind)?.code;
  assert.ok(code, `the back end has sent no code of the kind "${kind}"`);
  return String(code);
}

/** Locators for visible elements only: hidden tabs keep their fields in the DOM. */
export const visible = (page: Page) => ({
  field: (placeholder: string) => page.getByPlaceholder(placeholder).locator('visible=true'),
  button: (name: string | RegExp) => page.getByRole('button', { name, exact: true }).locator('visible=true'),
});

export const text = (page: Page, shown: string | RegExp) =>
  page.getByText(shown, { exact: true }).locator('visible=true');

export const openAccounts = (page: Page) => page.getByRole('tab', { name: '账号' }).click();

export async function openTradeAccounts(page: Page) {
  await openAccounts(page);
  await page.getByRole('tab', { name: '交易账户' }).click();
}

/** Presses outside the open dialog or sheet to close it. */
export const closeWindow = (page: Page) =>
  page
    .getByLabel('点击遮罩关闭弹窗')
    .locator('visible=true')
    .click({ position: { x: 10, y: 10 } });

/** Puts the app in the background for a moment; on return it sends a heartbeat at once. */
export async function leaveAndReturn(page: Page) {
  for (const state of ['hidden', 'visible']) {
    await page.evaluate((value) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  }
}

/** Reads what has just appeared: a press right after that doesn't confirm it. */
export const read = (page: Page) => page.waitForTimeout(600);

/** The trade password of all trade accounts that have one. */
export const enterTradePassword = (page: Page) => page.getByTestId('trade.password.input.hidden').fill('123456');

/** The bodies of the requests to paths with this end, oldest first. */
export async function sentTo<Body = Record<string, unknown>>(app: RunningApp, end: string): Promise<Body[]> {
  const requests = await app.control<{ path: string; body: Body }[]>('GET', 'requests');
  return requests.filter(({ path }) => path.endsWith(end)).map(({ body }) => body);
}

/** On the login page: types the code of the picture once that is shown, since its arrival clears the field. */
export async function typeImageCode(app: RunningApp, page: Page) {
  await text(page, '点击获取验证码').waitFor({ state: 'detached' });
  await visible(page)
    .field('请输入验证码')
    .fill(await codeOf(app, 'image'));
}

/** On the login page: fills in the phone tab and presses the button. */
export async function logIn(app: RunningApp, page: Page, { phone, password } = CUSTOMER) {
  const { field, button } = visible(page);
  await page.getByRole('tab', { name: '手机' }).click();
  await field('请输入手机号').fill(phone);
  await field('请输入密码').fill(password);
  await typeImageCode(app, page);
  await button('登录').click();
}

/** Solves the slider captcha, or misses the gap. */
export async function solveSlider(app: RunningApp, page: Page, { miss = false } = {}) {
  const frame = page.frameLocator('iframe[title="安全验证"]');
  const boxOf = async (selector: string) => {
    const box = await frame.locator(selector).boundingBox();
    assert.ok(box, `${selector} is not on screen`);
    return box;
  };
  for (const picture of ['#background', '#piece']) {
    await frame.locator(picture).evaluate((image) => (image as HTMLImageElement).decode());
  }
  const [background, piece, track, thumb] = await Promise.all(['#background', '#piece', '#track', '#thumb'].map(boxOf));
  assert.ok(background && piece && track && thumb);
  const gap = miss ? 0.05 : Number(await codeOf(app, 'slider'));
  const distance = ((gap * background.width) / (background.width - piece.width)) * (track.width - thumb.width);
  const [x, y] = [thumb.x + thumb.width / 2, thumb.y + thumb.height / 2];
  // A dialog ignores taps for a moment after it has opened.
  await page.waitForFunction(([left, top]) => document.elementFromPoint(left, top)?.tagName === 'IFRAME', [
    x,
    y,
  ] as const);
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + distance / 2, y + 2, { steps: 8 });
  await page.mouse.move(x + distance, y, { steps: 8 });
  await page.mouse.up();
}

/** Requests a verification code by SMS and types it in. Only some pages show the slider captcha first. */
export async function proveBySms(app: RunningApp, page: Page, { slider = true } = {}) {
  const { field, button } = visible(page);
  await button('获取手机验证码').click();
  if (slider) await solveSlider(app, page);
  await page.getByText(/\d+秒后可重发/).waitFor();
  await field('请输入验证码').fill(await codeOf(app, 'sms'));
}

interface Fiber {
  child?: Fiber;
  sibling?: Fiber;
  memoizedProps?: { navigation?: { navigate?: (route: string, params: object) => void } };
}

/** Opens a page directly, with the navigation handle from React's internals. */
export async function openRoute(page: Page, name: string, params: object = {}) {
  const isOpened = await page.evaluate(
    ([route, given]) => {
      const root = Object.entries(document.getElementById('root') ?? {});
      const fibers = root.filter(([key]) => key.startsWith('__reactContainer')).map(([, fiber]) => fiber as Fiber);
      for (let fiber = fibers.pop(); fiber; fiber = fibers.pop()) {
        const navigation = fiber.memoizedProps?.navigation;
        if (navigation?.navigate) {
          navigation.navigate(route, given);
          return true;
        }
        if (fiber.sibling) fibers.push(fiber.sibling);
        if (fiber.child) fibers.push(fiber.child);
      }
      return false;
    },
    [name, params] as const,
  );
  assert.ok(isOpened, 'the page has no navigation handle');
}

/** Presses the buttons of the dialogs that a press opens, and chooses a picture in the file dialog. */
export async function pickPicture(page: Page, press: () => Promise<void>, answers: string[]) {
  const buffer = await page.screenshot();
  await press();
  const dialog = page.waitForEvent('filechooser');
  for (const answer of answers) await visible(page).button(answer).click();
  await (await dialog).setFiles({ name: '凭证.png', mimeType: 'image/png', buffer });
}

/** From now on the page gets every file as "application/octet-stream", as from most stores of files. */
export const hideFileTypes = (page: Page) =>
  page.route(/\/attachment\/download/, async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, headers: { ...response.headers(), 'content-type': 'application/octet-stream' } });
  });

/** Draws a signature on the open pad. */
export async function sign(page: Page) {
  const done = visible(page).button('确定').last();
  await page.locator('iframe[title="签名板"]').hover(); // waits until the pad has stopped moving, and goes to its centre
  await page.waitForFunction((button) => button?.getAttribute('aria-disabled') !== 'true', await done.elementHandle());
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  // On a busy machine, the browser sends the first touches to the page around a new frame, and no line appears.
  const hint = page.frameLocator('iframe[title="签名板"]').getByText('请在此处签名');
  await until('line on the signature pad', async () => {
    await page.mouse.move(width / 2, height / 2);
    await page.mouse.down();
    await page.mouse.move(width / 2, height / 3, { steps: 8 });
    await page.mouse.up();
    return hint.isHidden();
  });
  await done.click();
}

import assert from 'node:assert/strict';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import { setTimeout as sleep } from 'node:timers/promises';
import vm from 'node:vm';
import { getConfig } from 'expo/config';
import { createServer, type Server } from '../../server/app';
import { sentCodes } from '../../server/codes';
import { CUSTOMER } from '../person';
import { until } from '../until';
import { type RunningApp, startApp, type View } from './nativeSide';

const SCRIPTS = 'dist/phone/_expo/static/js/android';
const SHARE = { name: '砚池文创', instrumentId: '609001.SH' };

let server: Server;
let app: RunningApp;
before(async () => {
  server = await createServer({ log: () => {}, settings: { alwaysOpen: true } });
});
after(async () => {
  app?.end();
  await server.close();
  assert.deepEqual([...(app?.faults ?? [])], []);
});

test('a customer logs in, buys a share, makes a deposit, and is still logged in after a restart', async () => {
  const phone = await installedApp();
  app = startApp(phone);
  await press('手机');
  await type('请输入手机号', CUSTOMER.phone);
  await type('请输入密码', CUSTOMER.password);
  const picture = await seen('picture with a code', () =>
    screenText().includes('点击获取验证码')
      ? undefined
      : sentCodes(server.context).find(({ kind }) => kind === 'image'),
  );
  await type('请输入验证码', String(picture.code));
  await press('登录');
  await press('取消'); // the password was not saved

  await server.app.inject({
    ...{ method: 'POST', url: '/__dev/price' },
    payload: { instrumentId: SHARE.instrumentId, price: 26 },
  });
  await seen('live price', () => /609001 2[56]\.\d\d /.test(screenText()));

  await press(SHARE.name);
  await press('买入');
  await press('没有适用的交易账户，点击创建或登录');
  await press('登录已有交易账号');
  await type('请输入交易账户密码', 'Trade1234');
  await press('登录');
  await press('取消');
  await press('自选');
  await press(SHARE.name);
  await press('买入');
  await type('数量', '2200');
  await press('下单');
  await press('确认');
  await type('trade.password.input.hidden', '123456');
  await arrived('/order/placeOrder', { instrumentId: SHARE.instrumentId, side: 'Buy', quantity: 2200 });
  await press('返回上一页');
  await press('返回上一页');

  await press('账号');
  await press('资金账户');
  await press('存入资金');
  await press('存入港币 (HKD)');
  await press('网银汇款');
  await press('我已转账，通知查看收款');
  await type('capital.deposit.input.amount', '8000.5');
  await press('capital.deposit.button.proof');
  await press('上传 PDF');
  await shown('已上传 PDF 文件');
  await sleep(500); // to read which card the app has chosen
  await press('capital.deposit.button.submit');
  await type('trade.password.input.hidden', '123456');
  await arrived('/deposit-record/add', { paymentAmount: '8000.5', capitalAccountId: 'CAP1-HKD' });

  app.end();
  app = startApp({ ...phone, storage: app.storage, secrets: app.secrets });
  await shown(SHARE.name);
});

/** The app's bundle and manifest, with the stand-in as its back end. */
async function installedApp() {
  const [script = ''] = readdirSync(SCRIPTS);
  const bundle = new vm.Script(readFileSync(join(SCRIPTS, script), 'utf8'), { filename: script });
  const url = await server.listen();
  const { exp } = getConfig('.', { isPublicConfig: true });
  return { bundle, manifest: { ...exp, extra: { ...exp.extra, API_BASE_URL: url, API_DOC_URL: url } } };
}

/** Polls until `look` finds something. Fails at once when the app has reported a fault. */
const seen = <Found>(what: string, look: () => Found | undefined): Promise<NonNullable<Found>> =>
  until(
    () => `${what}. The screen reads: ${screenText()}`,
    () => {
      assert.deepEqual([...app.faults], []);
      return look();
    },
  );

/** Waits for a request with these values. */
async function arrived(path: string, values: object) {
  const { body } = await seen(path, () =>
    server.context.traffic.requests.find((request) => request.path.endsWith(path)),
  );
  assert.deepEqual({ ...(body as object), ...values }, body);
}

// ---- What the customer sees and does ----

interface Shown {
  view: View;
  /** The ancestors of the view, outermost first. */
  around: View[];
}

/** The views that the customer can see: of a stack only the top page, and of an open window only its content. */
function inFront(): Shown[] {
  const within = (view: View, around: View[] = []): Shown[] => {
    if (view.props.display === 'none' || view.props.activityState === 0) return [];
    const children = view.name === 'RNSScreenStack' ? view.children.slice(-1) : view.children;
    return [{ view, around }, ...children.flatMap((child) => within(child, [...around, view]))];
  };
  const all = app.views().flatMap((root) => within(root));
  const window = all.findLast(({ view }) => view.name === 'RCTModalHostView');
  return window ? within(window.view) : all;
}

const textOf = ({ props, children }: View): string => `${props.text ?? ''}${children.map(textOf).join('')}`;
const isText = ({ name }: View) => name === 'RCTText';
const screenText = () =>
  inFront()
    .map(({ view }) => (isText(view) ? textOf(view) : ''))
    .filter(Boolean)
    .join(' ');

/** Finds a view by its text, placeholder, accessibility label or test id. */
const isCalled = (view: View, name: string) =>
  [view.props.accessibilityLabel, view.props.placeholder, view.props.testID].includes(name) ||
  (isText(view) && textOf(view) === name);

const shown = (name: string, isMeant: (one: Shown) => unknown = () => true) =>
  seen(`"${name}"`, () => inFront().findLast((one) => isCalled(one.view, name) && isMeant(one)));

/** The button that a press on this view reaches, unless it is disabled. */
function buttonAt({ view, around }: Shown) {
  const button = [...around, view].findLast(({ props }) => props.onClick);
  const state = button?.props.accessibilityState as { disabled?: boolean } | undefined;
  return state?.disabled ? undefined : button;
}

async function press(name: string) {
  const button = buttonAt(await shown(name, buttonAt));
  if (button) await fire(button, 'topClick');
}

async function type(name: string, text: string) {
  const { view } = await shown(name, ({ view }) => view.name === 'AndroidTextInput');
  await fire(view, 'topFocus');
  await fire(view, 'topChange', { text, eventCount: 1 });
  await fire(view, 'topEndEditing', { text });
  await fire(view, 'topBlur');
}

/** Waits after each event, so that the app renders before the next one. */
async function fire(view: View, event: string, values?: object) {
  app.fire(view, event, values);
  await sleep(50);
}

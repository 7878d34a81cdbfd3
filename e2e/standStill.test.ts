/*
 * Checks for a range of forms that their controls can't be changed while the request is under way.
 * A table says for each form how to open the app, fill the form in and send it, and which request
 * follows; the loop at the end turns each entry into a test. That test delays the request, sends
 * the form, waits until the request has left the page and then looks for controls that are still
 * open. The order matters: the delay comes after the filling and before the sending.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest } from './app';
import {
  CUSTOMER,
  codeOf,
  enterTradePassword,
  openAccounts,
  openRoute,
  openTradeAccounts,
  proveBySms,
  read,
  typeImageCode,
  visible,
} from './person';

const AUTH = '/api/qel-auth-service/qelauth/v1';
const MANAGER = '/api/qel-trs-manager';
const MANAGER_V1 = `${MANAGER}/qelTrsManager/v1`;
const USER = `${MANAGER}/mgr/user`;

const app = appUnderTest({ alwaysOpen: true });
beforeEach(() => app.reset());

interface Form {
  /**
   * Options for opening the app. Without them the loop uses the trade account trs800101. An empty
   * object is not the same as leaving this out: it replaces that default, so the login and
   * registration forms open the app with no options at all.
   */
  phone?: Parameters<typeof app.open>[0];
  /**
   * Leads from the opened app to a completed form but doesn't send it, since the delay is set only
   * after this has finished.
   */
  fill: (page: Page) => Promise<void>;
  /** Presses the button and answers what that asks. */
  send: (page: Page) => Promise<void>;
  /** The path of the request that is then under way. */
  request: string;
}

/**
 * The first field's placeholder differs between registering and resetting, while the field for
 * repeating the password has the same one in all these forms.
 */
async function enterPassword(page: Page, placeholder: string) {
  await visible(page).field(placeholder).fill('Harbour88');
  await visible(page).field('请再次输入登录密码').fill('Harbour88');
}

const confirm = (page: Page) => visible(page).button('确定').click();

/**
 * Each key begins the title of a test, as in "a login can't be edited while it is being sent", so
 * it has to read as the subject of that sentence.
 */
const forms: Record<string, Form> = {
  'a login': {
    phone: {},
    fill: async (page) => {
      await page.getByRole('tab', { name: '手机' }).click();
      await visible(page).field('请输入手机号').fill(CUSTOMER.phone);
      await visible(page).field('请输入密码').fill(CUSTOMER.password);
      await typeImageCode(app, page);
    },
    send: (page) => visible(page).button('登录').click(),
    request: `${AUTH}/sms/judgePhoneUsed`,
  },
  'a registration': {
    phone: {},
    fill: async (page) => {
      await page.getByRole('tab', { name: '手机' }).click();
      await visible(page).button('立即注册').click();
      await visible(page).field('请输入手机号').fill('13911112222');
      await proveBySms(app, page);
      await enterPassword(page, '请输入登录密码');
    },
    send: confirm,
    request: `${USER}/register`,
  },
  'a forgotten password': {
    phone: {},
    fill: async (page) => {
      await page.getByRole('tab', { name: '手机' }).click();
      await visible(page).field('请输入手机号').fill(CUSTOMER.phone);
      await visible(page).button('忘记密码').click();
      await proveBySms(app, page);
      await enterPassword(page, '请输入新的登录密码');
    },
    send: confirm,
    request: `${USER}/password/reset-by-sms`,
  },
  'the forgotten password of a trade account': {
    phone: { loggedIn: true },
    fill: async (page) => {
      await openAccounts(page);
      await openRoute(page, 'LoginTrsAccount');
      await visible(page).button('请选择交易账号').click();
      await page.getByRole('radio').first().click();
      await visible(page).button('点击修改').click();
      await proveBySms(app, page);
      await enterPassword(page, '请输入新的登录密码');
    },
    send: confirm,
    request: `${USER}/password/reset-by-sms`,
  },
  'a new password': {
    fill: async (page) => {
      await openAccounts(page);
      await openRoute(page, 'EditPasswordScreen', { isCapital: true });
      await proveBySms(app, page, { slider: false });
      await enterPassword(page, '请输入新的登录密码');
    },
    send: confirm,
    request: `${USER}/password/changeBySms`,
  },
  'a new contact': {
    fill: async (page) => {
      // Set before the page opens, so that the profile it loads has a user name and no contact
      // details. The step below needs an offer to bind one.
      await app.control('POST', 'rules', { path: `${USER}/profile`, body: { username: 'user600101' } });
      await openAccounts(page);
      await openRoute(page, 'AccountSafety');
      await page.getByText('去绑定').last().click();
      await visible(page).field('请输入邮箱地址').fill('new@example.com');
      await visible(page).button('获取邮箱验证码').click();
      // The countdown, for example "59秒后可重发", shows that the request for a code went through, so
      // codeOf is asked only after this.
      await page.getByText(/\d+秒后可重发/).waitFor();
      await visible(page)
        .field('请输入验证码')
        .fill(await codeOf(app, 'email'));
    },
    send: (page) => visible(page).button('确认').click(),
    request: `${MANAGER_V1}/accountAndSecurity/bindNoticeEmail`,
  },
  'a withdrawal': {
    fill: async (page) => {
      await openAccounts(page);
      await visible(page).button('提取资金').click();
      await page.getByTestId('capital.withdraw.input.amount').fill('100');
      await read(page);
    },
    // Submitting first asks for the trade password. The awaited request follows only once that is
    // entered, so both steps belong to the sending.
    send: async (page) => {
      await page.getByTestId('capital.withdraw.button.submit').click();
      await enterTradePassword(page);
    },
    request: `${MANAGER}/deposit-record/add`,
  },
  'the currencies of a bank card': {
    fill: async (page) => {
      await openAccounts(page);
      await visible(page).button('银行卡管理').click();
      // The currencies stay as they are; confirming the open choice is enough to send the request.
      await visible(page).button('币种').first().click();
    },
    send: (page) => visible(page).button('确定').click(),
    request: `${MANAGER}/reference-data/bank-account/update`,
  },
  'a change of the financing': {
    fill: async (page) => {
      await openTradeAccounts(page);
      await visible(page).button('更多功能').click();
      await page.getByTestId('account.more.button.credit.modify').click();
      await visible(page).field('请输入变动额度').fill('1000');
    },
    send: (page) => visible(page).button('提交申请').click(),
    request: `${MANAGER_V1}/operation/preCheck`,
  },
  'an option order': {
    fill: async (page) => {
      await openRoute(page, 'OptionEnquiryListScreen');
      await visible(page).button('下单').first().click();
      await page.getByTestId('option.open.field.notional').fill('60');
      await page.getByRole('radio', { name: '市价' }).click();
      await read(page);
    },
    send: async (page) => {
      await visible(page).button('下单').click();
      await enterTradePassword(page);
    },
    request: `${MANAGER}/option-order`,
  },
  'a swap order': {
    // Nothing is typed here: the order is sent with the values the page has when it opens for this
    // instrument.
    fill: (page) => openRoute(page, 'BuyOrSellScreen', { record: { instrumentId: '609001.SH' } }),
    // An order takes three steps: the order button, a confirmation and the trade password.
    send: async (page) => {
      await visible(page).button('下单').click();
      await visible(page).button('确认').click();
      await enterTradePassword(page);
    },
    request: `${MANAGER_V1}/omsgateway/order/placeOrder`,
  },
};

/** The number of controls for entries on the open page, and those that a customer with a keyboard can still change. */
const controls = (page: Page) =>
  page.evaluate(() => {
    // Runs inside the browser. The roles are listed next to the native elements because radios,
    // checkboxes and switches may be built from other elements.
    const all = [...document.querySelectorAll('input, textarea, [role=radio], [role=checkbox], [role=switch]')];
    // By default checkVisibility ignores opacity; with this option, controls in a fully
    // transparent part of the page count as hidden too.
    const shown = all.filter((control) => control.checkVisibility({ opacityProperty: true }));
    // closest() starts at the control itself and goes up through its ancestors, so a single inert
    // container closes everything inside it.
    const open = shown.filter((control) => !control.closest('[inert], [aria-disabled=true]'));
    // Elements can't be handed from the browser to the test, but their markup can, and a failed
    // assertion then prints which controls were open.
    return { shown: shown.length, open: open.map((control) => control.outerHTML) };
  });

for (const [name, { phone = { tradeAccount: 'trs800101' }, fill, send, request }] of Object.entries(forms)) {
  test(`${name} can't be edited while it is being sent`, async () => {
    const page = await app.open(phone);
    await fill(page);
    // Three seconds keep the request unanswered while the controls are inspected. Set any earlier,
    // the rule could also slow down requests made while filling in the form.
    await app.control('POST', 'rules', { path: request, delayMs: 3000 });
    // Listening starts before the sending, or a quick request would be missed. The whole path has
    // to match, so a request to a longer path below /option-order wouldn't be taken for the order
    // itself, while a query string makes no difference.
    const underWay = page.waitForRequest((sent) => new URL(sent.url()).pathname === request);
    await send(page);
    await underWay;
    const { shown, open } = await controls(page);
    // Without this, a page that shows no controls at all would pass, because its list of open ones
    // is empty too.
    assert.ok(shown > 0);
    assert.deepEqual(open, []);
  });
}

import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest } from './app';
import { CUSTOMER, codeOf, enterTradePassword, openAccounts, openRoute, openTradeAccounts, visible } from './person';

const AUTH = '/api/qel-auth-service/qelauth/v1';
const MANAGER = '/api/qel-trs-manager';
const MANAGER_V1 = `${MANAGER}/qelTrsManager/v1`;

const app = appUnderTest({ alwaysOpen: true });
beforeEach(() => app.reset());

interface Form {
  phone?: Parameters<typeof app.open>[0];
  fill: (page: Page) => Promise<void>;
  /** Presses the button and answers what that asks. */
  send: (page: Page) => Promise<void>;
  /** The path of the request that is then under way. */
  request: string;
}

const forms: Record<string, Form> = {
  'a login': {
    phone: {},
    fill: async (page) => {
      await page.getByRole('tab', { name: '手机' }).click();
      await visible(page).field('请输入手机号').fill(CUSTOMER.phone);
      await visible(page).field('请输入密码').fill(CUSTOMER.password);
      await visible(page)
        .field('请输入验证码')
        .fill(await codeOf(app, 'image'));
    },
    send: (page) => visible(page).button('登录').click(),
    request: `${AUTH}/sms/judgePhoneUsed`,
  },
  'a withdrawal': {
    fill: async (page) => {
      await openAccounts(page);
      await visible(page).button('提取资金').click();
      await page.getByTestId('capital.withdraw.input.amount').fill('100');
    },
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
    },
    send: async (page) => {
      await visible(page).button('下单').click();
      await enterTradePassword(page);
    },
    request: `${MANAGER}/option-order`,
  },
  'a swap order': {
    fill: (page) => openRoute(page, 'BuyOrSellScreen', { record: { instrumentId: '609001.SH' } }),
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
    const all = [...document.querySelectorAll('input, textarea, [role=radio], [role=checkbox], [role=switch]')];
    const shown = all.filter((control) => control.checkVisibility({ opacityProperty: true }));
    const open = shown.filter((control) => !control.closest('[inert], [aria-disabled=true]'));
    return { shown: shown.length, open: open.map((control) => control.outerHTML) };
  });

for (const [name, { phone = { tradeAccount: 'trs800101' }, fill, send, request }] of Object.entries(forms)) {
  test(`${name} can't be edited while it is being sent`, async () => {
    const page = await app.open(phone);
    await fill(page);
    await app.control('POST', 'rules', { path: request, delayMs: 3000 });
    const underWay = page.waitForRequest((sent) => sent.url().endsWith(request));
    await send(page);
    await underWay;
    const { shown, open } = await controls(page);
    assert.ok(shown > 0);
    assert.deepEqual(open, []);
  });
}

/*
 * Drives the app in a browser through adding, changing and disabling a bank card, and checks both
 * what the screen shows and what reached the server. The tests share one app, which is reset
 * before each of them. The form is filled in stages: the common fields first, then the holder's
 * name and the proof, so that a submission in between shows which message stops it. Requests to
 * the add endpoint are read back to prove that a stopped submission sent nothing and that a good
 * one carried the normalised values.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { closeWindow, hideFileTypes, openAccounts, openRoute, pickPicture, sentTo, visible } from './person';

const ADD = '/api/qel-trs-manager/reference-data/bank-account/add';
const HOLDER = '持有人名称(姓氏和名字之间需空格)';

const app = appUnderTest();
beforeEach(() => app.reset());

/** Fills in all but the holder's name and the proof. */
async function fillCard(page: Page) {
  const { field } = visible(page);
  // Typed with a space and a hyphen on purpose. The request must carry 001234567890: digits
  // without separators, and still with the leading zeros.
  await field('请输入银行账户').fill('0012 3456-7890');
  await page.getByRole('button', { name: '请选择银行' }).click();
  await page.getByText('启屿银行（香港）').locator('visible=true').last().click();
  await field('请输入SWIFT Code').fill('QIYUHKHH');
}

test('a bank card is added with its proof, then changed and disabled', async () => {
  const page = await app.open({ loggedIn: true });
  const { field, button } = visible(page);
  await openAccounts(page);
  await button('银行卡管理').click();
  await page.getByText('我的卡片').waitFor();
  await picture(page, 'bank-cards');

  await button('添加银行账户').click();
  await button('提交').click();
  // The unfilled button bears the same words, so the second match is the error message.
  await page.getByText('请选择银行').nth(1).waitFor();
  await fillCard(page);
  // A handler that neither answers nor aborts leaves the request pending, so the page sees no
  // failure either. The Chinese name can't be converted meanwhile.
  await page.route('**/*.js', () => {}); // the dictionary of Chinese names never comes
  await field(HOLDER).fill('吕 明远');
  await page.getByRole('checkbox', { name: '美元' }).click();
  await button('提交').click();
  await page.getByText('请上传银行账户凭证').waitFor();
  assert.deepEqual(await sentTo(app, '/bank-account/add'), []);
  await button('添加凭证').click();
  await hideFileTypes(page);
  // The wait starts before the click and is awaited after it; otherwise the event could fire
  // before anyone listens.
  const dialog = page.waitForEvent('filechooser');
  await button('上传 PDF').click();
  await (await dialog).setFiles({ name: '月结单.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await page.getByText('已上传 PDF 文件').waitFor();
  // The button has another name once a proof exists. The picture is chosen while the PDF is
  // already there.
  await pickPicture(page, () => button('添加凭证，已上传，点击更换').click(), ['上传图片', '从相册中选择']);
  await page.getByLabel('已上传的图片').waitFor();
  await picture(page, 'bank-card-add');
  await button('提交').click();
  await page.getByText('请用英文字母填写持有人名称').waitFor();
  await page.unroute('**/*.js');
  // Mixed case and a trailing space, which must arrive as LYU MINGYUAN.
  await field(HOLDER).fill('Lyu Mingyuan ');
  await button('提交').click();

  const card = page.locator('[data-testid^="bank.card."]', { hasText: '7890' });
  await card.getByText('启屿银行（香港）').waitFor();
  const [added] = await sentTo(app, '/bank-account/add');
  // The test ticked 美元 alone, so HKD in the list was selected beforehand.
  assert.deepEqual(
    [added?.bankAccount, added?.bankAccountName, added?.bankCode, added?.currencies],
    ['001234567890', 'LYU MINGYUAN', '904', ['HKD', 'USD']],
  );

  await card.getByRole('button', { name: '卡号' }).click();
  await page.getByLabel('输入交易密码', { exact: true }).fill('123456');
  await page.getByText('0012 3456 7890').waitFor();
  await picture(page, 'bank-card-number');
  await closeWindow(page);

  await card.getByRole('button', { name: '币种' }).click();
  await page.getByRole('checkbox', { name: '港币' }).locator('visible=true').click();
  await picture(page, 'bank-card-currencies');
  await button('确定').click();
  await page.getByText('修改成功').waitFor();
  await card.getByText('港币').waitFor({ state: 'detached' });

  await card.getByRole('button', { name: '状态' }).click();
  await page.getByLabel('启用银行卡').click();
  await page.getByRole('switch', { checked: false }).waitFor();
  await picture(page, 'bank-card-status');
  await closeWindow(page);
  await card.getByText('禁用').waitFor();
  // The disabled card must answer with a message instead of opening its currencies.
  await card.getByRole('button', { name: '币种' }).click();
  await page.getByText('请先启用银行卡').waitFor();
});

test('a card that is added during a deposit is confirmed with the name and the currency that it has', async () => {
  const page = await app.open({ loggedIn: true });
  const { field, button } = visible(page);
  await openAccounts(page);
  for (const step of ['存入资金', '存入美元 (USD)', '网银汇款', '我已转账，通知查看收款']) await button(step).click();
  await page.getByText('添加银行卡 ›').click();
  await fillCard(page);
  await pickPicture(page, () => button('添加凭证').click(), ['上传图片', '从相册中选择']);
  await page.getByLabel('已上传的图片').waitFor();
  await field(HOLDER).fill('林若彤');
  // The first submission turns 林若彤 into LINRUOTONG and sends nothing. A second press confirms the
  // spelling.
  await button('提交').click();
  await page.getByText('已转为英文字母，请核对后再次提交').waitFor();
  assert.equal(await field(HOLDER).inputValue(), 'LINRUOTONG');
  assert.deepEqual(await sentTo(app, '/bank-account/add'), []);
  await picture(page, 'bank-card-holder');
  await page.waitForTimeout(500); // a press before the customer can have read the new name doesn't count
  // The delay holds one add request for three seconds, long enough to leave the form and open it
  // again while the request is pending.
  await app.control('POST', 'rules', { path: ADD, times: 1, delayMs: 3000 });
  await button('提交').click();
  await page.goBack();
  await page.getByText('添加银行卡 ›').click();
  await button('上一笔提交中...').waitFor(); // no second one while the first is being sent
  // The deposit was begun in US dollars, and the card is confirmed with that currency.
  await page.getByText('银行卡已添加，币种：美元').waitFor();
  await page.goBack();
  await button(/\(7890\)$/).waitFor();
});

test('a card number on its own page is hidden again when the customer leaves', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await openAccounts(page);
  await button('银行卡管理').waitFor();
  const bankDetail = {
    bankAccountId: 'CARD1',
    bankAccount: '6222021234567890123',
    bankName: '启屿银行',
    enabled: true,
  };
  await openRoute(page, 'BankManagement', { partyId: 'CAP1', bankDetail });
  await button('查看').click();
  await page.getByLabel('输入交易密码', { exact: true }).fill('123456');
  await button('复制卡号').waitFor();
  await picture(page, 'bank-card-page');
  await openRoute(page, 'SettingScreen');
  await page.goBack();
  await button('查看').waitFor();
  // Four digits stay readable after three masked groups, so 6222021234567890123 may show just its
  // ending, 0123.
  await page.getByLabel(/^卡号 \*{4} \*{4} \*{4} \d{4}$/).waitFor();
});

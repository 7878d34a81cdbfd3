/*
 * Fills in the app's long forms as a customer would: the capital account application, its
 * correction after a refusal, the risk questionnaire and the trade account application. `form`
 * wraps a page in locators that see only what is visible, because earlier form pages stay open
 * underneath, and the other helpers cover stretches that several steps share. Within a test the
 * steps build on one another, so they can't be reordered freely. The results are checked on the
 * screen and in the requests that reached the back end, which is reset before each test.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Page } from 'playwright-core';
import { appUnderTest, picture } from './app';
import { codeOf, hideFileTypes, logIn, NEWCOMER, openAccounts, pickPicture, sentTo, sign, visible } from './person';
import { until } from './until';

const app = appUnderTest();
// Manual approval has to be set after the reset, which would clear it. It leaves the submitted
// application in `approvals`, where the first test picks it up and rejects it.
beforeEach(async () => {
  await app.reset();
  await app.control('POST', 'settings', { approval: 'manual' });
});

/** The form's page on top of the stack. The earlier ones stay open below it. */
function form(page: Page) {
  const { button, field } = visible(page);
  // Takes the last match because a text can be visible more than once. `exact` applies to strings
  // only; a regular expression decides for itself how much it matches.
  const shown = (text: string | RegExp) => page.getByText(text, { exact: true }).locator('visible=true').last();
  // The codes in the test ids are lower case: the field sent as `bankProofId` is found as
  // `bankproofid`.
  const item = (code: string) => page.getByTestId(`account.open.field.${code}`).locator('visible=true');
  const choose = async (placeholder: string, ...answers: string[]) => {
    await button(placeholder).click();
    for (const answer of answers) await page.getByRole('radio', { name: answer, exact: true }).click();
  };
  return {
    button,
    field,
    shown,
    item,
    choose,
    // Also serves as a barrier between pages: several of them have a "next" button, so pressing it
    // before the new heading is visible could hit the page that is being left.
    title: (name: string) => page.getByRole('heading', { name, exact: true }).locator('visible=true').waitFor(),
    next: () => button(/^下一步/).click(),
    photograph: (name: string) => pickPicture(page, () => button(name).click(), ['从相册中选择']),
  };
}

/** The documents that an overseas customer has uploaded. */
const REJECTED = {
  accountType: ['CASH ACCOUNT', 'MARGIN ACCOUNT'],
  idCardType: 'OVERSEAS USERS',
  passportId: 'passport',
  idCardNumber: 'E12345678',
  name: '周明轩',
  englishName: 'ZHOU MINGXUAN',
  gender: 'MALE',
  birthday: '1988-03-12',
  emailAddress: 'zhou@example.com',
  address: '香港中环',
  occupation: 'EMPLOYED',
  workingYears: '12',
  fundSources: ['SALARY'],
  isUsTaxResident: false,
  bankName: 'Qiaohai Bank',
  bankCode: '903',
  bankAccount: '6222020200112233',
  bankProofId: 'proof',
  faceVideoId: 'video',
};

/** Tomorrow, when appointments are available at any hour. */
const TOMORROW = new Date(Date.now() + (24 + 8) * 3600_000);

async function chooseTomorrow(page: Page) {
  const { button } = visible(page);
  await button('请选择日期').click();
  // `TOMORROW` is shifted by eight hours so that the UTC text shows the date in Shanghai. At 20:00
  // UTC on 31 March it is already 1 April there, and 32 hours later gives 2 April. `Number` drops
  // leading zeros, so "04" is looked up as "4月".
  const [year, month, day] = TOMORROW.toISOString().slice(0, 10).split('-').map(Number);
  for (const part of [`${year}年`, `${month}月`, `${day}日`]) {
    await page.getByRole('radio', { name: part, exact: true }).click();
  }
  // The date picker can lie over a dialog that has a confirm button of its own; the last one
  // belongs to the picker.
  await button('确定').last().click();
}

async function toAccounts(page: Page, customer = NEWCOMER) {
  await logIn(app, page, customer);
  await openAccounts(page);
}

/**
 * Expects the page for choosing the customer type and ends on the contact page.
 */
async function identify(page: Page) {
  const { shown, title, photograph, next, item } = form(page);
  await shown('中国内地居民').click();
  await title('身份认证');
  await photograph('拍摄正面');
  // The button changes its name once the picture is uploaded, which shows that the first upload is
  // finished before the second begins.
  await page.getByRole('button', { name: '拍摄正面，已上传，点击更换' }).waitFor();
  await photograph('拍摄反面');
  await page.getByRole('button', { name: '拍摄反面，已上传，点击更换' }).waitFor();
  // Nobody typed this name: it has to come from the server's reading of the identity card.
  assert.equal(await item('name').inputValue(), '林若彤');
  await page.getByRole('checkbox', { name: '本人确认以上身份信息真实、完整、有效' }).click();
  await picture(page, 'opening-identity');
  await next();
  await title('联系方式与银行账户');
}

test('a newcomer opens a capital account, and continues the form after a restart', async () => {
  const page = await app.open();
  const { button, shown, item, choose, title, next, photograph } = form(page);
  await toAccounts(page);
  await button('开始资金账户开户').click();
  await identify(page);

  // what the server recalculates, and what it objects to
  await choose('请选择职业', '自雇');
  await item('businessname').fill('彤彤贸易行');
  // Required answers are still missing, so the page must stay and name them.
  await next();
  await shown('请选择开户银行').waitFor();
  await picture(page, 'opening-mistakes');
  await item('workingyears').fill('06');
  // Starts listening before the form is closed, or the answer could be missed. It looks for "6"
  // although "06" was typed, so only a draft with the tidied number counts. A request without a
  // body doesn't match.
  const draft = page.waitForResponse(
    (response) => response.request().postData()?.includes('"workingYears":"6"') ?? false,
  );
  await button('关闭开户并返回账户列表').click();
  // A reload could cut off a draft that is still being sent, and the answers checked below would
  // be lost.
  await draft;
  await page.reload(); // the customer returns another day
  await openAccounts(page);
  await button('开始资金账户开户').click();
  await button('继续上次未完成的开户步骤').click();
  await title('联系方式与银行账户');
  assert.deepEqual(await Promise.all([item('businessname').inputValue(), item('workingyears').inputValue()]), [
    '彤彤贸易行',
    '6',
  ]);

  // going back replaces this page by the one before; another picture doesn't replace the address that was corrected here
  await item('address').fill('深圳市福田区 8 号');
  await button('返回上一页').click();
  await title('身份认证');
  const confirmation = page.getByRole('checkbox', { name: '本人确认以上身份信息真实、完整、有效' });
  // Answers the next reading of the front side once, with another name and another address, so
  // that the test can tell which of the two the form takes over.
  await app.control('POST', 'rules', {
    path: '/api/qel-trs-manager/open-account-request/mainLandIdcardOCR/front',
    times: 1,
    body: { info: { idCardFaceId: 'sharper', name: '林若桐', address: '上海市黄浦区中山东一路 18 号' } },
  });
  await photograph('拍摄正面，已上传，点击更换');
  // An input's value isn't part of its text, so `getByText` can't wait for it. This polls the
  // element itself until the name from the new picture has arrived.
  await page.waitForFunction(
    (name) => name instanceof HTMLInputElement && name.value === '林若桐',
    await item('name').elementHandle(),
  );
  // The customer confirmed the earlier details, so a new name has to withdraw the confirmation.
  assert.equal(await confirmation.isChecked(), false);
  await confirmation.click();
  // The first press only points out the item that was updated; the second one moves on.
  await next();
  await shown('此项已自动更新，请核对后再次点击下方按钮').waitFor();
  await next();
  await title('联系方式与银行账户');
  assert.equal(await item('address').inputValue(), '深圳市福田区 8 号');

  await page.getByRole('checkbox', { name: '工资收入' }).click();
  await button('请选择开户银行').click();
  await shown('峤海银行').click();
  await item('bankaccount').fill('6222020200112233');
  await pickPicture(page, () => item('bankproofid').click(), ['上传图片', '从相册中选择']);
  await button('查看已上传的文件').waitFor();
  await picture(page, 'opening-contact');
  await next();

  await title('视频验证');
  // The recording comes from Chromium's fake camera, which the browser is started with.
  await button('点击拍摄').click();
  await picture(page, 'opening-video');
  await button('上传').click();
  await title('预约见证'); // opens by itself after the video was accepted

  await button('请选择预约时间').click();
  await chooseTomorrow(page);
  await choose('开始时间', '10:15');
  await choose('结束时间', '11:00');
  await picture(page, 'opening-appointment');
  await button('确定').click();
  // The times were picked as 10:15 and 11:00 and are shown with seconds. The gap in the pattern
  // leaves room for whatever stands between them.
  await button(/10:15:00 ~ .* 11:00:00/).waitFor();
  await next();

  await title('签署文件');
  await page.getByRole('checkbox', { name: /本人已阅读并同意/ }).click({ position: { x: 9, y: 18 } }); // not on the link
  await page.getByRole('radio', { name: '本人是账户的最终受益人' }).click();
  // Everything but the signature is given at this point, so its absence alone must keep the button
  // disabled.
  assert.equal(await button('提交开户申请').isDisabled(), true);
  await button('点击签名').click();
  await sign(page);
  await button('已签名，点击重新签名').waitFor();
  await picture(page, 'opening-signed');
  await button('提交开户申请').click();
  await page.getByText('您的开户申请审核中，请耐心等候').waitFor();

  const [saved] = await sentTo(app, '/open-account-request/save');
  const { name, address, bankCode, businessName, isBeneficialOwner, caVerificationResultId } = saved ?? {};
  // Each value has another origin: the name comes from the second picture, the address was typed
  // and outlasted that picture, and the code belongs to the bank that was picked by name.
  assert.deepEqual([name, address, bankCode], ['林若桐', '深圳市福田区 8 号', '903']);
  assert.deepEqual([businessName, isBeneficialOwner], ['彤彤贸易行', true]);
  assert.ok(caVerificationResultId);
  // Such addresses mean something only on the device that made them, so uploads have to be sent as
  // ids of the server.
  assert.doesNotMatch(JSON.stringify(await sentTo(app, '')), /blob:|file:/);

  // after a refusal, what they gave still counts, and whoever changes nothing signs nothing again
  const [application] = await app.control<{ id: string }[]>('GET', 'approvals');
  await app.control('POST', 'approvals', { id: application?.id, action: 'reject', reason: '请核对证件号码' });
  await hideFileTypes(page);
  await page.reload();
  await openAccounts(page);
  await button('开户重新提交').click();
  await shown('中国内地居民').click();
  // Both pages are passed without touching a field, which works only if the earlier answers and
  // the confirmation were restored.
  for (const name of ['身份认证', '联系方式与银行账户']) {
    await title(name);
    await next();
  }
  await title('视频验证');
  const video = page.locator('video').locator('visible=true');
  // A `readyState` above 1 means that the browser has decoded a frame, so the earlier video really
  // loads. The mere presence of the element wouldn't show that.
  await until('earlier video', () => video.evaluate((shownVideo: HTMLVideoElement) => shownVideo.readyState > 1));
  await next();
  await title('预约见证');
  await next();
  await title('签署文件');
  await button('已签名，点击重新签名').waitFor();
  await button('提交开户申请').click();
  await page.getByText('您的开户申请审核中，请耐心等候').waitFor();
});

test('a rejected application shows what was refused, and keeps the rest while that is corrected', async () => {
  const page = await app.open();
  const { button, shown, item, title, next } = form(page);
  // The two refusals are addressed differently: one names a field by its code, the other has an
  // empty code and names only the page. Both have to appear on the contact page, next to the data
  // the customer sent before.
  await app.control('POST', 'applications', {
    username: 'user600102',
    capitalAccount: {
      approvalStatus: 'REJECTED',
      rejectedDetails: [
        { code: 'address', position: '居住地址', comment: '请填写到门牌号' },
        { code: '', position: '联系方式与银行账户', comment: '银行账单已超过三个月，请重新上传近三个月内的账单' },
      ],
      formData: REJECTED,
    },
  });
  await toAccounts(page);
  await button('开户重新提交').click();
  await title('选择类型');
  await shown('海外用户').click();
  await title('身份认证');
  await page.getByRole('checkbox', { name: '本人确认以上身份信息真实、完整、有效' }).click();
  await next();
  await shown('拒绝理由：请填写到门牌号').waitFor();
  await shown(/^拒绝理由：银行账单已超过三个月/).waitFor();
  await picture(page, 'opening-rejected');
  // The refused value stays in the field, so the customer can correct it instead of starting from
  // nothing.
  assert.equal(await item('address').inputValue(), REJECTED.address);
  await item('address').fill('香港中环德辅道中 1 号 20 楼');
  await next();

  // the video wasn't rejected and stays valid
  await title('视频验证');
  await shown('视频认证已成功').waitFor();
  // Going back and forward again must neither lose the new address nor ask for another video.
  await button('返回上一页').click();
  await title('联系方式与银行账户');
  await next();
  await title('视频验证');
  await next();
  await title('预约见证');
  // A draft may be saved several times on the way, so only the last one has to hold the corrected
  // address.
  const drafts = await sentTo(app, '/save-draft');
  assert.equal(drafts.at(-1)?.address, '香港中环德辅道中 1 号 20 楼');
});

test('the questionnaire asks about warnings, keeps answers on the way back, and starts empty the next time', async () => {
  const page = await app.open({ loggedIn: true });
  const { button, title, next, shown } = form(page);
  // Chains the clicks so that each one waits for the one before, beginning with a promise that is
  // already resolved. Starting them together could mix up their order.
  const answer = (...names: string[]) =>
    names.reduce(async (before, name) => {
      await before;
      await page.getByRole('radio', { name, exact: true }).locator('visible=true').click();
    }, Promise.resolve());
  await openAccounts(page);
  const start = async () => {
    await button('风险测评').click();
    await button(/重新测评|确定/).click();
    await title('财务状况');
  };
  await start();
  // Nothing is answered yet, so the form must stay and name the first open question.
  await next();
  await shown('请选择1、您的主要收入来源是？').waitFor();
  await answer('投资收益', '低于10%', '是');
  await next();
  // These answers raise a warning, which has to be accepted before the next page opens.
  await button('继续评测').click();
  await title('投资经验');
  await answer('几乎没有投资经验');
  await page.getByRole('checkbox', { name: '均未投资过' }).click();
  await button('返回上一页').click();
  await title('财务状况');
  // No answer is given again: the warning comes back and the form moves on, so the first page has
  // kept its answers.
  await next();
  await button('继续评测').click();
  await title('投资经验');
  assert.equal(await page.getByRole('checkbox', { name: '均未投资过' }).locator('visible=true').isChecked(), true);
  await page.getByRole('checkbox', { name: '本人确认以上经验属实' }).locator('visible=true').click();
  await next();
  await title('投资目标');
  await answer('1年以下', '不能承受亏损', '资产保值');
  const save = '/api/qel-trs-manager/risk-assessment/saveRiskAssessment';
  // Holds the answer back for three seconds, so that the form can be closed and opened again while
  // the questionnaire is still being saved.
  await app.control('POST', 'rules', { path: save, delayMs: 3000 });
  // Set up before the click, because the request could otherwise leave unnoticed. Awaiting it
  // makes sure that the form is closed after sending, not before.
  const sending = page.waitForRequest((request) => request.url().endsWith(save));
  await button('确定').click();
  await sending;
  await button('关闭评测并返回账户列表').click();

  // Fails only the first request of the new form. The reload button then shows up, and pressing it
  // succeeds because the rule is used up.
  await app.control('POST', 'rules', {
    path: '/api/qel-trs-manager/risk-assessment/calcForward',
    times: 1,
    status: 500,
  });
  await button('风险测评').click();
  await button(/重新测评|确定/).click();
  await button('重新加载').waitFor();
  const requests = await app.control<{ path: string; status: number | null }[]>('GET', 'requests');
  assert.equal(requests.find(({ path }) => path === save)?.status, 200); // the form has waited for the earlier one
  await button('重新加载').click();
  await title('财务状况');
  // If the earlier answers had come back, more than one option would be selected.
  assert.equal(await page.getByRole('radio', { checked: true }).locator('visible=true').count(), 1); // 否, the default
});

test('a customer applies for a trade account: one request, with a verification code', async () => {
  const page = await app.open({ loggedIn: true });
  const { button, title, next, item, shown, choose } = form(page);
  await openAccounts(page);
  await button('交易开户').click();
  await title('选择合约条款');
  await page.getByRole('radio', { name: '香港市场' }).click();
  await button('2倍').waitFor(); // calculated by the server
  await item('marginamount').fill('6000000');
  await next();

  await title('风险揭示与签署');
  await shown('姓名：陈思远').waitFor();
  await button('内部环境跳过').click();
  await page.getByRole('checkbox', { name: /本人已阅读并同意/ }).click({ position: { x: 9, y: 18 } });
  await button('点击签名').click();
  await sign(page);
  await button('已签名，点击重新签名').waitFor();
  await item('signatureid').locator('img').waitFor({ state: 'attached' }); // an empty picture doesn't load
  // The appointment is still missing, so this press must keep the page open and ask for it.
  await next();
  await shown('请选择预约回访时间').last().waitFor();
  await button('请选择预约回访时间').click();
  await chooseTomorrow(page);
  await choose('开始时间', '09:30');
  await choose('结束时间', '10:30');
  await button('确定').click();
  await picture(page, 'opening-trade-account');
  await next();

  await title('验证身份');
  await button('点击获取验证码').click();
  await page.getByText(/后重试/).waitFor();
  await page.getByTestId('auth.sms.verification.input.hidden').fill(await codeOf(app, 'sms'));
  // The button is found at once but stays disabled until the code counts. `aria-disabled` is
  // polled on the element itself.
  await page.waitForFunction(
    (submit) => submit?.getAttribute('aria-disabled') !== 'true',
    await button('提交开户申请').elementHandle(),
  );
  // Leaves the page and returns: the countdown must still be running, and the code must still be
  // there, since the form is submitted below without entering it again.
  await button('返回上一页').click();
  await title('风险揭示与签署');
  await next();
  await title('验证身份');
  await page.getByText(/后重试/).waitFor();
  await button('提交开户申请').click();
  const save = '/api/qel-trs-manager/trs-account-request/save';
  // The delay keeps the request open for a while, so a second one sent in the meantime would show
  // up in the count below.
  await app.control('POST', 'rules', { path: save, method: 'POST', times: 1, delayMs: 800 });
  await button('继续开户').click(); // the last check gives only a warning
  await shown('账户申请已提交').waitFor();
  const sent = await sentTo(app, save);
  // Exactly one request was sent, and it carries the ratio that the server had calculated and the
  // page showed as "2倍", as a string without the unit.
  assert.deepEqual([sent.length, sent[0]?.leverageRatio], [1, '2']);
  await button('完成并返回账户列表').click();
  await page.getByRole('tab', { name: '交易账户' }).waitFor();
});

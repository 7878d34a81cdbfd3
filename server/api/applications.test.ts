/** @jest-environment node */
import type { CalcForwardResult, CalcForwardStep, FormField } from '@/services/http/api/applications';
import { AUTH, MANAGER } from '../paths';
import { startTestServer, type TestServer } from '../testClient';

/**
 * Replaced before each test, so that accounts and applications made by one test don't reach the
 * next.
 */
let client: TestServer;
/**
 * Set by the login at the beginning of a test. The helper below reads it when it is called, so a
 * test has to log in before its first post.
 */
let token: string;
beforeEach(async () => {
  // With manual approval an application waits until decide is called, which lets a test look at
  // the states in between. The fixed codes let a test send 1234 without reading a text message.
  client = await startTestServer({ settings: { approval: 'manual', fixedCodes: true } });
});
afterEach(() => client.server.close());

/**
 * Resolves to the body alone, without the status code, so a refusal shows only in the data, such
 * as its message.
 */
const post = async (path: string, body: unknown = {}, tfaToken?: string) =>
  (await client.post(`${MANAGER}/${path}`, { token, tfaToken, body })).data;

/** A valid value for a field. */
function answerFor({ code, showType, allowableValueMap, defaultValue }: FormField): unknown {
  // The order matters: fields that need a certain format or amount are answered by code, before
  // the general rules by type.
  if (code === 'idCardNumber') return '310101199005180024';
  if (code === 'emailAddress') return 'u2@example.com';
  if (code === 'marginAmount') return '500000';
  if (code === 'bankAccount') return '6222021234567890';
  if (['singleCheckbox', 'agreeControl', 'nextRadio'].includes(showType)) return true;
  // A group of options expects a list, here with the first option only; a single box without
  // options is just ticked.
  if (showType === 'checkbox') return allowableValueMap ? Object.keys(allowableValueMap).slice(0, 1) : true;
  // A field with the options A and B and no default gets "A"; a free field without either gets
  // "1".
  return defaultValue ?? Object.keys(allowableValueMap ?? {})[0] ?? '1';
}

/** Fills in all pages of a form, like the app, and resolves to all values. */
async function fillIn(form: string) {
  const step = (sent: CalcForwardStep): Promise<CalcForwardResult> => post(`${form}/calcForward`, sent);
  // "start" is not a page to fill in; the reply to it describes the first one.
  let page = await step({ currentPageName: 'start' });
  for (;;) {
    const answers = Object.fromEntries((page.attributes ?? []).map((field) => [field.code, answerFor(field)]));
    // The answers come last, so they win over values that the server has sent back for the same
    // codes.
    const data = { ...page.data, ...answers };
    // The page that the last reply called next is the one being filled in now, hence the renaming.
    const { nextPageName: currentPageName, nextPageNum: currentPageNum } = page;
    const next = await step({ data, currentPageName, currentPageNum, requiredValid: 'FORMAL' });
    // Warnings fail here too, so the values from answerFor have to pass each page without any
    // message.
    expect(next.dynamicAttributes).toEqual([]);
    // Looks at the page just sent, not at the reply, so that the last page has been validated as
    // well before the loop ends.
    if (page.finalPage) return data;
    // Also keeps the loop finite: a form that stayed on a page would fail here instead of going
    // round for ever.
    expect(next.nextPageNum).toBe(page.nextPageNum + 1);
    page = next;
  }
}

/**
 * The id is built from the kind of application and the user's id, for example capitalAccount-U2.
 */
const decide = (id: string, action: 'approve' | 'reject') => client.post('/__dev/approvals', { body: { id, action } });
const capitalStatus = () => post('capital-account/status');

it('opens a capital account after a rejection', async () => {
  token = (await client.logIn('+8613800138001')).token;
  const data = await fillIn('open-account-request');
  const save = () => post('open-account-request/save', { ...data, username: 'user600102', commit: true });

  expect(await save()).toEqual({ dynamicAttributes: [] });
  // If this draft were stored, the status expected next would be STAGING instead of PENDING.
  await post('open-account-request/save-draft', { currentPageName: '选择类型', currentPageNum: 1 }); // too late
  expect(await capitalStatus()).toMatchObject({ approvalStatus: 'PENDING' });

  await decide('capitalAccount-U2', 'reject');
  expect(await capitalStatus()).toMatchObject({
    approvalStatus: 'REJECTED',
    rejectedDetails: [{ position: '身份认证' }],
    formData: { idCardNumber: '310101199005180024' },
  });

  // A rejected application may be submitted again. It gets the same id, as that depends on the
  // user only.
  await save();
  await decide('capitalAccount-U2', 'approve');
  expect(await capitalStatus()).toEqual({ approvalStatus: 'PASSED' });
  // The approval has emitted the event on which the purses are opened, so the list is filled
  // without a further request.
  expect(await post('qelTrsManager/v1/omsgateway/fund/list')).toHaveLength(3);
});

it('accepts the application that the third customer has left half-way', async () => {
  token = (await client.logIn('+8613800138002')).token;
  const { formData: draft } = await capitalStatus();
  // The draft is spread last, so the customer's stored answers replace the generated ones and are
  // what the check really sees.
  const data = { ...(await fillIn('open-account-request')), ...draft };
  expect(await post('open-account-request/save', data)).toEqual({ dynamicAttributes: [] });
  // Sent without a token, as this download route is public.
  expect((await client.get(`${MANAGER}/attachment/download?id=${draft.passportId}`)).status).toBe(200);
});

it('opens a trade account for a customer who proved a code', async () => {
  token = (await client.logIn()).token;
  const data = await fillIn('trs-account-request');
  const save = (tfaToken?: string) => post('trs-account-request/save', { ...data, commit: true }, tfaToken);
  // A token from another kind of second factor is turned down, since this route asks for one
  // earned by a code. Nothing is submitted.
  expect(await save(await client.earnSecondFactor(token))).toEqual({ message: '交易密码校验已失效，请重新验证' });

  const sms = `${AUTH}/sms`;
  const { data: sent } = await client.post(`${sms}/captcha/sms/TRS_CREATE_ACCOUNT`, {
    token,
    body: { phoneNumber: '+8613800138000', region: 'CN' },
  });
  const { data: factor } = await client.post(`${sms}/getTfaTokenBySms/TRS_CREATE_ACCOUNT`, {
    token,
    body: { smsCaptchaId: sent.smsCaptchaId, smsCaptchaCode: '1234' },
  });
  // The same data now pass, which shows that only the token made the difference.
  expect(await save(factor.token)).toEqual({ dynamicAttributes: [] });
  expect(await post('app/order-account/pending/list')).toMatchObject([
    { approvalStatus: 'PENDING', leverageRatio: '4' },
  ]);
});

it('responds with the applications that a test has set', async () => {
  token = (await client.logIn('+8613800138001')).token;
  const capitalAccount = { approvalStatus: 'PASSED' };
  const riskAssessment = { allow: false, operation: 'REJECT', message: '测评未通过' };
  const body = { username: 'user600102', capitalAccount, riskAssessment };
  // Setting PASSED also opens the purses, which the balance below needs.
  expect((await client.post('/__dev/applications', { body })).status).toBe(200);
  expect(await capitalStatus()).toEqual(capitalAccount);
  expect(await post('risk-assessment/riskAssessmentStatus')).toEqual(riskAssessment);
  // More than a billion with two decimals, to see that no digit is lost on the way.
  const balance = { partyCode: 'CAP2', currency: 'HKD', balance: 1234567890.12 };
  await client.post('/__dev/balances', { body: balance });
  expect(await post('qelTrsManager/v1/omsgateway/fund/list')).toContainEqual(expect.objectContaining(balance));
});

describe('the steps of a form', () => {
  const third = { currentPageName: '联系方式与银行账户', currentPageNum: 3 };
  // What a test sends is spread last and can override the page name or number.
  const step = (sent: object): Promise<CalcForwardResult> =>
    post('open-account-request/calcForward', { ...third, ...sent });
  beforeEach(async () => {
    token = (await client.logIn('+8613800138001')).token;
  });

  it('finds the page by its name when resuming and going back', async () => {
    // When only calculating, the reply names the page that was sent, not the one after it.
    expect(await step({ onlyCalc: true, requiredValid: 'FORMAL' })).toMatchObject({
      nextPageName: third.currentPageName,
    });
    expect(await step({ direction: 'PREVIOUS', requiredValid: 'NONE' })).toMatchObject({ nextPageName: '身份认证' });
  });

  it('stays on the page after an error, and continues after a warning', async () => {
    // Other required fields are missing too, so the expected message is looked for among several.
    const wrong = await step({ requiredValid: 'FORMAL', data: { bankAccount: '12' } });
    expect(wrong.nextPageName).toBe(third.currentPageName);
    expect(wrong.dynamicAttributes).toContainEqual({
      code: 'bankAccount',
      level: 'ERROR',
      message: '银行账号格式错误',
    });

    // The reply stayed on this page, so its attributes are the fields of the page that is sent
    // again.
    const answers = Object.fromEntries((wrong.attributes ?? []).map((field) => [field.code, answerFor(field)]));
    const warned = await step({ requiredValid: 'FORMAL', data: { ...answers, occupation: 'STUDENT' } });
    expect(warned).toMatchObject({ nextPageName: '视频验证', dynamicAttributes: [{ level: 'WARNING' }] });
  });

  it('shows a field that an answer calls for, also while another answer is wrong', async () => {
    const data = { occupation: 'SELF_EMPLOYED', bankAccount: '12' };
    const { attributes, dynamicAttributes } = await step({ onlyCalc: true, data });
    expect(attributes).toContainEqual(expect.objectContaining({ code: 'businessName' }));
    // The list must have exactly this one entry: without requiredValid, the fields still empty are
    // not reported.
    expect(dynamicAttributes).toMatchObject([{ code: 'bankAccount', level: 'ERROR' }]);
  });

  it('only warns in the final check of a large margin', async () => {
    // Sent without a page number, so the page has to be found by its name.
    const last = { currentPageName: '验证身份', requiredValid: 'FORMAL' };
    const data = { marginAmount: '6000000', smsVerification: 'token' };
    expect(await post('trs-account-request/calcForward', { ...last, data })).toMatchObject({
      finalPage: true,
      dynamicAttributes: [{ level: 'WARNING' }],
    });
  });
});

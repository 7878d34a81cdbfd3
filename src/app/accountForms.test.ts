import { useToastStore } from '@/components/Toast';
import { createForm } from '@/features/accountForm/form';
import type { FormFlow } from '@/features/accountForm/formFlow';
import { createFormPage } from '@/features/accountForm/formPage';
import { sessionNumber, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { capitalFlow, tradeAccountFlow } from './CreateAccount/flows';
import { riskFlow } from './RiskAssessment/riskFlow';

const logIn = (loginName: string) =>
  startCapitalLogin({ token: 'token', refreshToken: 'token', expiredAt: Date.now() / 1000 + 7200, loginName });

const record = {
  nextPageName: '签署',
  nextPageNum: 2,
  finalPage: true,
  attributes: [{ code: 'job', name: '', showType: 'select', doGenerate: true }],
};
let requests: SentRequest[];

function openLastPage(flow: FormFlow, data = {}) {
  const told = { tell: jest.fn(), tellFailure: jest.fn(), tellNotSent: jest.fn(), tellPictureLost: jest.fn() };
  const screen = { ...told, isInFront: () => true, confirm: jest.fn() };
  const page = createFormPage(createForm({ flow, page: { ...record, data } }), screen);
  page.open();
  return page;
}

beforeEach(async () => {
  jest.useFakeTimers();
  requests = fakeTransport();
  await logIn('first customer');
  useAccountStore.setState({ capitalAccountList: [{ partyCode: 'P1' }] as never });
});

it('says that a questionnaire was not sent when its login has ended', async () => {
  const session = sessionNumber();
  await logIn('first customer');
  expect(await riskFlow.save({}, record, { session })).toBe('refused');
  await settled();
  expect(useToastStore.getState().toast?.content).toBe('操作未提交：原登录已失效');
});

/** The page stays open in this test, so that only the change of the login can stop the form. */
it.each([
  ['an application, while a draft hangs', capitalFlow, 'save-draft'],
  ['a questionnaire, while it is being checked', riskFlow, 'calcForward'],
  ['a questionnaire, while the assessment is being opened', riskFlow, 'batch-approve-return-risk-assessment'],
])("saves nothing of one customer's form under the login of the next: %s", async (_, flow, lastPath) => {
  const page = openLastPage(flow);
  await jest.advanceTimersByTimeAsync(800);
  const accepted = page.submit();
  await settled();
  while (!requests.at(-1)?.path.endsWith(lastPath)) {
    await requests.at(-1)?.answer(200, {});
    await settled();
  }
  const sent = requests.length;
  await logIn('next customer');
  await requests.at(-1)?.answer(200, {});
  expect(requests).toHaveLength(sent);
  expect(await accepted).toBe(false);
});

it.each([
  ['a capital account', capitalFlow],
  ['a trade account', tradeAccountFlow],
  ['a questionnaire', riskFlow],
])('keeps the signature of a later page when an earlier one is recalculated: %s', async (_, flow) => {
  openLastPage(flow, { signatureId: 'new' }).change('job', 'OWNER');
  await jest.advanceTimersByTimeAsync(300);
  expect(JSON.parse(String(requests[0]?.body)).data).toEqual({ job: 'OWNER', signatureId: 'new' });
});

/*
 * Tests the forms for opening accounts and for risk assessment together, since they run on the
 * same form code. Most tests drive a form page without drawing it, and answer by hand the requests
 * that the fake transport collects, which lets them change the login or open another form while an
 * answer is outstanding. Two rules stand behind most cases: a form belongs to the login it was
 * started under, and a submission without an outcome holds back the next form.
 */
import { act, render, renderHook } from '@testing-library/react-native';
import { createElement } from 'react';
import { useToastStore } from '@/components/Toast';
import { settleEarlierForm } from '@/features/accountForm/drafts';
import { createForm } from '@/features/accountForm/form';
import type { FormFlow } from '@/features/accountForm/formFlow';
import { createFormPage } from '@/features/accountForm/formPage';
import { sessionNumber, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useCapitalOpening } from './Account/CapitalAccount/Opening/useCapitalOpening';
import { AccountOpeningScreen } from './CreateAccount';
import { capitalFlow, tradeAccountFlow } from './CreateAccount/flows';
import { RiskAssessmentScreen } from './RiskAssessment';
import { riskFlow } from './RiskAssessment/riskFlow';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  useNavigation: () => ({ isFocused: () => true, addListener: () => () => {} }),
  useIsFocused: () => true,
  useRoute: () => ({ params: { type: 'TrsAccount' } }),
}));

jest.mock('expo-audio', () => ({}));
jest.mock('expo-video', () => ({}));

/**
 * The login lasts two hours, in seconds. Logging in again starts another session, even under the
 * same name.
 */
const logIn = (loginName: string) =>
  startCapitalLogin({ token: 'token', refreshToken: 'token', expiredAt: Date.now() / 1000 + 7200, loginName });

const record = {
  nextPageName: '签署',
  nextPageNum: 2,
  finalPage: true,
  attributes: [{ code: 'job', name: '', showType: 'select', doGenerate: true }],
};
let requests: SentRequest[];

/**
 * Opens a page whose record says `finalPage`, so that `submit` sends the whole form. `isInFront`
 * stays true, which rules out a closed page as the reason for stopping.
 */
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
  // The number is taken before the same customer logs in again. The save must still be refused,
  // because the session counts and not the name.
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
  // Not awaited yet: it resolves only after the requests below have their answers.
  const accepted = page.submit();
  await settled();
  // Answers one request after another with an empty success until the one named by `lastPath` is
  // the latest. That one is left hanging while the login changes.
  while (!requests.at(-1)?.path.endsWith(lastPath)) {
    await requests.at(-1)?.answer(200, {});
    await settled();
  }
  const sent = requests.length;
  await logIn('next customer');
  // The late answer arrives under the next customer's login and must set off no further request.
  await requests.at(-1)?.answer(200, {});
  expect(requests).toHaveLength(sent);
  expect(await accepted).toBe(false);
});

it.each([
  ['a capital account', capitalFlow],
  ['a trade account', tradeAccountFlow],
  ['a questionnaire', riskFlow],
])('keeps the signature of a later page when an earlier one is recalculated: %s', async (_, flow) => {
  // `signatureId` is no attribute of this page, which has only `job`, but it has to travel along
  // with the change.
  openLastPage(flow, { signatureId: 'new' }).change('job', 'OWNER');
  await jest.advanceTimersByTimeAsync(300);
  expect(JSON.parse(String(requests[0]?.body)).data).toEqual({ job: 'OWNER', signatureId: 'new' });
});

it.each([
  [
    'a capital account',
    () => {
      const { result } = renderHook(useCapitalOpening);
      // `void` makes the callback return nothing, so `act` doesn't take it for an async one.
      act(() => void result.current.start());
    },
  ],
  ['a trade account', () => render(createElement(AccountOpeningScreen))],
  ['a questionnaire', () => render(createElement(RiskAssessmentScreen))],
])('asks for the form only when an earlier one that was being submitted has an outcome: %s', async (_, open) => {
  void openLastPage(capitalFlow).submit();
  await settled();
  open();
  await act(settled);
  // Only the save is under way: the newly opened form has to wait for it.
  expect(requests.map(({ path }) => path)).toEqual([expect.stringContaining('/save')]);
  // A 404 is an outcome as well, so the second request may now go out.
  await act(async () => requests[0]?.answer(404, {}));
  expect(requests).toHaveLength(2);
});

it("continues an earlier form only under its own customer's login", async () => {
  openLastPage(capitalFlow).change('job', 'OWNER');
  const reopen = async () => {
    // The promise is kept while the clock moves on. Awaiting it first could hang, since faked
    // timers don't run by themselves.
    const unsaved = settleEarlierForm();
    await jest.advanceTimersByTimeAsync(3000);
    return unsaved;
  };
  await jest.advanceTimersByTimeAsync(1200);
  expect(await reopen()).toMatchObject({ values: { job: 'OWNER' } });
  await logIn('next customer');
  // The first customer's entries must not turn up in the next customer's form.
  expect(await reopen()).toBeUndefined();
});

it('prefills the e-mail address for notices, and keeps the form when the next page comes without values', async () => {
  useAppStore.setState({ userInfo: { noticeEmail: 'notice@example.com' } });
  const step = { currentPageName: '身份认证', data: { name: '王五' }, requiredValid: 'FORMAL' as const };
  const answer = capitalFlow.step(step, {});
  await settled();
  // The answer names the next page but brings no `data`. The values sent with the step are then
  // kept, the address for notices is added, and `isWithoutValues` tells the caller.
  await requests[0]?.answer(200, { nextPageName: '联系方式' });
  expect((await answer).data?.data).toEqual({ name: '王五', emailAddress: 'notice@example.com' });
  expect(await answer).toMatchObject({ isWithoutValues: true });
});

/*
 * Takes customers through the forms for a capital account, a trade account and a risk assessment,
 * and turns what they submit into decisions to be made. The calcForward routes handle one page at
 * a time; the save routes check all values again, store the new state and hand an approval to the
 * context, whose approve or reject later updates that state. Capital account statuses and pending
 * trade accounts are kept in a module shared with the account routes, risk results in a map here.
 * A capital account has to be PASSED before a trade account can be requested or a risk result is
 * shown. One /__dev route sets all three states directly.
 */
import type { CapitalAccountStatusInfo, PendingTradeAccount } from '@/services/http/api/accounts';
import type { CalcForwardStep, FormValues, RiskAssessmentInfo } from '@/services/http/api/applications';
import { capitalAccountStatus, pendingTradeAccounts, setCapitalAccountStatus } from '../applicationStatus';
import { areaState, type Context } from '../context';
import type { User } from '../directory';
import { capitalAccountForm } from '../forms/capitalAccount';
import { checkForm, type Form, takeStep } from '../forms/form';
import { riskAssessmentForm, riskLevel } from '../forms/riskAssessment';
import { tradeAccountForm } from '../forms/tradeAccount';
import { messageFeeds } from '../messages';
import { MANAGER } from '../paths';
import { refuse } from '../refusal';
import { type Area, type Call, get, post } from '../route';
import { openTradeAccount } from '../tradeAccountOpening';

/** After this time a new application is under review. */
const TAKEN_UP_MS = 2000;
/**
 * 365 days, with no regard to leap years.
 */
const YEAR_MS = 365 * 24 * 3600_000;

/** The state of a customer's applications, set by a test. Each part is the response that the app then gets. */
interface DirectState {
  username: string;
  capitalAccount?: CapitalAccountStatusInfo;
  riskAssessment?: RiskAssessmentInfo;
  tradeAccounts?: PendingTradeAccount[];
}

/**
 * One map per context, by user id; a customer without an entry has not been assessed. validLevel
 * is declared further down, which works because the callback runs only once there is a context.
 */
const riskStatuses = areaState(
  (context) =>
    new Map<string, RiskAssessmentInfo>([
      ['U1', { allow: true, latestDataPendingApproval: false, operation: 'ACCEPT', ...validLevel(context, 'C4') }],
    ]),
);

/**
 * The validity counts from the moment of the call, so it has to be called when the level is
 * granted.
 */
const validLevel = ({ clock }: Context, level: string) => ({
  level,
  failureTime: clock.day(clock.now() + YEAR_MS),
  message: `您的风险承受能力等级为 ${level}`,
});

/** The name is known once the customer has a capital account. */
const nameOf = ({ name }: User): FormValues => (name ? { name } : {});

/**
 * Makes the route handler for one form. Only the opening step supplies the known name; in later
 * steps the values come from the request.
 */
const calcForward =
  (form: Form) =>
  ({ user, body }: Call<CalcForwardStep>) =>
    takeStep(form, body, body.currentPageName === 'start' ? nameOf(user) : {});

export const applications: Area = {
  routes: [
    post('capital', `${MANAGER}/open-account-request/calcForward`, calcForward(capitalAccountForm)),
    post<FormValues>('capital', `${MANAGER}/open-account-request/save`, ({ context, user, body }) => {
      const messages = checkForm(capitalAccountForm, body);
      // Any message keeps the application from being submitted, and the reply tells the app why;
      // an empty list means that it was accepted.
      if (messages.length === 0) applyForCapitalAccount(context, user, formValues(body));
      return { dynamicAttributes: messages };
    }),
    post<FormValues>('capital', `${MANAGER}/open-account-request/save-draft`, ({ context, user, body }) => {
      const status = capitalAccountStatus(context, user);
      // Ignores drafts that arrive after the application was submitted. A rejected application stays rejected, with its
      // reasons.
      if (!['NOT_OPENED', 'STAGING', 'REJECTED'].includes(status.approvalStatus ?? '')) return;
      const approvalStatus = status.approvalStatus === 'REJECTED' ? 'REJECTED' : 'STAGING';
      // Spreading the old status keeps the note and details of a rejection. The form data are
      // replaced as a whole, so a value missing from this draft is gone.
      setCapitalAccountStatus(context, user, { ...status, approvalStatus, formData: formValues(body) });
    }),
    post('capital', `${MANAGER}/open-account-request/list-paged`, () => ({ page: [], totalCount: 0 })),

    post('capital', `${MANAGER}/trs-account-request/calcForward`, calcForward(tradeAccountForm)),
    post<FormValues>(
      'capital',
      `${MANAGER}/trs-account-request/save`,
      ({ context, user, body }) => {
        // Comes before the check of the form, so a customer without a capital account gets this
        // reason and no messages about fields.
        if (capitalAccountStatus(context, user).approvalStatus !== 'PASSED') refuse(400, '请先开立资金账号');
        const messages = checkForm(tradeAccountForm, body);
        if (messages.length === 0) applyForTradeAccount(context, user, formValues(body));
        return { dynamicAttributes: messages };
      },
      { secondFactor: 'code' },
    ),

    post('capital', `${MANAGER}/risk-assessment/riskAssessmentStatus`, riskStatus),
    get('capital', `${MANAGER}/risk-assessment/riskAssessmentStatusByType`, riskStatus),
    post('capital', `${MANAGER}/risk-assessment/calcForward`, calcForward(riskAssessmentForm)),
    post<{ capitalAccount?: string }>(
      'capital',
      `${MANAGER}/questionnaire/batch-approve-return-risk-assessment`,
      ({ body, party }) => {
        // Only a check: when the codes match, the reply has no content.
        if (body.capitalAccount !== party.partyCode) refuse(400, '请先开立资金账号');
      },
    ),
    post<FormValues>('capital', `${MANAGER}/risk-assessment/saveRiskAssessment`, ({ context, user, body }) => {
      // Unlike the other saves, this one reports just the first message, and as a refusal instead
      // of a list.
      const [message] = checkForm(riskAssessmentForm, body);
      if (message) refuse(400, message.message);
      assessRisk(context, user, body);
    }),

    post<DirectState>('public', '/__dev/applications', ({ context, body }) => {
      const user = context.directory.users.find(({ username }) => username === body.username);
      if (!user) refuse(404, `No customer "${body.username}".`);
      if (body.capitalAccount) {
        setCapitalAccountStatus(context, user, body.capitalAccount);
        // Emitted as after a real approval, so that the purses exist for an account that a test
        // declares open.
        if (body.capitalAccount.approvalStatus === 'PASSED') context.events.emit('capitalAccountOpened', user);
      }
      if (body.riskAssessment) riskStatuses(context).set(user.id, body.riskAssessment);
      // Empties and refills the existing array in place, because other code may hold a reference
      // to it; assigning a new array would not reach the store.
      if (body.tradeAccounts)
        pendingTradeAccounts(context, user).splice(0, Number.POSITIVE_INFINITY, ...body.tradeAccounts);
    }),
  ],
};

/** The application's values, without the parameters that every save has. */
const formValues = ({ username: _username, commit: _commit, ...values }: FormValues): FormValues => values;

function applyForCapitalAccount(context: Context, user: User, formData: FormValues) {
  // Refuses a second application while one is open or approved. One that is rejected, a draft or
  // not yet begun may go ahead.
  const { approvalStatus } = capitalAccountStatus(context, user);
  if (approvalStatus === 'PASSED') refuse(400, '您已开立资金账号');
  if (approvalStatus === 'PENDING' || approvalStatus === 'CHECKING') refuse(400, '您的开户申请正在审核中');

  setCapitalAccountStatus(context, user, { approvalStatus: 'PENDING', formData });
  context.clock.after(TAKEN_UP_MS, () => {
    // A decision may come within the two seconds; without this test the timer would turn a PASSED
    // or REJECTED account back into CHECKING.
    if (capitalAccountStatus(context, user).approvalStatus !== 'PENDING') return;
    setCapitalAccountStatus(context, user, { approvalStatus: 'CHECKING', formData });
  });
  context.approvals.submit({
    kind: 'capitalAccount',
    id: `capitalAccount-${user.id}`,
    // The names are set before the event is emitted, so that listeners find them on the user. The
    // form data are dropped from the status, as they are no longer needed for a correction.
    approve() {
      setCapitalAccountStatus(context, user, { approvalStatus: 'PASSED' });
      user.name = String(formData.name);
      user.nameEn = String(formData.englishName);
      context.events.emit('capitalAccountOpened', user);
      context.channels.sendToUser(user, 'FUND_ACCOUNT_CREATE');
      messageFeeds(context).add(user, '您的资金账号已开立成功。');
    },
    // Keeps the form data, so that the customer can correct the application instead of starting
    // again. The details name the identity page whatever the reason is.
    reject(reason) {
      setCapitalAccountStatus(context, user, {
        approvalStatus: 'REJECTED',
        approvalNote: reason,
        rejectedDetails: [{ code: 'idCardNumber', position: '身份认证', comment: reason }],
        formData,
      });
      context.channels.sendToUser(user, 'FUND_ACCOUNT_REJECT');
      messageFeeds(context).add(user, `您的开户申请未通过审核：${reason}`);
    },
  });
}

function applyForTradeAccount(context: Context, user: User, data: FormValues) {
  // This one object is in the pending list and is also held by the timer and the decision below.
  // They change it in place, so the list shows each new status without being written again.
  const application: PendingTradeAccount = {
    applyDateTime: context.clock.dateTime(),
    businessScopes: data.businessScopes as PendingTradeAccount['businessScopes'],
    approvalStatus: 'PENDING',
    marginAmount: String(data.marginAmount),
    marginCurrency: data.marginCurrency as PendingTradeAccount['marginCurrency'],
    leverageRatio: String(data.leverageRatio),
  };
  const pending = pendingTradeAccounts(context, user);
  // Newest first.
  pending.unshift(application);
  context.clock.after(TAKEN_UP_MS, () => {
    if (application.approvalStatus === 'PENDING') application.approvalStatus = 'CHECKING';
  });
  // The length already includes the new application, so the first one of U1 gets the id
  // tradeAccount-U1-1.
  context.approvals.submit({
    kind: 'tradeAccount',
    id: `tradeAccount-${user.id}-${pending.length}`,
    approve() {
      // Until the timer fires, the application is listed as approved but not yet executed.
      Object.assign(application, { approvalStatus: 'PASSED', executed: false });
      // The new account appears a little after the decision; its application is then removed.
      context.clock.after(TAKEN_UP_MS, () => {
        // The position is looked up only now, since applications added in the meantime go to the
        // front and shift it.
        pending.splice(pending.indexOf(application), 1);
        openTradeAccount(context, user, data);
      });
    },
    reject(reason) {
      // A rejected application stays in the list, with its reason.
      Object.assign(application, { approvalStatus: 'REJECTED', approvalNote: reason });
      messageFeeds(context).add(user, `您的交易账户申请未通过审核：${reason}`);
    },
  });
}

function riskStatus({ context, user }: Call): RiskAssessmentInfo {
  // Tested first, so a stored result is not shown while the capital account isn't open.
  if (capitalAccountStatus(context, user).approvalStatus !== 'PASSED') {
    return {
      allow: false,
      latestDataPendingApproval: false,
      capitalAccountStatus: 'NOT_OPENED',
      message: '请先开立资金账号',
    };
  }
  const known = riskStatuses(context).get(user.id);
  return known ?? { allow: false, latestDataPendingApproval: false, message: '您尚未完成风险测评，请先进行测评' };
}

/** An earlier result stays valid until the decision. */
function assessRisk(context: Context, user: User, answers: FormValues) {
  const statuses = riskStatuses(context);
  // Taken before the pending mark is set, so that a rejection can return to it.
  const before = statuses.get(user.id) ?? { allow: false };
  // Worked out from the answers at submission; the decision only grants or denies it.
  const level = riskLevel(answers);
  statuses.set(user.id, { ...before, latestDataPendingApproval: true });
  context.approvals.submit({
    kind: 'riskAssessment',
    id: `riskAssessment-${user.id}`,
    // validLevel is called here and not at submission, so the year begins with the approval.
    approve() {
      statuses.set(user.id, {
        allow: true,
        latestDataPendingApproval: false,
        operation: 'ACCEPT',
        ...validLevel(context, level),
      });
    },
    reject(reason) {
      // Only the decision is denied: a customer with allow true and level C4 keeps both, while
      // operation and message tell of the rejection. Someone without an earlier result stays at
      // allow false.
      statuses.set(user.id, { ...before, latestDataPendingApproval: false, operation: 'REJECT', message: reason });
    },
  });
}

/*
 * Serves what the app needs around its main functions: document pages, encryption settings, token
 * refresh, system variables, the heartbeat, the settlement alert and the app's log. Most answers
 * come straight from `context.settings` or a helper. The only state kept here is `closedAlerts`,
 * which the two alert routes share: one writes the text a user has closed, the other compares it
 * with the present text.
 */
import { areaState } from '../context';
import { documentPage, helpEntries } from '../documents';
import { publicKey } from '../encryption';
import { AUTH, MANAGER, MANAGER_V1 } from '../paths';
import { refuse } from '../refusal';
import { type Area, content, get, plainText, post } from '../route';
import { systemVariable } from '../systemVariable';

/** Users who closed the present settlement alert. */
const closedAlerts = areaState(() => new Map<string, string>());

export const system: Area = {
  routes: [
    get('public', '/', () => content('text/html; charset=utf-8', '<!doctype html><title>OK</title>')),
    get('public', '/pdf.html', ({ query }) =>
      content(
        'text/html; charset=utf-8',
        documentPage({ name: query.name?.toString(), id: query.id?.toString() }, String(query.title ?? '')),
      ),
    ),

    get('public', `${AUTH}/auth/getEncryptMethod`, ({ context }) => plainText(context.settings.encryption)),
    get('public', `${AUTH}/auth/getPubKey`, () => plainText(publicKey())),
    // A refresh token is no access token, so the path takes its bearer itself.
    get('public', `${AUTH}/resource/refreshToken`, ({ context, bearer }) => context.sessions.refresh(bearer)),

    get('public', `${MANAGER}/system-config/list`, ({ context, host }) => ({
      systemVariable: { ...systemVariable(host), ...context.settings.systemVariable },
    })),
    // Reports why a login ended, so it runs before the token is checked.
    get('public', `${MANAGER}/heartbeat`, ({ context, bearer }) => {
      // The order matters: `checkForcedLogout` gets the chance to report its reason before
      // `authenticate` judges the token. If no login is found behind the bearer, `authenticate`
      // alone decides.
      const behind = context.sessions.loginBehind(bearer);
      if (behind) context.sessions.checkForcedLogout(behind);
      const { party } = context.sessions.authenticate(bearer);
      // A valid token of a trade account is refused too, as the heartbeat is meant for the capital
      // login.
      if (party.kind !== 'capital') refuse(403, '请使用资金账户登录');
    }),
    get('capital', `${MANAGER}/turnFront`, () => ({})),
    post('public', `${MANAGER}/appVersion/getLatestVersion`, ({ context }) => context.settings.latestVersion),

    get('capital', `${MANAGER}/system-config/list-alert`, ({ context, user }) => {
      const { settlementAlert } = context.settings;
      // The text itself is compared and not a flag, so a new alert shows up again: a user who
      // closed "A" still sees "B".
      const closed = closedAlerts(context).get(user.id) === settlementAlert;
      return settlementAlert && !closed ? { TRS_SETTLEMENT_ALERT: settlementAlert } : {};
    }),
    post('capital', `${MANAGER}/system-config/close-alert`, ({ context, user }) => {
      // Stored by user id, so closing the alert holds for all logins of that user and leaves other
      // users' alerts open.
      closedAlerts(context).set(user.id, context.settings.settlementAlert);
    }),

    post('capital', `${MANAGER_V1}/helpCenter/list`, () => helpEntries),
    /** Records of the app's own log; a test finds them among the requests. */
    post<unknown[]>('public', `${MANAGER_V1}/log/pushLog`, ({ body }) => {
      if (!Array.isArray(body)) refuse(400, '日志格式错误');
    }),
  ],
};

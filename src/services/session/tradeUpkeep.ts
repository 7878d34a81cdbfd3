import { sleepMs } from '@/utils/sleep';
import { isDue } from './expiry';
import { isStored, type Login, loginsLoaded, tradeLogins } from './logins';
import { isRefused, refreshShared, repeatRefused } from './refresh';
import { endTradeLogin } from './tradeAccounts';
import type { RefreshOutcome } from './types';

const MARGIN_MS = 5 * 60_000;
const MAX_RETRIES = 2;
const TASK = '调度器-检测已登录交易账号';

/**
 * Renews the tokens of all trade accounts before they end. Called every few seconds; runs share their requests. Never
 * rejects.
 */
export const renewTradeLogins = (): Promise<void> =>
  renewDueLogins().catch((error) => console.error(`${TASK}：执行失败:`, error));

async function renewDueLogins(): Promise<void> {
  await loginsLoaded();
  const logins = tradeLogins();
  if (!logins.length) return;
  const due = logins.filter((login) => login.info.refreshToken && isDue(login, MARGIN_MS));
  if (!due.length) return console.log(`${TASK}: 所有账号 token 有效，无需更新`);
  await Promise.all(due.map(renew));
  console.log(`${TASK}: 批量更新完成，刷新了 ${due.length} 个TRS账号`);
}

/**
 * Ends a login whose refresh token is refused. Nothing is shown: the customer may be busy with something else, and a page
 * that needs the login says so itself.
 */
async function renew(login: Login): Promise<void> {
  login.upkeeps += 1;
  const outcome = await refreshPatiently(login).finally(() => {
    login.upkeeps -= 1;
  });
  const { reason, status } = outcome.success ? {} : outcome;
  const isDenied = reason === 'denied' && isDue(login, 0); // before that it may come from a gateway
  const isOver = reason === 'expired' || (reason === 'refused' && status === 403) || isDenied;
  if (isOver && login.owner !== 'capital' && isStored(login)) await endTradeLogin(login.owner.partyCode);
}

/**
 * Retries twice after a server or network error, unless a slow answer has brought new tokens in the meantime. A 403 after
 * the token's end is repeated, as for requests: both often ask at once, when the customer returns to the app.
 */
async function refreshPatiently(login: Login): Promise<RefreshOutcome> {
  const { token } = login.info;
  for (let retry = 1; ; retry += 1) {
    const outcome = await refreshShared(login, token);
    logOutcome(login, outcome);
    if (outcome.success) return outcome;
    if (isRefused(outcome) && outcome.status === 403 && isDue(login, 0)) return repeatRefused(login);
    const isServerInTrouble = outcome.reason === 'networkError' && !(outcome.status && outcome.status < 500);
    if (!isServerInTrouble || retry > MAX_RETRIES) return outcome;
    await sleepMs(retry * 1000);
  }
}

const failureTexts = {
  multipleLogin: '检测到多端登录',
  modifyAccount: '检测到账户在后台被修改',
  expired: 'refreshToken已失效，需要重新登录',
  refused: 'token刷新被拒绝',
  denied: '权限不足',
  invalidData: '返回的token数据不完整',
  networkError: 'token刷新失败',
  loginEnded: '已退出登录',
};

function logOutcome({ owner }: Login, outcome: RefreshOutcome): void {
  const account = `TRS账号 ${owner === 'capital' ? '' : owner.partyCode}`;
  if (outcome.success) console.log(`${account} token刷新成功`);
  else console.log(`${account} ${failureTexts[outcome.reason]}`, outcome.status ?? '');
}

import { sleepMs } from '@/utils/sleep';
import { isDue } from './expiry';
import { dropTradeLogin, isStored, type Login, loginsLoaded, saveLoginsQuietly, tradeLogins } from './logins';
import { refreshLogin } from './refresh';
import type { RefreshOutcome } from './types';

const MARGIN_MS = 5 * 60_000;
const MAX_RETRIES = 2;
const TASK = '调度器-检测已登录交易账号';

let upkeep: Promise<void> | undefined;

/** Renews the tokens of all trade accounts before they end. Called every few seconds; never rejects. */
export function checkHasLoginTradeAccount(): Promise<void> {
  upkeep ??= renewDueLogins()
    .catch((error) => console.error(`${TASK}：执行失败:`, error))
    .finally(() => {
      upkeep = undefined;
    });
  return upkeep;
}

async function renewDueLogins(): Promise<void> {
  await loginsLoaded();
  const logins = tradeLogins();
  if (!logins.length) return;
  const due = logins.filter((login) => login.info.refreshToken && isDue(login, MARGIN_MS));
  if (!due.length) return console.log(`${TASK}: 所有账号 token 有效，无需更新`);
  const changes = await Promise.all(due.map(renew));
  if (changes.includes(true)) console.log(`${TASK}: 批量更新完成，刷新了 ${due.length} 个TRS账号`);
}

/** Tells whether the login has new tokens or is gone. A server in trouble gets two more chances. */
async function renew(login: Login): Promise<boolean> {
  for (let retry = 1; ; retry += 1) {
    const outcome = await refreshLogin(login);
    logOutcome(login, outcome);
    if (outcome.success) return true;
    if (outcome.reason === 'expired' && isStored(login)) return drop(login);
    const serverInTrouble = outcome.reason === 'networkError' && !(outcome.status && outcome.status < 500);
    if (!serverInTrouble || retry > MAX_RETRIES) return false;
    await sleepMs(retry * 1000);
  }
}

/** The user notices when the account is needed again; nothing is shown now. */
async function drop({ owner }: Login): Promise<boolean> {
  if (owner !== 'capital') dropTradeLogin(owner.partyCode);
  await saveLoginsQuietly();
  return true;
}

const failureTexts = {
  multipleLogin: '检测到多端登录',
  modifyAccount: '检测到账户在后台被修改',
  expired: 'refreshToken已失效，需要重新登录',
  invalidData: '返回的token数据不完整',
  networkError: 'token刷新失败',
  loginEnded: '已退出登录',
};

function logOutcome({ owner }: Login, outcome: RefreshOutcome): void {
  const account = `TRS账号 ${owner === 'capital' ? '' : owner.partyCode}`;
  if (outcome.success) console.log(`${account} token刷新成功`);
  else console.log(`${account} ${failureTexts[outcome.reason]}`, outcome.status ?? '');
}

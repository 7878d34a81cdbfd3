import { readJson, update } from '@/platform/storage';
import { checkTfaValidApi, checkTradePasswordNotExistApi } from '@/services/http/api/verification';
import {
  getDefaultTfaToken,
  getTrsPartyCode,
  getTrsTfaToken,
  getTrsToken,
  removeBalanceExpired,
} from '@/services/session';

/** Whose trade password: that of the capital accounts, or the selected trade account's. */
export type PasswordOwner = 'capital' | 'trs';

export interface TradePasswordCheck {
  /** Missing when the check gave no answer; the guarded action is refused then, too. */
  payPasswordEmpty?: boolean;
  message: string;
}

/** Whether the account has a trade password. */
export async function checkTradePassword(owner: PasswordOwner): Promise<TradePasswordCheck> {
  const account = owner === 'trs' ? await getTrsPartyCode() : undefined;
  if (account !== undefined && !(await getTrsToken(account))) {
    return { message: '交易账户鉴权信息获取失败，请稍后重试' };
  }
  if (await isKnown(account)) return { payPasswordEmpty: false, message: '' };

  const { error, data } = await checkTradePasswordNotExistApi({ account });
  if (error) return { message: '交易密码状态获取失败' };
  if (data?.payPasswordEmpty === false) await remember(account);
  return { payPasswordEmpty: data?.payPasswordEmpty, message: data?.message ?? '' };
}

/** Whether the trade password entered earlier still counts. Only the server knows. */
export async function checkSecondFactor(owner: PasswordOwner): Promise<boolean> {
  try {
    const account = owner === 'trs' ? await getTrsPartyCode() : undefined;
    const tfaToken = account === undefined ? await getDefaultTfaToken() : await getTrsTfaToken(account);
    const existence = tfaToken ? (await checkTfaValidApi(tfaToken, { account })).data?.existence : false;
    // A failed request is no verdict: balances that the password has unlocked stay so.
    if (existence === false) await removeBalanceExpired(owner);
    return existence === true;
  } catch (error) {
    console.error('Error checking TFA validity:', error);
    return false;
  }
}

/**
 * Remembers which accounts have a trade password, by party code. That one has none is never remembered, since the user
 * may set it at any moment.
 */
const PAY_PASSWORD_EXISTS = 'payPasswordExists';

type KnownPasswords = { capital?: unknown; trs?: Record<string, unknown> };

/** Without a party code: that of the capital accounts. */
async function isKnown(partyCode?: string): Promise<boolean> {
  const known = await readJson<KnownPasswords>(PAY_PASSWORD_EXISTS, {});
  return (partyCode === undefined ? known.capital : known.trs?.[partyCode]) === true;
}

const remember = (partyCode?: string) =>
  update<KnownPasswords>(PAY_PASSWORD_EXISTS, {}, (known) =>
    partyCode === undefined ? { ...known, capital: true } : { ...known, trs: { ...known.trs, [partyCode]: true } },
  ).catch((error) => console.error('[trade password] The answer was not kept:', error));

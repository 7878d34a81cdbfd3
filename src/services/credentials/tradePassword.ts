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

const bearer = (token: string) => ({ headers: { Authorization: `Bearer ${token}` } });

/** Whether the account has a trade password. For a trade account the token says which one is meant. */
export async function checkTradePassword(owner: PasswordOwner, trsToken?: string | null): Promise<TradePasswordCheck> {
  if (owner === 'trs' && !trsToken) return { message: '交易账户鉴权信息获取失败，请稍后重试' };
  const account = owner === 'capital' ? 'capital' : await accountOf(trsToken);
  if (account && (await isKnown(account))) return { payPasswordEmpty: false, message: '' };

  const { error, data } = await checkTradePasswordNotExistApi(
    owner === 'trs' && trsToken ? bearer(trsToken) : undefined,
  );
  if (error) return { message: '交易密码状态获取失败' };
  if (account && data?.payPasswordEmpty === false) await remember(account);
  return { payPasswordEmpty: data?.payPasswordEmpty, message: data?.message ?? '' };
}

/** Whether the trade password entered earlier still counts. Only the server knows. */
export async function checkSecondFactor(owner: PasswordOwner): Promise<boolean> {
  try {
    const partyCode = owner === 'trs' ? await getTrsPartyCode() : '';
    const tfaToken = owner === 'trs' ? await getTrsTfaToken(partyCode) : await getDefaultTfaToken();
    const existence = tfaToken ? await askServer(tfaToken, partyCode) : false;
    // A failed request is no verdict: balances that the password has unlocked stay so.
    if (existence === false) await removeBalanceExpired(owner);
    return existence === true;
  } catch (error) {
    console.error('Error checking TFA validity:', error);
    return false;
  }
}

const askServer = async (tfaToken: string, partyCode: string) => {
  const options = partyCode ? bearer(await getTrsToken(partyCode)) : undefined;
  return (await checkTfaValidApi(tfaToken, options)).data?.existence;
};

/**
 * Remembers which accounts have a trade password, by party code. That one has none is never remembered, since the user
 * may set it at any moment.
 */
const PAY_PASSWORD_EXISTS = 'payPasswordExists';

type KnownPasswords = { capital?: unknown; trs?: Record<string, unknown> };
type Account = 'capital' | { partyCode: string };

async function isKnown(account: Account): Promise<boolean> {
  const known = await readJson<KnownPasswords>(PAY_PASSWORD_EXISTS, {});
  return (account === 'capital' ? known.capital : known.trs?.[account.partyCode]) === true;
}

const remember = (account: Account) =>
  update<KnownPasswords>(PAY_PASSWORD_EXISTS, {}, (known) =>
    account === 'capital'
      ? { ...known, capital: true }
      : { ...known, trs: { ...known.trs, [account.partyCode]: true } },
  ).catch((error) => console.error('[trade password] The answer was not kept:', error));

/** The selected account, provided that the token is its own: a screen may still hold that of the one before. */
async function accountOf(trsToken?: string | null): Promise<Account | null> {
  const partyCode = await getTrsPartyCode();
  return partyCode && (await getTrsToken(partyCode)) === trsToken ? { partyCode } : null;
}

import { readJson, update } from '@/platform/storage';
import { checkTfaValidApi, checkTradePasswordNotExistApi } from '@/services/http/api/verification';
import { TRADE_LOGIN_EXPIRED_TEXT } from '@/services/http/failures';
import { verdictOf } from '@/services/http/verdict';
import {
  expiriesTold,
  getDefaultTfaToken,
  getTrsTfaToken,
  getTrsToken,
  type LoginOwner,
  removeBalanceExpired,
  tradeAccountHasLogin,
} from '@/services/session';
import type { TradeAccountSelection } from '@/services/session/types';
import type { Id } from '@/utils/id';

/** The owner of a trade password: the capital accounts, or one trade account. */
export type PasswordAccount = 'capital' | TradeAccountSelection;

export const passwordOwner = (account: PasswordAccount): LoginOwner =>
  account === 'capital' ? account : { partyCode: account.partyCode ?? '' };

/** Whether an account has a trade password. Without one, guarded actions are refused. */
export type TradePasswordCheck =
  { state: 'exists' } | { state: 'missing' | 'unknown' /** Why the guarded action is refused. */; message: string };

/**
 * Call it when a guarded action is pressed. An existing trade password is remembered, so the next check needs no
 * request. A failed check isn't, so the next press checks again.
 */
export async function checkTradePassword(owner: LoginOwner): Promise<TradePasswordCheck> {
  const account = partyCodeOf(owner);
  if (account !== undefined && !(await getTrsToken(account))) {
    return { state: 'unknown', message: TRADE_LOGIN_EXPIRED_TEXT };
  }
  if (await isKnown(account)) return { state: 'exists' };

  const { data } = await checkTradePasswordNotExistApi({ account, isQuiet: true });
  if (data?.payPasswordEmpty === false && verdictOf(data) !== 'refused') {
    await remember(account);
    return { state: 'exists' };
  }
  if (data?.payPasswordEmpty !== true) return { state: 'unknown', message: '交易密码状态获取失败，请稍后重试' };
  const missing = owner === 'capital' ? '资金账户暂无交易密码' : '当前交易账户暂无交易密码';
  return { state: 'missing', message: data.message || missing };
}

/** Whether the second factor from an earlier trade password is still valid. Undefined when the check fails. */
export async function askSecondFactor(owner: LoginOwner): Promise<boolean | undefined> {
  try {
    const account = partyCodeOf(owner);
    const tfaToken = account === undefined ? await getDefaultTfaToken() : await getTrsTfaToken(account);
    const existence = tfaToken ? (await checkTfaValidApi(tfaToken, { account })).data?.existence : false;
    if (existence === false) await removeBalanceExpired(owner === 'capital' ? 'capital' : 'trs');
    return existence;
  } catch (error) {
    console.error('Error checking TFA validity:', error);
    return undefined;
  }
}

/** The same, but false when the check fails. */
export const checkSecondFactor = async (owner: LoginOwner): Promise<boolean> => (await askSecondFactor(owner)) === true;

interface OrderProof {
  isLoggedIn: (partyCode: Id) => Promise<boolean>;
  checkTradePassword: (partyCode: Id) => Promise<TradePasswordCheck>;
  /** Whether the second factor from an earlier trade password is still valid. */
  isUnlocked: (partyCode: Id) => Promise<boolean>;
  /** Resolves to whether the right trade password was given. */
  askForPassword: () => Promise<boolean>;
}

/** The checks before an order that need no dialog. */
export const orderProof = {
  isLoggedIn: async (partyCode) => {
    await expiriesTold();
    return tradeAccountHasLogin(partyCode);
  },
  checkTradePassword: (partyCode) => checkTradePassword({ partyCode }),
  isUnlocked: (partyCode) => checkSecondFactor({ partyCode }),
} satisfies Partial<OrderProof>;

/**
 * The toast when the login ends before an order is sent. The order page may be closed by then, so the text says what
 * became of the order.
 */
export const ORDER_LOST_LOGIN_TEXT = '订单未提交：登录已过期，请重新登录';

/** Checks the trade password before an order. Resolves to the error message if the order must not be sent. */
export async function missingProof(partyCode: Id, proof: OrderProof): Promise<string | undefined> {
  const password = await proof.checkTradePassword(partyCode);
  const hasPassword = password.state === 'exists';
  if (hasPassword && ((await proof.isUnlocked(partyCode)) || (await proof.askForPassword()))) return undefined;
  if (!(await proof.isLoggedIn(partyCode))) return ORDER_LOST_LOGIN_TEXT;
  return `订单未提交：${hasPassword ? '未验证交易密码' : password.message}`;
}

/** Requests without an account are about the capital accounts. */
const partyCodeOf = (owner: LoginOwner) => (owner === 'capital' ? undefined : owner.partyCode);

/**
 * The storage key for accounts that have a trade password, by party code. A missing one isn't stored, since the user
 * may set it at any time.
 */
const PAY_PASSWORD_EXISTS = 'payPasswordExists';

type KnownPasswords = { capital?: unknown; trs?: Record<string, unknown> };

/** Without a party code: that of the capital accounts. */
async function isKnown(partyCode?: Id): Promise<boolean> {
  const known = await readJson<KnownPasswords>(PAY_PASSWORD_EXISTS, {});
  return (partyCode === undefined ? known.capital : known.trs?.[partyCode]) === true;
}

const remember = (partyCode?: Id) =>
  update<KnownPasswords>(PAY_PASSWORD_EXISTS, {}, (known) =>
    partyCode === undefined ? { ...known, capital: true } : { ...known, trs: { ...known.trs, [partyCode]: true } },
  ).catch((error) => console.error('[trade password] The answer was not kept:', error));

import { getTfaTokenByPayPasswordApi } from '@/services/http/api/verification';
import { encryptValue, fetchEncryptionPubkey } from '@/services/http/encryption';
import { outcomeOf } from '@/services/http/outcome';
import { verdictOf } from '@/services/http/verdict';
import {
  type LoginOwner,
  sessionNumber,
  setBalanceEyeInfo,
  setDefaultTfaToken,
  setTrsTfaToken,
} from '@/services/session';

interface Attempt {
  digits: string;
  /** Whose trade password it is. */
  owner: LoginOwner;
  /** Also makes the balances visible. */
  unlocksBalance: boolean;
  /** Aborted when the dialog closes. */
  signal: AbortSignal;
}

export type UnlockOutcome =
  | { state: 'unlocked' }
  | { state: 'noLogin' | 'notEncrypted' } // nothing was sent
  | { state: 'refused'; message?: string }
  | { state: 'unanswered' } // no clear response: the password may be right
  | { state: 'abandoned' }; // the dialog was closed, or the user has logged out, before the answer came

const BALANCE_SECONDS = 30 * 60;

/** Exchanges the trade password for a second-factor token, and stores that for the account. */
export async function unlock({ digits, owner, unlocksBalance, signal }: Attempt): Promise<UnlockOutcome> {
  if (owner !== 'capital' && !owner.partyCode) return { state: 'noLogin' };
  const session = sessionNumber();
  const payPassword = await encryptValue(digits, await fetchEncryptionPubkey());
  if (signal.aborted) return { state: 'abandoned' };
  if (!payPassword) return { state: 'notEncrypted' };

  const account = owner === 'capital' ? undefined : owner.partyCode;
  const result = await getTfaTokenByPayPasswordApi({ payPassword }, { account, signal, session });
  if (signal.aborted || session !== sessionNumber()) return { state: 'abandoned' };
  const { data, message, lostLogin } = result;
  if (lostLogin) return { state: 'noLogin' };
  if (!data && outcomeOf(result) !== 'refused') return { state: 'unanswered' };
  const verdict = verdictOf(data);
  if (!data?.token || verdict === 'refused') {
    return { state: 'refused', message: (verdict !== 'done' && data?.msg) || message };
  }

  if (owner === 'capital') await setDefaultTfaToken(data.token);
  else await setTrsTfaToken(data.token, owner.partyCode);
  if (unlocksBalance) {
    const end = String(Math.floor(Date.now() / 1000) + BALANCE_SECONDS);
    await setBalanceEyeInfo(
      owner === 'capital' ? { capitalVisible: true, capitalExpiredAt: end } : { trsVisible: true, trsExpiredAt: end },
    ).catch((error) => console.error('The unlocked view was not recorded:', error));
  }
  return { state: 'unlocked' };
}

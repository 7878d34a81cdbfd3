import { readJson, update } from '@/platform/storage';

/** Which balances the trade password has unlocked, and until when (epoch seconds as text). */
export interface BalanceEyeInfo {
  capitalVisible?: boolean;
  capitalExpiredAt?: string;
  trsVisible?: boolean;
  trsExpiredAt?: string;
}

const BALANCE_EYE = 'balanceEye';

export const getBalanceEyeJson = (): Promise<BalanceEyeInfo> => readJson<BalanceEyeInfo>(BALANCE_EYE, {});

/** Changes only the members given. */
export const setBalanceEyeInfo = async (partial: BalanceEyeInfo): Promise<void> =>
  void (await update<BalanceEyeInfo>(BALANCE_EYE, {}, (info) => ({ ...info, ...partial })));

/** Ends the unlocked view of one kind of balances. */
export const removeBalanceExpired = (kind: 'capital' | 'trs'): Promise<void> =>
  setBalanceEyeInfo(
    kind === 'capital'
      ? { capitalVisible: false, capitalExpiredAt: undefined }
      : { trsVisible: false, trsExpiredAt: undefined },
  );

import { readJson, storage, writeJson } from '@/platform/storage';
import { idText } from '@/utils/id';
import type { TradeAccountSelection } from './types';

const SELECTED_ACCOUNT = 'trsAccountRecord';

/**
 * Cached in memory; the stored value is for the next start only. Every request reads the selection, and in a browser
 * another tab may have stored a different one.
 */
let selected: Promise<TradeAccountSelection> | undefined;

/** The record of the trade account that the user has selected; an empty one when none is. */
export function getCurrentTradeAccount(): Promise<TradeAccountSelection> {
  selected ??= readJson(SELECTED_ACCOUNT, {});
  return selected;
}

export const getTrsPartyCode = async (): Promise<string> => idText((await getCurrentTradeAccount()).partyCode);

/** Only the account store calls this; screens select an account there. */
export function setCurrentTradeAccount(account: TradeAccountSelection): Promise<void> {
  selected = Promise.resolve(account);
  return writeJson(SELECTED_ACCOUNT, account).catch(reportNotKept);
}

export function forgetCurrentTradeAccount(): Promise<void> {
  selected = Promise.resolve({});
  return storage.removeItem(SELECTED_ACCOUNT).catch(reportNotKept);
}

/** The selection still applies until the app is closed. */
const reportNotKept = (error: unknown) => console.error('[session] The selected account was not kept:', error);

import { onOtherTabWrite, restartTab } from '@/platform/tabs';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { findLogin, isStored } from './logins';
import { parseSecret } from './parseSecret';
import { endTradeLogin } from './tradeAccounts';
import type { TokenInfo } from './types';
import { readStoredLogin } from './vault';

/**
 * The tabs of a browser share the stored logins. When the app user's ends in one tab, or another user logs in there, the
 * others reload, so that none uses data and tokens of the old login. A trade account's logout ends its login in all tabs.
 */
export function followOtherTabs(): Remover {
  return removerOf([
    onOtherTabWrite('capitalTokenInfo', (text) => {
      const login = findLogin('capital');
      const stored = parseSecret<TokenInfo | null>(text, null);
      if (login && (!stored || stored.loginId !== login.info.loginId)) restartTab();
    }),
    onOtherTabWrite('trsTokenConfig', (_, previous) => void endTradeLogins(Object.keys(parseSecret(previous, {})))),
  ]);
}

/** Ends those of the trade logins that are no longer stored. The tab isn't reloaded: it may have a form with entries. */
async function endTradeLogins(partyCodes: string[]): Promise<void> {
  for (const partyCode of partyCodes) {
    const login = findLogin({ partyCode });
    if (!login || (await readStoredLogin(login.owner)) || !isStored(login)) continue;
    await endTradeLogin(partyCode);
  }
}

import { onOtherTabWrite, restartTab } from '@/platform/tabs';
import type { Remover } from '@/utils/types';
import { findLogin } from './logins';
import { parseSecret } from './parseSecret';
import type { TokenInfo } from './types';

/**
 * The tabs of a browser share one stored login. When it ends in one tab, or another user logs in there, the others
 * reload, so that none uses data and tokens of the old login.
 */
export const followOtherTabs = (): Remover =>
  onOtherTabWrite('capitalTokenInfo', (text) => {
    const login = findLogin('capital');
    const stored = parseSecret<TokenInfo | null>(text, null);
    if (login && (!stored || stored.loginId !== login.info.loginId)) restartTab();
  });

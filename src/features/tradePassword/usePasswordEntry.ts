import { useEffect, useState } from 'react';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import { passwordOwner } from '@/services/credentials/tradePassword';
import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { TRADE_LOGIN_EXPIRED_TEXT } from '@/services/http/failures';
import { toHalfWidth } from '@/utils/number';
import { sleepMs } from '@/utils/sleep';
import type { TradePasswordQuestion } from './askTradePassword';
import { unlock } from './unlock';

export const PASSWORD_LENGTH = 6;
/** A pause after a failed attempt, so that digits that are still being typed aren't sent as the next one. */
const PAUSE_MS = 500;

/** The state of the dialog's field. The sixth digit submits the password. */
export function usePasswordEntry({ account, unlocksBalance = false, signal, answer }: TradePasswordQuestion) {
  const [entry, setEntry] = useState('');
  useEffect(() => {
    void fetchEncryptionPubkey({ forceRefresh: true }); // the server's key may have changed since the last time
  }, []);

  const { run: submit, pending: submitting } = usePendingAction(async (digits: string) => {
    const outcome = await unlock({ digits, owner: passwordOwner(account), unlocksBalance, signal });
    switch (outcome.state) {
      case 'abandoned':
        return;
      case 'notEncrypted':
        Toast.fail('获取加密配置失败，请稍后重试');
        return; // keeps the digits, since they weren't refused
      case 'noLogin':
        Toast.fail(TRADE_LOGIN_EXPIRED_TEXT);
        break;
      case 'unanswered':
        Toast.fail('交易密码验证失败，请稍后重试');
        break;
      case 'refused':
        Toast.info(outcome.message || '交易密码出错');
        break;
      case 'unlocked':
        answer(true);
        return;
    }
    setEntry('');
    await sleepMs(PAUSE_MS);
  });

  const change = (text: string) => {
    if (submitting && entry.length === PASSWORD_LENGTH) return; // this entry is being checked
    const digits = toHalfWidth(text);
    setEntry(digits);
    if (digits.length === PASSWORD_LENGTH) void submit(digits);
  };
  return { entry, change, submitting };
}

import { useEffect, useRef, useState } from 'react';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import { passwordOwner } from '@/services/credentials/tradePassword';
import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { getCurrentTradeAccount, type TradeAccountSelection } from '@/services/session';
import { sleepMs } from '@/utils/sleep';
import type { TradePasswordModalProps } from '.';
import { unlock } from './unlock';

export const PASSWORD_LENGTH = 6;
/** After an answer, so that digits typed in haste are not sent as a second try. */
const PAUSE_MS = 500;

/** One opening of the dialog: the digits typed, the account they are for, and their exchange. */
export function useTradePassword({
  type,
  from,
  account: given,
  changeFlag,
  close,
  handleOk,
}: Pick<TradePasswordModalProps, 'type' | 'from' | 'account' | 'changeFlag' | 'handleOk'> & { close: () => void }) {
  const isCapital = type === 'default';
  const [entry, setEntry] = useState('');
  const [selected, setSelected] = useState<TradeAccountSelection>({});
  const account = given ?? selected;

  // biome-ignore lint/correctness/useExhaustiveDependencies: the screen's sign that another account is selected
  useEffect(() => {
    if (!isCapital) void getCurrentTradeAccount().then(setSelected);
  }, [isCapital, changeFlag]);

  // Closing gives the attempt up: a late answer must not send the order of a user who has turned away.
  const opening = useRef<AbortController>(undefined);
  useEffect(() => {
    const controller = new AbortController();
    opening.current = controller;
    void fetchEncryptionPubkey({ forceRefresh: true }); // the server's key may have changed since the last time
    return () => controller.abort();
  }, []);

  const { run: submit, pending: submitting } = usePendingAction(async (digits: string) => {
    const outcome = await unlock({
      digits,
      owner: passwordOwner(isCapital ? undefined : account),
      showsBalance: from === 'balanceEye',
      signal: opening.current?.signal,
    });
    switch (outcome.state) {
      case 'abandoned':
        return;
      case 'notEncrypted':
        Toast.fail('获取加密配置失败，请稍后重试');
        return; // the digits stay, for another try without typing them all
      case 'noAccount':
        Toast.fail('交易账户鉴权信息获取失败，请稍后重试');
        break;
      case 'unanswered':
        Toast.fail('交易密码验证失败，请稍后重试');
        break;
      case 'refused':
        Toast.info(outcome.message || '交易密码出错');
        break;
      case 'unlocked':
        close();
        handleOk?.();
    }
    setEntry('');
    await sleepMs(PAUSE_MS);
  });

  const change = (text: string) => {
    setEntry(text);
    if (text.length === PASSWORD_LENGTH) void submit(text);
  };
  return { entry, change, submitting, accountName: isCapital ? undefined : account.partyName };
}

import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { checkTradePassword, type PasswordOwner, type TradePasswordCheck } from '@/services/credentials/tradePassword';

interface Options {
  accountType: PasswordOwner;
  trsToken?: string | null;
  /** Check as soon as the screen opens; for a trade account, as soon as its token is there. */
  init?: boolean;
}

/** Whether the account has a trade password, without which nothing can be guarded. */
export function useCheckTradePassword({ accountType, trsToken, init = false }: Options) {
  const [{ payPasswordEmpty, message }, setAnswer] = useState<TradePasswordCheck>({ message: '' });
  const [payPasswordEmptyChecking, setChecking] = useState(init);
  const newest = useRef(0);

  const checkTradePasswordNotExist = async (token = trsToken) => {
    newest.current += 1;
    const mine = newest.current;
    setChecking(true);
    const answer = await checkTradePassword(accountType, token);
    if (mine === newest.current) {
      setAnswer(answer);
      setChecking(false);
    }
    return answer;
  };

  const checkOnOpening = useEffectEvent(() => void checkTradePasswordNotExist());
  useEffect(() => {
    if (init && (accountType === 'capital' || trsToken)) checkOnOpening();
  }, [init, accountType, trsToken]);

  return { payPasswordEmpty, payPasswordEmptyMessage: message, payPasswordEmptyChecking, checkTradePasswordNotExist };
}

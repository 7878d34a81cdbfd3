import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { checkTradePassword, type PasswordOwner, type TradePasswordCheck } from '@/services/credentials/tradePassword';

interface Options {
  accountType: PasswordOwner;
  /** Check as soon as the screen opens. A screen that selects another trade account checks again. */
  init?: boolean;
}

/** Whether the account has a trade password, without which nothing can be guarded. */
export function useCheckTradePassword({ accountType, init = false }: Options) {
  const [{ payPasswordEmpty, message }, setAnswer] = useState<TradePasswordCheck>({ message: '' });
  const [payPasswordEmptyChecking, setChecking] = useState(init);
  const newest = useRef(0);

  const checkTradePasswordNotExist = async () => {
    newest.current += 1;
    const mine = newest.current;
    setChecking(true);
    const answer = await checkTradePassword(accountType);
    if (mine === newest.current) {
      setAnswer(answer);
      setChecking(false);
    }
    return answer;
  };

  const checkOnOpening = useEffectEvent(() => void checkTradePasswordNotExist());
  useEffect(() => {
    if (init) checkOnOpening();
  }, [init]);

  return { payPasswordEmpty, payPasswordEmptyMessage: message, payPasswordEmptyChecking, checkTradePasswordNotExist };
}

import { askTradePassword } from '@/features/tradePassword/askTradePassword';
import type { TradeParty } from '@/services/http/api/accounts';
import { titleOfParty, useAccountStore } from '@/stores/account';

/** Asks for the trade password before an order. Names the account as the order's form does. */
export const askOrderPassword = (account: TradeParty): Promise<boolean> =>
  askTradePassword({ account, desc: `请输入${titleOfParty(account)(useAccountStore.getState())}的交易密码` });

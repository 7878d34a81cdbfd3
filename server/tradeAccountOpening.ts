import type { Context } from './context';
import type { Party, User } from './directory';
import { messageFeeds } from './messages';
import { TRADE_PASSWORD } from './seed';

/**
 * Creates a trade account with its own login and without a trade password. `data` has the values of its application.
 */
export function openTradeAccount(context: Context, user: User, data: Record<string, unknown>): Party {
  const number = context.directory.parties.filter(({ kind }) => kind === 'trade').length + 1;
  const code = String(800_100 + number);
  const party = context.directory.addParty({
    kind: 'trade',
    userId: user.id,
    partyId: `T${number}`,
    partyCode: `TRS${code}`,
    partyName: `trs${code}`,
    accountId: `A${code}`,
    accountName: `${code}-01`,
    password: TRADE_PASSWORD,
  });
  context.events.emit('tradeAccountOpened', party, data);
  context.log(`New trade account ${party.partyName}, password ${party.password}`);
  messageFeeds(context).add(user, `您的交易账户 ${party.partyName} 已开通，初始登录密码已发送至您的手机。`);
  return party;
}

/*
 * Keeps the customers' notifications in one list, newest first, and answers queries by filtering
 * it by user and category. The constructor fills it with past messages for user `U1`; `add` puts a
 * new one at the front and then calls `channels.notify`. `states` relies on that order to show the
 * latest message, so inserting anywhere else would change what it shows.
 */
import type { NotificationCategory, NotificationState } from '@/services/http/api/notifications';
import { areaState, type Context } from './context';
import type { User } from './directory';

interface Message {
  id: string;
  userId: string;
  category: NotificationCategory;
  message: string;
  createdAt: string;
  read: boolean;
}

const CATEGORIES: NotificationCategory[] = ['APP_SYSTEM', 'INFO', 'STOCK'];
const HOUR_MS = 3600_000;

/** What customers hear when the back office has approved something. */
export const APPROVED = {
  deposit: '您有一笔入金申请已审核通过，资金已到账，请在资金流水中查看。',
  withdrawal: '您的出金申请已处理完成，预计 1 至 3 个工作日到账。',
  exchange: '您的换汇申请已完成，请在资金流水中查看。',
  bankCard: '您绑定的银行卡已通过审核，可用于出入金。',
};

/** Newest first; the first three are unread. */
const SEEDED: [hoursAgo: number, category: NotificationCategory, message: string][] = [
  [1, 'APP_SYSTEM', '您的交易账户 trs800103 合约即将到期，系统正在进行结算，结算期间暂停交易。'],
  [3, 'STOCK', '您自选的标的今日振幅较大，请注意控制风险。'],
  [5, 'APP_SYSTEM', APPROVED.deposit],
  [20, 'INFO', '沪深市场将于下周一恢复正常交易，请提前做好资金安排。'],
  [26, 'APP_SYSTEM', '您的账号于昨日在新设备上登录。如非本人操作，请立即修改密码。'],
  [50, 'APP_SYSTEM', '系统将于本周六 02:00 至 06:00 进行维护，期间部分功能暂停使用。'],
  [75, 'APP_SYSTEM', APPROVED.exchange],
  [98, 'APP_SYSTEM', APPROVED.withdrawal],
  [146, 'APP_SYSTEM', '您的期权合约将于近期到期，请关注到期结算安排。'],
  [170, 'APP_SYSTEM', '您提交的额度调整申请已审核通过。'],
  [220, 'APP_SYSTEM', APPROVED.bankCard],
  [300, 'APP_SYSTEM', '您的风险测评结果为 C4（积极型），有效期一年。'],
  [420, 'APP_SYSTEM', '您的交易账户已开通，欢迎使用收益互换与场外期权服务。'],
  [430, 'APP_SYSTEM', '您的资金账号已开立成功。'],
];

class MessageFeeds {
  private messages: Message[];

  constructor(private context: Context) {
    const { clock } = context;
    // Ids count down as the messages get older: 14 seeds give `M14` for the newest and `M1` for
    // the oldest, so the first one added becomes `M15`.
    this.messages = SEEDED.map(([hoursAgo, category, message], index) => ({
      id: `M${SEEDED.length - index}`,
      userId: 'U1',
      category,
      message,
      createdAt: clock.dateTime(clock.now() - hoursAgo * HOUR_MS),
      read: index > 2,
    }));
  }

  of(user: User, category: NotificationCategory) {
    return this.messages.filter((message) => message.userId === user.id && message.category === category);
  }

  /**
   * One row for each category with messages. "APP_SYSTEM" is always there and first: its count is shown as the badge.
   */
  states(user: User): NotificationState[] {
    // For `U1` at the start this gives APP_SYSTEM, INFO and STOCK with 2, 0 and 1 unread. A user
    // without messages still gets the APP_SYSTEM row, with a count of 0.
    return CATEGORIES.filter((category) => category === 'APP_SYSTEM' || this.of(user, category).length > 0).map(
      (category) => {
        const messages = this.of(user, category);
        // The first match is the newest. With no messages the defaults give empty texts instead of
        // undefined.
        const { id = '', message = '', createdAt = '' } = messages[0] ?? {};
        return {
          id: `${user.id}-${category}`,
          category,
          unreadCount: messages.filter(({ read }) => !read).length,
          lastNotification: { id, message, createdAt, messageCategory: category },
        };
      },
    );
  }

  /** Sends no event, since the app would respond with another "read". */
  markRead(user: User, category?: NotificationCategory) {
    // Without a category, this covers the user's messages in all categories.
    for (const message of this.messages) {
      if (message.userId === user.id && (!category || message.category === category)) message.read = true;
    }
  }

  add(user: User, message: string, category: NotificationCategory = 'APP_SYSTEM') {
    const { clock, channels } = this.context;
    // The length works as a unique number because messages are never removed from the list.
    const id = `M${this.messages.length + 1}`;
    // Stored before the notification, so an app that loads its messages in response finds this
    // one.
    this.messages.unshift({ id, userId: user.id, category, message, createdAt: clock.dateTime(), read: false });
    channels.notify(user);
  }
}

/** The customer's messages under "我的消息". `messageFeeds(context).add(user, text)` sends one. */
export const messageFeeds = areaState((context) => new MessageFeeds(context));

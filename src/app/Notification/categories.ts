import type { IconName } from '@/components/Icon';
import type { NotificationCategory, NotificationState } from '@/services/http/api/notifications';

/** Partial, since the server may send categories that this app doesn't know. */
const looks: Partial<Record<string, { label: string; icon: IconName }>> = {
  APP_SYSTEM: { label: '系统消息', icon: 'bell' },
  INFO: { label: '消息', icon: 'file' },
  STOCK: { label: '消息', icon: 'message' },
};

export const lookOf = (category: NotificationCategory) => looks[category] ?? { label: '消息', icon: 'info-circle' };

/** Shown in the list when there are no messages. */
export const noMessages: NotificationState = { id: 'default_app_system', category: 'APP_SYSTEM', unreadCount: 0 };

import { MANAGER } from '@/services/transport/paths';
import type { Id } from '@/utils/id';
import { orEmpty, post, postFixed } from './endpoint';
import { type BackOfficePage, EMPTY_PAGE } from './records';

export type NotificationCategory = 'APP_SYSTEM' | 'INFO' | 'STOCK';

export interface NotificationState {
  id?: Id;
  category: NotificationCategory;
  unreadCount: number;
  lastNotification?: { id: Id; message: string; createdAt: string; messageCategory: string };
}

export interface NotificationMessage {
  id: Id;
  message: string;
  createdAt: string;
}

/** One state per category, "APP_SYSTEM" first. */
export const getStatesApi = postFixed<NotificationState[]>(`${MANAGER}/notification/get-states/APP`);
export const markNotificationAsReadApi = post<NotificationCategory>(
  `${MANAGER}/notification/read`,
  'capital',
  (category) => ({ body: { category } }),
);
export const markAllNotificationsAsReadApi = postFixed(`${MANAGER}/notification/read-all`);
export const notificationDetailListApi = orEmpty(
  post<{ msgCategory: NotificationCategory; page: number; pageSize: number }, BackOfficePage<NotificationMessage>>(
    `${MANAGER}/notification/list-paged`,
    'capital',
    (query) => ({ body: { recipientType: 'APP', ...query } }),
  ),
  EMPTY_PAGE,
);

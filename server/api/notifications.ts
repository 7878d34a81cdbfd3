/*
 * Serves the signed-in user's notifications: their states, marking them as read and paged lists by
 * category. The routes hold no data of their own and work on the feeds behind `messageFeeds`,
 * which other areas fill.
 */
import type { NotificationCategory } from '@/services/http/api/notifications';
import { messageFeeds } from '../messages';
import { page } from '../page';
import { MANAGER } from '../paths';
import { type Area, post } from '../route';

const NOTIFICATION = `${MANAGER}/notification`;

/**
 * Both read routes call `markRead`, one with a category and one without. The list is cut down to
 * three fields per message before paging, so other fields do not reach the client.
 */
export const notifications: Area = {
  routes: [
    post('capital', `${NOTIFICATION}/get-states/APP`, ({ context, user }) => messageFeeds(context).states(user)),
    post<{ category: NotificationCategory }>('capital', `${NOTIFICATION}/read`, ({ context, user, body }) =>
      messageFeeds(context).markRead(user, body.category),
    ),
    post('capital', `${NOTIFICATION}/read-all`, ({ context, user }) => messageFeeds(context).markRead(user)),
    post<{ msgCategory: NotificationCategory; page: number; pageSize: number }>(
      'capital',
      `${NOTIFICATION}/list-paged`,
      ({ context, user, body }) =>
        page(
          messageFeeds(context)
            .of(user, body.msgCategory)
            .map(({ id, message, createdAt }) => ({ id, message, createdAt })),
          body,
        ),
    ),
  ],
};

import { create } from 'zustand';
import { getStatesApi, type NotificationState } from '@/services/http/api/notifications';
import { latestOnly } from '@/services/http/latestOnly';
import type { QuietRequest } from '@/services/http/types';
import type { GapCause } from '@/services/realtime/channel';
import { socketReporter } from '@/services/realtime/socketReports';
import { webSocketManager } from '@/services/realtime/webSocketManager';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { removerOf } from '@/utils/removerOf';
import type { Remover } from '@/utils/types';
import { news } from './news';

/** The user's notifications by category, as last loaded. The unread count is in the global store. */
export const useNotificationStore = create(() => ({
  notificationTypeList: [] as NotificationState[],
  /** False until the first response; an empty list then doesn't mean that there are no messages. */
  isListReady: false,
}));

/** When the user name is missing for longer, an error is reported, and the notifications are loaded without it. */
const USERNAME_LIMIT_MS = 3000;

const loadStates = latestOnly((request: QuietRequest, options) => getStatesApi({ ...options, ...request }));

let running = 0;

/** Resolves to nothing after a failure, when the old notifications stay, and when a later call has replaced this one. */
export async function refreshNotifications({ isQuiet }: QuietRequest = {}): Promise<NotificationState[] | undefined> {
  running += 1;
  const result = await loadStates({ isQuiet });
  running -= 1;
  const states = result?.isEmpty ? [] : result?.data;
  if (!Array.isArray(states)) return undefined;
  showStates(states);
  return states;
}

/** What tells the newest notification of each category from an earlier one. */
const newestOf = (states: NotificationState[]): string[] =>
  states.flatMap(({ category, unreadCount, lastNotification }) => {
    const newest = lastNotification?.id || lastNotification?.createdAt || unreadCount;
    return newest ? [`${category} ${newest}`] : [];
  });

function showStates(notificationTypeList: NotificationState[]): void {
  const ofSystem = notificationTypeList.find(({ category }) => category === 'APP_SYSTEM') ?? notificationTypeList[0];
  useNotificationStore.setState({ notificationTypeList, isListReady: true });
  useGlobalStore.getState().setUnreadCount({ byType: { APP_SYSTEM: ofSystem?.unreadCount ?? 0 } });
}

/** Keeps the notifications up to date while a user is logged in, and clears them at the end of the login. */
export function followNotifications(): Remover {
  let user: string | undefined;
  let stop: Remover | undefined;
  const update = () => {
    const { username } = useAppStore.getState().userInfo;
    const present = useGlobalStore.getState().loginStatus ? (username ?? '') : undefined;
    if (present === user) return;
    const isNamedNow = user === '' && present !== undefined; // the notifications loaded without a name are theirs, too
    user = present;
    stop?.();
    if (!isNamedNow) clear();
    if (user === undefined) stop = undefined;
    else stop = user ? listen(user) : expectUsername();
  };
  update();
  return removerOf([useGlobalStore.subscribe(update), useAppStore.subscribe(update), () => stop?.(), clear]);
}

function clear(): void {
  loadStates.abort();
  showStates([]);
  useNotificationStore.setState({ isListReady: false });
}

function listen(username: string): Remover {
  let isOver = false;
  /** The newest notifications at the latest frame. */
  let known: string[] | undefined;
  const refresh = async () => {
    const states = await refreshNotifications({ isQuiet: true });
    known ??= states && newestOf(states);
  };
  const connected = (cause: GapCause) => {
    const data = { ws_channel: 'notification' };
    socketReporter.addBreadcrumb({ message: '通知 WebSocket 已连接', level: 'info', data });
    // A running load may have caused the renewal. Aborted, it couldn't report that a new token didn't help, and the next
    // one would renew it again.
    if (cause !== 'renewed' || running === 0) void refresh();
  };
  /** A frame may also be a mere sign of life. Only if the notifications say so is there no news. */
  const findNews = async () => {
    const states = await refreshNotifications({ isQuiet: true });
    const newest = states && newestOf(states);
    const isNews = !newest || newest.some((one) => !known?.includes(one));
    known = newest ?? known;
    if (isNews && !isOver) news.emit({ topic: 'LATER' }); // most are about money, cards and applications
  };
  let search: Promise<void> | undefined;
  let isNextDue = false;
  /** Frames can come faster than the answers: none may abort the load of the one before. */
  const frameArrived = async () => {
    if (isNextDue) return;
    isNextDue = true;
    await Promise.allSettled([search]);
    isNextDue = false;
    if (!isOver) search = findNews();
  };
  const unsubscribe = webSocketManager.subscribe('notification', { username }, frameArrived, connected);
  void refresh();
  return () => {
    isOver = true;
    unsubscribe();
  };
}

/**
 * Waits for the user name, which comes with the profile, a moment after the login. Only the live channel needs it: if it
 * is missing, the notifications are loaded all the same.
 */
function expectUsername(): Remover {
  const timer = setTimeout(() => {
    void refreshNotifications({ isQuiet: true });
    const data = { ws_channel: 'notification', phase: 'token_username' };
    socketReporter.addBreadcrumb({ message: '通知 WebSocket：凭据暂不可用（重试已达上限）', level: 'error', data });
    socketReporter.captureException(new Error('通知 WebSocket：token 或用户名多次不可用'), {
      dedupeKey: 'notification:auth_exhausted',
      fingerprint: ['ws', 'notification', 'auth_params'],
      tags: { ws_channel: 'notification', notification_ws: 'auth_params' },
    });
  }, USERNAME_LIMIT_MS);
  return () => clearTimeout(timer);
}

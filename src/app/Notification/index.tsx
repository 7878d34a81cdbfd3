/*
 * Lists the notification categories with their last message, its age and the unread count. The
 * rows come from the notification store, which is refreshed on focus, after a category was marked
 * as read and after clearing everything. Pressing a row opens its messages first and tells the
 * server afterwards. One clock value, held by the screen, is passed to each row, so all ages are
 * measured from the same moment.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native';
import { BadgeIcon } from '@/components/BadgeIcon';
import { customAlert } from '@/components/CustomAlert';
import { CustomHeader } from '@/components/CustomHeader';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useOnForeground } from '@/components/hooks/useOnForeground';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Toast } from '@/components/Toast';
import { goToCommonScreen } from '@/navigation/goTo';
import {
  markAllNotificationsAsReadApi,
  markNotificationAsReadApi,
  type NotificationState,
} from '@/services/http/api/notifications';
import { useGlobalStore } from '@/stores/global';
import { refreshNotifications, useNotificationStore } from '@/stores/realtime/notifications';
import { usePoll } from '@/stores/realtime/usePoll';
import { idText } from '@/utils/id';
import { formatRelativeTime } from '@/utils/relativeTime';
import { lookOf, noMessages } from './categories';
import { NotificationDetailScreen } from './NotificationDetailScreen';

/** The user's messages by category. */
export function NotificationScreen() {
  const colors = useGlobalStore((state) => state.colors);
  // The list shows these in reverse from a copy, since reverse() changes an array in place and
  // this one belongs to the store. When there are none, the single row noMessages takes their
  // place and can be opened like the others. A row's key is its id, else its category, else its
  // index.
  const states = useNotificationStore((state) => state.notificationTypeList);
  const openCategory = useOpenCategory();
  const now = useNow();
  useOnFocus(() => void refreshNotifications());
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader
        isBack
        leftComponent="我的消息"
        rightComponent={
          <View aria-label="清空通知">
            <Icon name="clear" size={20} color={colors.textSecondary} />
          </View>
        }
        onRightPress={confirmReadAll}
      />
      <FlatList
        data={states.length > 0 ? [...states].reverse() : [noMessages]}
        keyExtractor={(state, index) => idText(state.id) || state.category || `notification-${index}`}
        renderItem={({ item }) => <CategoryRow state={item} now={now} onPress={() => openCategory(item)} />}
        contentContainerStyle={styles.list}
      />
    </View>
  );
}

/** The present time, for texts such as "5分钟前". */
function useNow(): number {
  // Date.now is passed as a function, so React calls it for the first render only.
  const [now, setNow] = useState(Date.now);
  // Setting a new time renders the screen again, and with it the age in each row. Without this a
  // message would stay "刚刚" for as long as the screen is open.
  const update = () => setNow(Date.now());
  useOnFocus(update);
  useOnForeground(update);
  // Once a minute suits texts that count in minutes. Focus and foreground have their own updates
  // above, so a return after two hours doesn't have to wait for the next poll.
  usePoll({ id: 'message-times', intervalMs: 60_000, run: update });
  return now;
}

/** Opens the messages of a category and marks them as read. */
function useOpenCategory() {
  const navigation = useNavigation();
  // Navigates before it sends the request, so a slow server doesn't delay the page. A failed
  // request skips the refresh, and the row keeps its unread count until the next one.
  return ({ category }: NotificationState) => {
    // The element itself travels as a navigation parameter. React Navigation warns of this, as it
    // can't be serialized.
    const content = <NotificationDetailScreen category={category} />;
    // No scroll view around the content, because it brings its own scrolling list.
    goToCommonScreen(navigation, { title: lookOf(category).label, content, useScrollView: false });
    // Reload, since the user may return to the list before the server has marked them.
    void markNotificationAsReadApi(category).then(({ success }) => (success ? refreshNotifications() : undefined));
  };
}

/**
 * Asks first; only the button "确定" runs readAll, while "取消" has no action of its own.
 */
function confirmReadAll() {
  const readAll = async () => {
    // The result says whether a message is still needed, and only then does the toast below
    // appear.
    const { noToastShown } = await markAllNotificationsAsReadApi();
    if (noToastShown) Toast.fail('清空通知失败，请检查网络后重试');
    // Runs after a failure too, so that the list shows what the server really holds.
    await refreshNotifications();
  };
  void customAlert({
    title: '清空通知',
    content: '确定要清空所有通知吗？',
    buttons: [
      { text: '取消', style: 'cancel' },
      { text: '确定', style: 'primary', onPress: readAll },
    ],
  });
}

interface CategoryRowProps {
  state: NotificationState;
  now: number;
  onPress: () => void;
}

/**
 * Gets `now` from outside instead of reading the clock, which keeps the rows in step and lets the
 * screen decide when ages change.
 */
function CategoryRow({ state, now, onPress }: CategoryRowProps) {
  const colors = useGlobalStore((store) => store.colors);
  const quietColor = useQuietColor();
  // Tells two cases without a message apart: '暂无消息' once the list is ready, '--' while it isn't
  // known yet.
  const isListReady = useNotificationStore((store) => store.isListReady);
  // `lastNotification` may be missing, as in noMessages, hence the optional access below. The
  // badge shows only for a count above 0.
  const { category, unreadCount, lastNotification } = state;
  const { label, icon } = lookOf(category);
  const time = formatRelativeTime(lastNotification?.createdAt, now);
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, { backgroundColor: colors.background }, pressed && styles.faded]}
    >
      <View style={[styles.icon, { backgroundColor: colors.opacity5 }]}>
        <BadgeIcon
          name={icon}
          width={24}
          color={colors.text}
          showBadge={unreadCount > 0}
          badgeCount={unreadCount}
          badgePosition={{ top: -14, right: -14 }}
        />
      </View>
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text numberOfLines={1} style={[styles.label, { color: colors.text }]}>
            {label}
          </Text>
          <Text style={[styles.time, { color: quietColor }]}>{time}</Text>
        </View>
        <Text numberOfLines={1} style={[styles.message, { color: quietColor }]}>
          {lastNotification?.message || (isListReady ? '暂无消息' : '--')}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  list: { gap: 10, padding: 16 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 14, padding: 14, borderRadius: 12 },
  icon: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44, borderRadius: 22 },
  texts: { flex: 1, gap: 4 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { flex: 1, fontSize: 16, lineHeight: 22, fontWeight: '500' },
  time: { fontSize: 12, lineHeight: 18 },
  message: { fontSize: 13, lineHeight: 20 },
  faded: { opacity: 0.6 },
});

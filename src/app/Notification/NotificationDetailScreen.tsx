/*
 * Shows one category's messages as bubbles in a paged list. The notification store supplies only
 * the id of the latest message; a change of it reloads the list from the server. The first loaded
 * row in turn triggers the request that marks the category as read, so a message arriving while
 * the page is open is first fetched and then marked.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PagedList } from '@/components/PagedList';
import { readPage } from '@/components/PagedList/readers';
import { usePagedList } from '@/components/PagedList/usePagedList';
import { globalFont } from '@/components/styles';
import { RefreshControl } from '@/platform/RefreshControl';
import {
  markNotificationAsReadApi,
  type NotificationCategory,
  type NotificationMessage,
  notificationDetailListApi,
} from '@/services/http/api/notifications';
import { useGlobalStore } from '@/stores/global';
import { useNotificationStore } from '@/stores/realtime/notifications';
import { recordTime } from '@/utils/chinaTime';

/** The messages of one category, newest first. */
export function NotificationDetailScreen({ category }: { category: NotificationCategory }) {
  const messages = useMessages(category);
  const [isPulled, setPulled] = useState(false);
  // A pull calls the list's own loadMore. `isPulled` is kept apart from the list's state, so the
  // spinner turns for a pull only and not for other loading.
  const pull = async () => {
    setPulled(true);
    await messages.loadMore();
    setPulled(false);
  };
  return (
    <PagedList
      list={messages}
      emptyText="暂无消息"
      renderItem={({ item }) => <Message message={item} />}
      ItemSeparatorComponent={Line}
      refreshControl={<RefreshControl isExtra refreshing={isPulled} onRefresh={pull} />}
      contentContainerStyle={styles.list}
    />
  );
}

/** Reloads the list with every new message, and marks the shown messages as read. */
function useMessages(category: NotificationCategory) {
  // Selects just the id, so other changes in the store, such as an unread count, don't render the
  // page again. It is undefined while the category has no entry or no last message.
  const newestId = useNotificationStore(
    ({ notificationTypeList }) =>
      notificationTypeList.find((state) => state.category === category)?.lastNotification?.id,
  );
  // The category is part of the query, five messages make a page, and `reloadOn` ties the list to
  // the store. If the latest id goes from 7 to 8, the list reloads and row 0 becomes message 8.
  const messages = usePagedList({
    call: notificationDetailListApi,
    read: readPage,
    query: { msgCategory: category },
    pageSize: 5,
    idOf: (message: NotificationMessage) => message.id,
    reloadOn: newestId,
  });
  // Taken from the loaded rows rather than from the store, so that nothing is marked as read
  // before it is on the page. An empty list gives undefined and sends no request.
  const shownId = messages.rows[0]?.id;
  // Runs again only when the first row or the category changes; loading older messages leaves row
  // 0 alone and sends nothing.
  useEffect(() => {
    if (shownId !== undefined) void markNotificationAsReadApi(category);
  }, [category, shownId]);
  return messages;
}

/**
 * The second argument of recordTime is the raw time, or '--' when the message has none.
 */
function Message({ message: { message, createdAt } }: { message: NotificationMessage }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.message}>
      <Text style={[styles.time, globalFont.numberRegular, { color: colors.textSecondary }]}>
        {recordTime(createdAt, createdAt || '--')}
      </Text>
      <View style={[styles.bubble, { backgroundColor: colors.background }]}>
        <Text selectable style={[styles.text, { color: colors.text }]}>
          {message}
        </Text>
      </View>
    </View>
  );
}

function Line() {
  const color = useGlobalStore((state) => state.colors.border);
  return <View style={[styles.line, { backgroundColor: color }]} />;
}

const styles = StyleSheet.create({
  list: { padding: 16 },
  message: { gap: 10 },
  time: { fontSize: 12, lineHeight: 18, textAlign: 'center', opacity: 0.7 },
  bubble: {
    alignSelf: 'flex-start',
    maxWidth: '80%',
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: 12,
    borderTopLeftRadius: 4,
  },
  text: { fontSize: 15, lineHeight: 23 },
  line: { height: StyleSheet.hairlineWidth, marginVertical: 18, opacity: 0.1 },
});

/*
 * Lists the saved logins of one type in a sheet, with a button to use and one to delete each of
 * them. A table supplies the texts, the icon and the storage functions for the type, so the
 * component itself has no branches for phone, e-mail or trade accounts. Opening the sheet reads
 * the list. Deleting goes through a confirmation, then the storage, and finally the list in
 * memory.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon, type IconName } from '@/components/Icon';
import { LocalConfirmModal } from '@/components/LocalConfirmModal';
import { ScrollSheet } from '@/components/ScrollSheet';
import { Toast } from '@/components/Toast';
import {
  formatDisplayName,
  getEmailLoginHistory,
  getPhoneLoginHistory,
  getTrsLoginHistory,
  type LoginHistoryEntry,
  removeEmailLoginHistory,
  removePhoneLoginHistory,
  removeTrsLoginHistory,
  type SavedLoginType,
} from '@/services/credentials/savedLogins';
import { useGlobalStore } from '@/stores/global';
import { formatRelativeTime } from '@/utils/relativeTime';

export interface LoginHistorySelectorProps {
  visible: boolean;
  type: SavedLoginType;
  /** Trade accounts only: the login names to show. Saved logins of other accounts are hidden. */
  loginNames?: readonly string[];
  onSelect: (entry: LoginHistoryEntry) => void;
  onClose: () => void;
}

/**
 * A new saved login type needs an entry here, which the `Record` type enforces. Its `get` and
 * `remove` must belong to the same store, because the ids from one are passed to the other.
 */
const kinds: Record<
  SavedLoginType,
  {
    title: string;
    name: string;
    icon: IconName;
    get: () => Promise<LoginHistoryEntry[]>;
    /**
     * Resolves to false if the entry was not removed.
     */
    remove: (id: string) => Promise<boolean>;
  }
> = {
  phone: {
    title: '手机号密码本',
    name: '手机号登录',
    icon: 'phone',
    get: getPhoneLoginHistory,
    remove: removePhoneLoginHistory,
  },
  email: {
    title: '邮箱密码本',
    name: '邮箱登录',
    icon: 'mail',
    get: getEmailLoginHistory,
    remove: removeEmailLoginHistory,
  },
  trs: {
    title: '交易账户密码本',
    name: '交易账号登录',
    icon: 'team',
    get: getTrsLoginHistory,
    remove: removeTrsLoginHistory,
  },
};

/** The logins saved on this phone. The user can fill one in or delete it. */
export function LoginHistorySelector({ visible, type, loginNames, onSelect, onClose }: LoginHistorySelectorProps) {
  const { title, name, icon, get, remove } = kinds[type];
  // Undefined until the first read has finished. Neither rows nor the empty notice appear until
  // then, so the notice doesn't flash up while the list loads.
  const [entries, setEntries] = useState<LoginHistoryEntry[]>();
  // The entry that awaits confirmation; the dialog is open exactly while this is set.
  const [unwanted, setUnwanted] = useState<LoginHistoryEntry>();
  // Without `loginNames` the whole list is shown. An empty array hides every entry, which brings
  // up the empty notice.
  const shown = loginNames ? entries?.filter(({ value }) => loginNames.includes(value)) : entries;

  // An effect event sees the `get` of the current type without being a dependency of the effect.
  const load = useEffectEvent(async () => setEntries(await get()));
  // biome-ignore lint/correctness/useExhaustiveDependencies: each kind has its own list
  useEffect(() => {
    // Each opening reads the list again, so logins saved since the last time appear.
    if (visible) void load();
  }, [visible, type]);

  // Deletes from the storage first and touches the visible list after that succeeds. If it fails,
  // the row stays and the user can try again.
  const forget = async ({ id }: LoginHistoryEntry) => {
    if (!(await remove(id))) {
      Toast.fail('删除失败');
      return;
    }
    // Filters the latest list rather than the one from before the wait, as it may have been read
    // again in the meantime.
    setEntries((current) => current?.filter((entry) => entry.id !== id));
    Toast.info('删除成功');
  };

  return (
    <ScrollSheet visible={visible} title={title} onClose={onClose}>
      <View>
        {shown?.length === 0 && <NoEntries icon={icon} name={name} />}
        {shown?.map((entry) => (
          <HistoryRow
            key={entry.id}
            entry={entry}
            icon={icon}
            onLogin={() => {
              // The entry is handed over before the sheet closes, so the form is filled by the
              // time the sheet goes away.
              onSelect(entry);
              onClose();
            }}
            onClear={() => setUnwanted(entry)}
          />
        ))}
      </View>
      <LocalConfirmModal
        visible={unwanted !== undefined}
        config={
          unwanted && {
            title: '删除记录',
            message: `确定要删除【${formatDisplayName(unwanted)}】吗？`,
            confirmButtonText: '删除',
            cancelButtonText: '取消',
            // The callback holds this entry itself, so the deletion still has its target if
            // closing the dialog clears `unwanted` first.
            onConfirm: () => void forget(unwanted),
          }
        }
        onClose={() => setUnwanted(undefined)}
      />
    </ScrollSheet>
  );
}

interface HistoryRowProps {
  entry: LoginHistoryEntry;
  icon: IconName;
  onLogin: () => void;
  onClear: () => void;
}

/**
 * Draws one login with its name and the time of its last use. Both actions are left to the parent,
 * which asks for confirmation before it deletes.
 */
function HistoryRow({ entry, icon, onLogin, onClear }: HistoryRowProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View style={styles.row}>
      <View style={[styles.badge, { backgroundColor: colors.secondBackground }]}>
        <Icon name={icon} size={20} color={colors.textSecondary} />
      </View>
      <View style={styles.names}>
        <Text numberOfLines={1} style={[styles.name, { color: colors.text }]}>
          {formatDisplayName(entry)}
        </Text>
        <Text style={[styles.time, { color: quietColor }]}>{formatRelativeTime(entry.lastUsed)}</Text>
      </View>
      <Button title="登录" size="small" onPress={onLogin} />
      <Button title="清除" size="small" type="danger" onPress={onClear} />
    </View>
  );
}

/**
 * Also stands in when logins are saved but `loginNames` matches none of them.
 */
function NoEntries({ icon, name }: { icon: IconName; name: string }) {
  const color = useQuietColor();
  return (
    <View style={styles.empty}>
      <Icon name={icon} size={32} color={color} />
      <Text style={[styles.emptyText, { color }]}>暂无保存的{name}记录</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 10 },
  badge: { alignItems: 'center', justifyContent: 'center', width: 40, height: 40, borderRadius: 20 },
  names: { flex: 1, gap: 2 },
  name: { fontSize: 15, lineHeight: 21 },
  time: { fontSize: 12, lineHeight: 17 },
  empty: { alignItems: 'center', gap: 12, paddingVertical: 48 },
  emptyText: { fontSize: 14 },
});

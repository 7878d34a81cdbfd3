/*
 * Shows the stored keys in a narrow left column and the value of the selected key on the right.
 * `useStoredValues` owns the loading, selecting and removing; this code turns its state into views
 * and its results into toasts. A press on a key goes through `toggle`, which loads the value or,
 * for the key already selected, clears the selection. While data is still undefined, a loading
 * text stands in for it.
 */
import { FlatList, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { copyToClipboard } from '@/components/copyToClipboard';
import { Icon, type IconName } from '@/components/Icon';
import { Toast } from '@/components/Toast';
import { useGlobalStore } from '@/stores/global';
import { useStoredValues } from './useStoredValues';

/** Lists everything that the app has stored on this phone. */
export function StorageTab() {
  // `keys` is undefined until the first load succeeds, which differs from an empty list: the first
  // shows the loading hint, the second the "no data" hint. Likewise `selected.text` is undefined
  // while the value is being read, and the copy button then does nothing.
  const { keys, selected, toggle, reloadKeys, reloadValue, remove } = useStoredValues();
  const colors = useGlobalStore((state) => state.colors);
  // Builds a press handler from a reload function. The toast waits for the reload to finish, so it
  // doesn't appear while the old data is still on screen.
  const refresh = (reload: () => Promise<void>) => async () => {
    await reload();
    Toast.success('刷新成功');
  };
  // `remove` rejects on failure, and the button discards the returned promise, so the error has to
  // be caught here. After a success the hook selects the first remaining key by itself.
  const removeSelected = async () => {
    try {
      await remove();
      Toast.success('删除成功');
    } catch (error) {
      console.error('A stored value could not be removed:', error);
      Toast.fail('删除失败');
    }
  };
  // The list gets `selected` as `extraData` because FlatList re-renders its rows only when its
  // props change, and `keys` stays the same when the selection moves. Without it the highlight
  // could remain on the old key.
  return (
    <View style={styles.columns}>
      <View style={[styles.keys, { borderRightColor: colors.border }]}>
        <View style={[styles.header, { borderBottomColor: colors.border }]}>
          <Text style={[styles.title, { color: colors.text }]}>{`Keys (${keys?.length ?? 0})`}</Text>
          <IconButton icon="refresh" label="刷新全部" onPress={refresh(reloadKeys)} />
        </View>
        <FlatList
          data={keys}
          extraData={selected}
          keyExtractor={(key) => key}
          renderItem={({ item: key }) => <KeyRow name={key} isSelected={key === selected?.key} onPress={toggle} />}
          ListEmptyComponent={<Hint text={keys ? '暂无数据' : '加载中...'} />}
        />
      </View>
      {selected ? (
        <View style={styles.value}>
          <View style={[styles.header, { borderBottomColor: colors.border }]}>
            <Text numberOfLines={1} style={[styles.title, { color: colors.text }]}>
              {selected.key}
            </Text>
            <IconButton icon="delete" label="删除" onPress={removeSelected} />
            <IconButton icon="copy" label="复制" onPress={() => selected.text && copyToClipboard(selected.text)} />
            <IconButton icon="refresh" label="刷新" onPress={refresh(reloadValue)} />
          </View>
          <ScrollView contentContainerStyle={styles.text}>
            <Text style={[styles.code, { color: colors.textSecondary }]}>{selected.text ?? '加载中...'}</Text>
          </ScrollView>
        </View>
      ) : (
        <View style={styles.value}>
          <Hint text="请选择一个 Key 查看详情" />
        </View>
      )}
    </View>
  );
}

/**
 * Passes its own name to `onPress`, so all rows can share the one `toggle` function and need no
 * closure from the list.
 */
function KeyRow({ name, isSelected, onPress }: { name: string; isSelected: boolean; onPress: (key: string) => void }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => onPress(name)}
      style={[styles.key, isSelected && { backgroundColor: colors.primary }]}
    >
      <Text numberOfLines={2} style={[styles.code, { color: isSelected ? '#fff' : colors.textSecondary }]}>
        {name}
      </Text>
    </Pressable>
  );
}

/**
 * The label is the only name a screen reader gets, since the button contains just an icon. The
 * result of `onPress` is discarded: an async handler must deal with its own errors.
 */
function IconButton({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => unknown }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable accessibilityRole="button" accessibilityLabel={label} hitSlop={8} onPress={() => void onPress()}>
      <Icon name={icon} size={16} color={colors.textSecondary} />
    </Pressable>
  );
}

/**
 * Serves both the empty key list and the value column when no key is selected.
 */
function Hint({ text }: { text: string }) {
  const color = useGlobalStore((state) => state.colors.textTertiary);
  return <Text style={[styles.hint, { color }]}>{text}</Text>;
}

const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row' },
  keys: { width: 130, borderRightWidth: StyleSheet.hairlineWidth },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    height: 40,
    paddingHorizontal: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: { flex: 1, fontSize: 13, fontWeight: '600' },
  key: { paddingHorizontal: 10, paddingVertical: 8 },
  value: { flex: 1 },
  text: { padding: 10 },
  code: { fontSize: 12, lineHeight: 17 },
  hint: { paddingHorizontal: 12, paddingVertical: 32, fontSize: 13, textAlign: 'center' },
});

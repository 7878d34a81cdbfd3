/*
 * Lays out the debug sheet: size warning, tab bar, content of the selected tab and actions at the
 * bottom. Tab and filter are controlled from outside: they arrive in `view`, and each change
 * leaves through `onChange` as a complete new view. Only the selected tab is mounted, so local
 * state of a tab, such as the key chosen in the storage tab, is lost on switching. One scroll ref
 * is shared between the bottom actions and the console and network tabs.
 */
import { useRef } from 'react';
import { Pressable, type ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Env } from '@/app/Env';
import { Icon } from '@/components/Icon';
import { Sheet } from '@/components/Sheet';
import { useGlobalStore } from '@/stores/global';
import { BottomActions } from './BottomActions';
import { ConsoleTab } from './ConsoleTab';
import { NetworkTab } from './NetworkTab';
import { SizeWarning } from './SizeWarning';
import { SocketTab } from './SocketTab';
import { StorageTab } from './StorageTab';
import { type PanelView, tabs } from './view';

interface PanelProps {
  visible: boolean;
  view: PanelView;
  /**
   * Takes the whole view, not a patch. Callers spread the old one first; otherwise changing the
   * tab would drop the filter, and the other way round.
   */
  onChange: (view: PanelView) => void;
  /** Closes the panel and keeps tab and filter; `onHide` resets them. */
  onClose: () => void;
  onHide: () => void;
}

export function Panel({ visible, view, onChange, onClose, onHide }: PanelProps) {
  // Read through the hook so that the sheet follows rotation and window resizing. A window height
  // of 800 gives a sheet of 680.
  const { height } = useWindowDimensions();
  // Null while the socket, env or storage tab is shown, because none of them receives it. Code
  // that uses it must allow for that.
  const list = useRef<ScrollView>(null);
  const { tab, filter } = view;
  return (
    <Sheet visible={visible} onClose={onClose} style={{ height: height * 0.85 }}>
      <SizeWarning />
      <TabBar active={tab} onChange={(next) => onChange({ ...view, tab: next })} />
      <View style={styles.content}>
        {tab === 'console' && (
          <ConsoleTab list={list} filter={filter} onChange={(next) => onChange({ ...view, filter: next })} />
        )}
        {tab === 'network' && <NetworkTab list={list} />}
        {tab === 'socket' && <SocketTab />}
        {tab === 'env' && <Env simple />}
        {tab === 'storage' && <StorageTab />}
      </View>
      <BottomActions tab={tab} list={list} onHide={onHide} />
    </Sheet>
  );
}

/**
 * The buttons follow the key order of `tabs`, so reordering that object reorders the bar. Every
 * tab has a 2-wide bottom border that is transparent unless selected; selecting one therefore
 * changes a colour and doesn't shift the layout.
 */
function TabBar({ active, onChange }: { active: PanelView['tab']; onChange: (tab: PanelView['tab']) => void }) {
  const colors = useGlobalStore((state) => state.colors);
  const toggleTheme = useGlobalStore((state) => state.toggleTheme);
  return (
    <View role="tablist" style={[styles.tabBar, { borderBottomColor: colors.border }]}>
      {(Object.keys(tabs) as PanelView['tab'][]).map((tab) => (
        <Pressable
          key={tab}
          role="tab"
          aria-selected={tab === active}
          hitSlop={{ top: 20, bottom: 20, left: 12, right: 12 }}
          onPress={() => onChange(tab)}
          style={[styles.tab, tab === active && { borderBottomColor: colors.primary }]}
        >
          <Text style={[styles.label, { color: tab === active ? colors.text : colors.textSecondary }]}>
            {tabs[tab]}
          </Text>
        </Pressable>
      ))}
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="切换主题"
        hitSlop={8}
        onPress={() => void toggleTheme()}
        style={[styles.theme, { backgroundColor: colors.componentGrayBg }]}
      >
        <Icon name="palette" size={16} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1 },
  tabBar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 20,
    paddingHorizontal: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  tab: { paddingTop: 16, paddingBottom: 10, borderBottomWidth: 2, borderBottomColor: 'transparent' },
  label: { lineHeight: 20 },
  theme: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 30,
    height: 30,
    marginLeft: 'auto',
    borderRadius: 15,
  },
});

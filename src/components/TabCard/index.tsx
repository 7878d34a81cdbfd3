import type { ReactNode } from 'react';
import { Animated, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { Chip } from '@/components/Chip';
import { FormTab } from '@/components/FormTab';
import { useEntrance } from '@/components/hooks/useEntrance';
import { Icon } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';

interface TabCardProps<Key extends string> {
  tabs: readonly { key: Key; title: string }[];
  activeKey: Key;
  onChange: (key: Key) => void;
  /** Small chips, or titles with the selected one underlined. */
  look?: 'chips' | 'titles';
  /** Adds an arrow after the tabs, which opens a page with the complete list of the selected tab. */
  onShowAll?: () => void;
  /** Renders the content of the selected tab; the others aren't mounted. */
  children: ReactNode;
}

/** A card with tabs. */
export function TabCard<Key extends string>({
  tabs,
  activeKey,
  onChange,
  look = 'titles',
  onShowAll,
  children,
}: TabCardProps<Key>) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      <View style={styles.header}>
        <ScrollView
          horizontal
          nestedScrollEnabled
          showsHorizontalScrollIndicator={false}
          accessibilityRole="tablist"
          contentContainerStyle={styles.tabs}
        >
          {tabs.map(({ key, title }) => {
            const tab = { title, isSelected: key === activeKey, onPress: () => onChange(key) };
            return look === 'chips' ? <Chip key={key} {...tab} /> : <FormTab key={key} {...tab} />;
          })}
        </ScrollView>
        {onShowAll && (
          <Pressable
            accessibilityRole="button"
            aria-label="查看全部"
            hitSlop={{ left: 4 }}
            style={styles.all}
            onPress={onShowAll}
          >
            <Icon name="chevron-thin-right" size={14} color={colors.textTertiary} />
          </Pressable>
        )}
      </View>
      <Scene key={activeKey}>{children}</Scene>
    </View>
  );
}

/** Fades in when another tab is selected. */
function Scene({ children }: { children: ReactNode }) {
  const opacity = useEntrance(150);
  return <Animated.View style={{ opacity }}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  card: { borderRadius: 8, overflow: 'hidden' },
  header: { flexDirection: 'row', alignItems: 'center' },
  tabs: { alignItems: 'center', gap: 6, minHeight: 44, paddingLeft: 10 },
  all: { paddingLeft: 10, paddingRight: 16, paddingVertical: 15 },
});

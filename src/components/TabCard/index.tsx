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
  /** Small chips, or titles with a line under the chosen one. */
  look?: 'chips' | 'titles';
  /** Adds an arrow at the end of the tabs, for the page that shows all of the chosen tab. */
  onShowAll?: () => void;
  /** The content of the chosen tab; only this one exists. */
  children: ReactNode;
}

/** A card with several contents, of which the tabs at its top choose one. */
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

/** Fades in whenever another tab is chosen. */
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

import { type ReactNode, useEffect, useState } from 'react';
import {
  Animated,
  type LayoutRectangle,
  Platform,
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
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
  /** An element of its own after the tabs. */
  headerExtra?: ReactNode;
  /** False: another tab is shown at once. */
  animationEnabled?: boolean;
  style?: StyleProp<ViewStyle>;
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
  headerExtra,
  animationEnabled = true,
  style,
  children,
}: TabCardProps<Key>) {
  const colors = useGlobalStore((state) => state.colors);
  const [frames, setFrames] = useState<Partial<Record<string, LayoutRectangle>>>({});
  const laidOut = (key: Key, frame: LayoutRectangle) => {
    if (frame.width > 0) setFrames((known) => ({ ...known, [key]: frame })); // 0 in a browser while the page is covered
  };
  const front = look === 'titles' ? frames[activeKey] : undefined;
  return (
    <View style={[styles.card, { backgroundColor: colors.background }, style]}>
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
            if (look === 'chips') return <Chip key={key} {...tab} />;
            return (
              <View key={key} onLayout={({ nativeEvent }) => laidOut(key, nativeEvent.layout)}>
                <FormTab {...tab} hasLine={false} />
              </View>
            );
          })}
          {front && <SlidingLine left={front.x + front.width / 2 - LINE_WIDTH / 2} isAnimated={animationEnabled} />}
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
        {headerExtra}
      </View>
      {animationEnabled ? <Scene key={activeKey}>{children}</Scene> : children}
    </View>
  );
}

const LINE_WIDTH = 20;

/** Below the selected title; it follows the selection. */
function SlidingLine({ left, isAnimated }: { left: number; isAnimated: boolean }) {
  const backgroundColor = useGlobalStore((state) => state.colors.primary);
  const [place] = useState(() => new Animated.Value(left));
  useEffect(() => {
    const duration = isAnimated ? 200 : 0;
    Animated.timing(place, { toValue: left, duration, useNativeDriver: Platform.OS !== 'web' }).start();
  }, [place, left, isAnimated]);
  return <Animated.View style={[styles.line, { backgroundColor, transform: [{ translateX: place }] }]} />;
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
  line: { position: 'absolute', left: 0, bottom: 8, width: LINE_WIDTH, height: 2, borderRadius: 1 },
  all: { paddingLeft: 10, paddingRight: 16, paddingVertical: 15 },
});

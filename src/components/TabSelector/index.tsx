/*
 * Lays out a row of text tabs and marks the active one by colour, size, weight and a line. It
 * keeps no selection: a press reports the key, and the mark moves once the caller passes it back
 * as `activeTab`.
 */
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

interface TabSelectorProps<Key extends string> {
  /** The suffix, such as a count, is shown smaller after the label. */
  tabs: readonly { key: Key; label: string; labelSuffix?: string }[];
  /**
   * If it matches no tab, none is marked.
   */
  activeTab: Key;
  onTabChange: (key: Key) => void;
  /**
   * The touch areas reach 8 to each side, so at the default of 16 neighbours just meet; with a
   * smaller gap they overlap.
   */
  tabGap?: number;
  style?: StyleProp<ViewStyle>;
}

/** Text tabs above a section of a page. */
export function TabSelector<Key extends string>({
  tabs,
  activeTab,
  onTabChange,
  tabGap = 16,
  style,
}: TabSelectorProps<Key>) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View accessibilityRole="tablist" style={[styles.tabs, { gap: tabGap }, style]}>
      {tabs.map(({ key, label, labelSuffix }) => {
        const isActive = key === activeTab;
        const color = isActive ? colors.text : quietColor;
        return (
          <Pressable
            key={key}
            accessibilityRole="tab"
            aria-selected={isActive}
            hitSlop={{ top: 10, bottom: 10, left: 8, right: 8 }}
            style={({ pressed }) => [styles.tab, pressed && styles.pressed]}
            onPress={() => onTabChange(key)}
          >
            <Text style={[styles.label, isActive && styles.activeLabel, { color }]}>{label}</Text>
            {labelSuffix ? <Text style={[styles.suffix, { color }]}>{labelSuffix}</Text> : null}
            {isActive && <View style={[styles.line, { backgroundColor: colors.primary }]} />}
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The active label is larger but has the same line height, so selecting a tab doesn't change the
 * height of the row. The padding below the label makes room for the line, which spans the middle
 * 60%: under a tab 80 wide, from 16 to 64.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', alignItems: 'flex-end' },
  tab: { flexDirection: 'row', alignItems: 'baseline', gap: 6, paddingBottom: 6 },
  pressed: { opacity: 0.7 },
  label: { fontSize: 16, lineHeight: 24, fontWeight: '500' },
  activeLabel: { fontSize: 18, fontWeight: '700' },
  suffix: { fontSize: 13, lineHeight: 18 },
  line: { position: 'absolute', bottom: 0, left: '20%', right: '20%', height: 2, borderRadius: 1 },
});

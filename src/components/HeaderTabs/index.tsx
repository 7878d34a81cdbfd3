/*
 * Draws a row of equally wide tabs and one gradient line that slides below the active one. The
 * parent has the selection: a press only calls `onChange`, and the line moves once `activeIndex`
 * comes back changed. Its position is `activeIndex * tabWidth`, so the tabs must stay side by side
 * without gaps.
 */
import { useEffect, useState } from 'react';
import { Animated, Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { gradientBackground } from '@/platform/gradient';
import { useGlobalStore } from '@/stores/global';

interface HeaderTabsProps {
  /**
   * Also the keys of the tabs, so each title may occur only once.
   */
  titles: readonly string[];
  activeIndex: number;
  onChange: (index: number) => void;
  /** The width of each tab; the default suits two characters. */
  tabWidth?: number;
}

/** Tabs in the page header. */
export function HeaderTabs({ titles, activeIndex, onChange, tabWidth = 54 }: HeaderTabsProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Made once and kept across renders; it starts at the active tab, so the line doesn't slide in
  // when the header appears.
  const [place] = useState(() => new Animated.Value(activeIndex * tabWidth));
  useEffect(() => {
    // For index 2 and the default width the line goes to 2 * 54 = 108, the left edge of the third
    // tab, and is 54 - 26 = 28 wide.
    Animated.spring(place, {
      toValue: activeIndex * tabWidth,
      friction: 8,
      tension: 40,
      useNativeDriver: Platform.OS !== 'web',
    }).start();
  }, [place, activeIndex, tabWidth]);
  const line = gradientBackground('to right', colors.primary, 'transparent');

  return (
    <View accessibilityRole="tablist" style={styles.tabs}>
      {titles.map((title, index) => {
        const isActive = index === activeIndex;
        return (
          <Pressable
            key={title}
            accessibilityRole="tab"
            aria-selected={isActive}
            hitSlop={{ top: 8, bottom: 8 }}
            style={{ width: tabWidth }}
            onPress={() => onChange(index)}
          >
            <Text
              maxFontSizeMultiplier={1} // the width of each title is fixed, and there is room for only one line
              style={[isActive ? styles.active : styles.title, { color: isActive ? colors.text : colors.opacity40 }]}
            >
              {title}
            </Text>
          </Pressable>
        );
      })}
      <Animated.View style={[styles.line, line, { width: tabWidth - 26, transform: [{ translateX: place }] }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', alignItems: 'center', height: 40 },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '500' },
  active: { fontSize: 20, lineHeight: 26, fontWeight: '700' },
  line: { position: 'absolute', left: 0, bottom: 2, height: 4, borderRadius: 2 },
});

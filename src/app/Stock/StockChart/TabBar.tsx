/*
 * Draws the row of period tabs and the settings button. The chosen period lives in the chart
 * store: a press writes it there, and each tab compares its own value with it. Minute periods are
 * picked in a sheet, and whether that sheet is open is the only state kept here.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { OptionGrid } from '@/components/OptionGrid';
import { ScrollSheet } from '@/components/ScrollSheet';
import { Toast } from '@/components/Toast';
import { BASE_TAB_OPTIONS, isLineTab, MINUTE_TAB_OPTIONS } from '@/config/charts';
import { useChartStore } from '@/stores/chart';
import { useGlobalStore } from '@/stores/global';

/** Selects the chart's period. All minute candles share one tab with a menu. */
export function TabBar({ onOpenSettings }: { onOpenSettings: () => void }) {
  const colors = useGlobalStore((state) => state.colors);
  const activeKey = useChartStore((state) => state.activeKey);
  const setActiveKey = useChartStore((state) => state.setActiveKey);
  const [isMoreOpen, setMoreOpen] = useState(false);
  // Undefined unless a minute period is active. The last tab then says "更多" and is not marked;
  // otherwise it takes the label of the active minute period and is marked as chosen.
  const minutes = MINUTE_TAB_OPTIONS.find(({ value }) => value === activeKey);
  // Line charts have nothing to set. The button is faded but not disabled, so that a press can
  // still explain this with a toast.
  const hasNoSettings = isLineTab(activeKey);

  return (
    <View style={styles.row}>
      {BASE_TAB_OPTIONS.map(({ label, value }) => (
        <Tab key={value} label={label} chosen={value === activeKey} onPress={() => setActiveKey(value)} />
      ))}
      <Tab label={minutes?.label ?? '更多'} chosen={Boolean(minutes)} onPress={() => setMoreOpen(true)} hasMore />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="K线设置"
        hitSlop={{ top: 4, bottom: 4, left: 4, right: 10 }}
        onPress={() => (hasNoSettings ? Toast.info('当前无需配置') : onOpenSettings())}
        style={({ pressed }) => [styles.settings, (pressed || hasNoSettings) && styles.faded]}
      >
        <Icon name="setting" size={20} color={colors.textTertiary} />
      </Pressable>
      <ScrollSheet
        title="K线周期"
        visible={isMoreOpen}
        onClose={() => setMoreOpen(false)}
        modalStyles={{ bodyStyles: styles.sheet }}
      >
        <OptionGrid
          options={MINUTE_TAB_OPTIONS}
          isChosen={(value) => value === activeKey}
          fontSize={14}
          onPress={(value) => {
            // Closes the sheet on every press, even if the period pressed is already active.
            setMoreOpen(false);
            setActiveKey(value);
          }}
        />
      </ScrollSheet>
    </View>
  );
}

interface TabProps {
  label: string;
  chosen: boolean;
  onPress: () => void;
  /** The tab opens a menu. */
  hasMore?: boolean;
}

/**
 * One tab, with a short bar at the bottom if chosen and an arrow if it opens a menu.
 */
function Tab({ label, chosen, onPress, hasMore = false }: TabProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Colour of the labels that are not chosen; the chosen style comes later in the array and
  // overrides it.
  const quietColor = useQuietColor();
  return (
    <Pressable
      accessibilityRole="tab"
      aria-selected={chosen}
      onPress={onPress}
      style={[styles.tab, hasMore && styles.wideTab]}
    >
      <View style={styles.label}>
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={1.1} // seven tabs share the width
          style={[styles.text, { color: quietColor }, chosen && [styles.chosen, { color: colors.text }]]}
        >
          {label}
        </Text>
        {hasMore && <Icon name="chevron-thin-down" size={12} color={chosen ? colors.primary : colors.textTertiary} />}
      </View>
      {chosen && <View style={[styles.mark, { backgroundColor: colors.primary }]} />}
    </Pressable>
  );
}

/**
 * The menu tab is wider to make room for its arrow. With six plain tabs the shares add up to 7.3,
 * so 365 points give 50 to each of them and 65 to the menu tab. The mark is positioned absolutely
 * and the chosen text keeps the line height of 20, so choosing a tab doesn't move its label up or
 * down.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: 40 },
  tab: { flex: 1, height: '100%', alignItems: 'center', justifyContent: 'center' },
  wideTab: { flex: 1.3 },
  label: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  text: { fontSize: 14, lineHeight: 20 },
  chosen: { fontSize: 16, fontWeight: 'bold' },
  mark: { position: 'absolute', bottom: 4, width: 12, height: 2, borderRadius: 2 },
  settings: { width: 28, height: '100%', alignItems: 'flex-end', justifyContent: 'center' },
  faded: { opacity: 0.35 },
  sheet: { minHeight: 0, paddingBottom: 24 },
});

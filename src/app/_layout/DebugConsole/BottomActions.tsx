/*
 * Draws the row of buttons at the bottom of the debug console: clear, to the top, to the end, and
 * hide. The open tab decides which records are cleared and whether the first three buttons work at
 * all. Scrolling goes through a ref that the open tab's list fills.
 */
import type { RefObject } from 'react';
import { Pressable, type ScrollView, StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/components/Icon';
import { useDebugConsole } from '@/services/observability/debugConsole';
import { useGlobalStore } from '@/stores/global';
import type { PanelView } from './view';

interface BottomActionsProps {
  tab: PanelView['tab'];
  /** The scroll view of the open tab, if it has one. */
  list: RefObject<ScrollView | null>;
  onHide: () => void;
}

export function BottomActions({ tab, list, onHide }: BottomActionsProps) {
  // Read once per render without subscribing, so new log lines don't render this bar again.
  const { clearLogs, clearNetworkRequests } = useDebugConsole.getState();
  // This guards clearing as well: on any tab but the console the clear button is bound to the
  // network requests, so without it a tab without a list would delete them.
  const hasList = tab === 'console' || tab === 'network';
  return (
    <View style={styles.bar}>
      <Action
        icon="delete"
        label="清空"
        disabled={!hasList}
        onPress={tab === 'console' ? clearLogs : clearNetworkRequests}
      />
      <Action icon="arrow-up" label="顶部" disabled={!hasList} onPress={() => list.current?.scrollTo({ y: 0 })} />
      <Action icon="arrow-down" label="底部" disabled={!hasList} onPress={() => list.current?.scrollToEnd()} />
      <Action icon="chevron-thin-down" label="隐藏" onPress={onHide} />
    </View>
  );
}

interface ActionProps {
  icon: IconName;
  label: string;
  /**
   * Left out means enabled, as for the hide button, which works on every tab.
   */
  disabled?: boolean;
  onPress: () => void;
}

/**
 * A disabled action ignores presses and is dimmed in two ways: by a weaker text colour and by the
 * opacity of the whole button.
 */
function Action({ icon, label, disabled = false, onPress }: ActionProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      accessibilityRole="button"
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.action,
        { borderColor: colors.border },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <Icon name={icon} size={18} />
      <Text style={[styles.label, { color: disabled ? colors.textTertiary : colors.text }]}>{label}</Text>
    </Pressable>
  );
}

/**
 * Each action has `flex: 1`, so the four share the width equally whatever the length of their
 * labels.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
  action: {
    flex: 1,
    alignItems: 'center',
    gap: 2,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderLeftWidth: StyleSheet.hairlineWidth,
  },
  label: { fontSize: 12 },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.3 },
});

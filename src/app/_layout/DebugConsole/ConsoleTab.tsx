/*
 * Shows the logs of the debug console with filters for level and text. The logs come from the
 * store, while the filter belongs to the parent: each control hands back a whole new filter, and
 * the list is derived from both on every render. The list follows its newest line, and a press
 * copies one entry or all that are shown.
 */
import { type RefObject, useEffect } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { copyToClipboard } from '@/components/copyToClipboard';
import { Icon } from '@/components/Icon';
import { TextField } from '@/components/TextField';
import { type ConsoleLogEntry, type ConsoleLogType, useDebugConsole } from '@/services/observability/debugConsole';
import { useGlobalStore } from '@/stores/global';
import type { ThemePalette } from '@/stores/theme';
import { CheckBox } from './CheckBox';
import { reportText } from './copyTexts';
import { RecordList } from './RecordList';
import { RecordRow } from './RecordRow';
import { filterLogs, formatTimestamp, type LogFilter } from './view';

/**
 * The order of the chips. `as const` keeps the literal types, so that a level can be put into the
 * filter.
 */
const levels = ['all', 'error', 'warn', 'log', 'info'] as const;

interface ConsoleTabProps {
  list: RefObject<ScrollView | null>;
  filter: LogFilter;
  /**
   * Gets the complete filter, not only the changed part, so callers spread the present one first.
   */
  onChange: (filter: LogFilter) => void;
}

export function ConsoleTab({ list, filter, onChange }: ConsoleTabProps) {
  const logs = useDebugConsole((state) => state.logs);
  const colors = useGlobalStore((state) => state.colors);
  // The count and the copied text in the footer use this list, so they leave out what the filter
  // hides.
  const shown = filterLogs(logs, filter);
  // Follows the last line that passes the filter. A new log that is filtered out doesn't scroll,
  // but a filter change that gives another last line does.
  useLatestLine(list, shown.at(-1)?.id);
  return (
    <>
      <LevelChips logs={logs} filter={filter} onChange={onChange} />
      <View style={styles.search}>
        <TextField
          value={filter.search}
          onChangeText={(search) => onChange({ ...filter, search })}
          placeholder="搜索日志..."
          autoCapitalize="none"
          autoCorrect={false}
          prefix={<Icon name="search" size={16} color={colors.textTertiary} />}
          style={[styles.field, { backgroundColor: colors.inputBgColor }]}
        />
        <CheckBox label="排除" checked={filter.exclude} onChange={(exclude) => onChange({ ...filter, exclude })} />
      </View>
      <RecordList
        ref={list}
        items={shown}
        renderItem={(log) => <LogRow log={log} />}
        emptyText={logs.length > 0 ? '没有匹配的日志' : '暂无日志'}
        footer={
          <>
            <Text style={{ color: colors.textTertiary }}>{`共 ${shown.length} 条日志`}</Text>
            <Pressable
              accessibilityRole="button"
              hitSlop={8}
              onPress={() => void copyToClipboard(reportText({ logs: shown }), '已复制全部日志到剪贴板')}
            >
              <Text style={{ color: colors.textLink }}>复制全部</Text>
            </Pressable>
          </>
        }
      />
    </>
  );
}

/** Scrolls to the end whenever a line is added. */
function useLatestLine(list: RefObject<ScrollView | null>, latest: string | undefined) {
  useEffect(() => {
    // With no line shown there is nothing to scroll to.
    if (!latest) return undefined;
    const timer = setTimeout(() => list.current?.scrollToEnd({ animated: false }), 100); // after the line is rendered
    // A further line within the 100 ms cancels the waiting scroll, so a burst of logs ends in a
    // single one.
    return () => clearTimeout(timer);
  }, [list, latest]);
}

/**
 * Gets the unfiltered logs for its counts, and the filter to mark the chosen level and to keep the
 * search when another is picked.
 */
function LevelChips({ logs, filter, onChange }: Omit<ConsoleTabProps, 'list'> & { logs: ConsoleLogEntry[] }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.chips}
      contentContainerStyle={styles.chipRow}
    >
      {levels.map((level) => {
        // Counts ignore the search: with five errors of which two match, the chip still says ERROR
        // (5).
        const count = level === 'all' ? logs.length : logs.filter(({ type }) => type === level).length;
        const isChosen = level === filter.level;
        return (
          <Pressable
            key={level}
            role="radio"
            aria-checked={isChosen}
            hitSlop={{ top: 8, bottom: 8 }}
            onPress={() => onChange({ ...filter, level })}
            style={[styles.chip, { backgroundColor: isChosen ? colors.primary : colors.componentGrayBg }]}
          >
            <Text style={[styles.chipText, { color: isChosen ? '#fff' : colors.textSecondary }]}>
              {`${level.toUpperCase()} (${count})`}
            </Text>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

/**
 * Shows at most five lines of the message, but a press passes the whole entry on for copying.
 */
function LogRow({ log }: { log: ConsoleLogEntry }) {
  const colors = useGlobalStore((state) => state.colors);
  const theme = useGlobalStore((state) => state.theme);
  const { text, bar } = getLogColor(log.type, colors, theme);
  return (
    <RecordRow color={bar} onPress={() => void copyToClipboard(reportText({ log }))}>
      <View style={styles.head}>
        <Text style={[styles.type, { color: text }]}>{log.type.toUpperCase()}</Text>
        <Text style={[styles.time, { color: colors.textTertiary }]}>{formatTimestamp(log.timestamp)}</Text>
      </View>
      <Text numberOfLines={5} style={[styles.message, { color: colors.text }]}>
        {log.message}
      </Text>
    </RecordRow>
  );
}

/**
 * Gives the colour of the level's name and that of the row's bar. They differ only for plain logs.
 */
function getLogColor(type: ConsoleLogType, colors: ThemePalette, theme: 'light' | 'dark') {
  // Plain logs have no signal colour, so they get a grey that suits the theme and a fainter bar.
  if (type === 'log') {
    return theme === 'dark'
      ? { text: colors.common650, bar: 'rgba(255, 255, 255, 0.35)' }
      : { text: colors.common450, bar: 'rgba(0, 0, 0, 0.2)' };
  }
  // `log` has been ruled out above, so the three keys cover the remaining types. A new log type
  // needs an entry here.
  const color = { error: colors.error, warn: colors.warning, info: colors.info }[type];
  return { text: color, bar: color };
}

/**
 * The chips must not grow, because a scroll view in a column otherwise takes up free height that
 * the list needs. The search field's radius of 17 is half its height of 34, which makes its ends
 * round.
 */
const styles = StyleSheet.create({
  chips: { flexGrow: 0, flexShrink: 0 },
  chipRow: { gap: 6, paddingHorizontal: 16, paddingTop: 10 },
  chip: { paddingHorizontal: 8, paddingVertical: 4, borderRadius: 12 },
  chipText: { fontSize: 11, lineHeight: 16 },
  search: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 10 },
  field: { flex: 1, height: 34, paddingHorizontal: 12, borderRadius: 17 },
  head: { flexDirection: 'row', justifyContent: 'space-between' },
  type: { fontSize: 12, fontWeight: '600' },
  time: { fontSize: 12 },
  message: { fontSize: 13, lineHeight: 18 },
});

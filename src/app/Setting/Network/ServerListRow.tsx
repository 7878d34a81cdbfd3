/*
 * Draws one server of the network settings with its address, a mark for the one in use and a badge
 * for its probe status. The row keeps no state and makes no decision about switching: it reports a
 * press and leaves the rest to its owner. The status passes through `formatServerProbeStatus` for
 * the words and through `badgeColors` for the colours.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { useGlobalStore } from '@/stores/global';
import type { ThemePalette } from '@/stores/theme';
import { formatServerProbeStatus, type ServerProbeItem, type ServerProbeStatus } from './probeAvailableServers';

interface ServerListRowProps {
  item: ServerProbeItem;
  /**
   * The row in use is disabled, so `onPress` doesn't fire for it.
   */
  isCurrent: boolean;
  /** Otherwise the row is dimmed, and a press shows the reason. */
  canSwitch: boolean;
  /**
   * Also called when `canSwitch` is false, so the owner has to check that itself before switching.
   */
  onPress: () => void;
}

/**
 * A press changes both kinds of row visibly: an enabled one fades from 1 to 0.85, a dimmed one
 * rises from 0.55 to 0.7.
 */
const OPACITY = { enabled: { idle: 1, pressed: 0.85 }, disabled: { idle: 0.55, pressed: 0.7 } };

export function ServerListRow({ item, isCurrent, canSwitch, onPress }: ServerListRowProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Formatted once, so the screen reader and the badge give the same words.
  const status = formatServerProbeStatus(item);
  // Only `isCurrent` disables the row; disabling it for `canSwitch` as well would swallow the
  // press that shows the reason. In the style list later entries win, so the primary border of the
  // current row replaces the light one.
  return (
    <Pressable
      role="button"
      accessibilityLabel={`接口 ${item.baseUrl}，${isCurrent ? '当前使用，' : ''}状态 ${status}`}
      accessibilityState={{ selected: isCurrent, disabled: isCurrent }}
      disabled={isCurrent}
      onPress={onPress}
      testID={`setting.network.server.${item.baseUrl}`}
      style={({ pressed }) => [
        styles.row,
        { borderColor: colors.borderLight },
        isCurrent && { borderColor: colors.primary, backgroundColor: colors.primary100 },
        !isCurrent && { opacity: OPACITY[canSwitch ? 'enabled' : 'disabled'][pressed ? 'pressed' : 'idle'] },
      ]}
    >
      <View
        style={[
          styles.box,
          { borderColor: colors.border },
          isCurrent && { borderColor: colors.primary, backgroundColor: colors.primary },
        ]}
      >
        {isCurrent && <Icon name="check" size={14} color="#fff" />}
      </View>
      <Text selectable numberOfLines={2} style={[styles.url, { color: colors.text }]}>
        {item.baseUrl}
      </Text>
      {isCurrent && <Text style={[styles.tag, styles.current, { backgroundColor: colors.primary }]}>当前</Text>}
      <StatusBadge status={item.status} text={status} />
    </Pressable>
  );
}

function StatusBadge({ status, text }: { status: ServerProbeStatus; text: string }) {
  const colors = useGlobalStore((state) => state.colors);
  // The colours come from the status itself, not from its text, so the wording can change freely.
  const { color, backgroundColor } = badgeColors(status, colors);
  return (
    <View style={[styles.tag, styles.badge, { backgroundColor }]}>
      {status === 'probing' && <Loading size={12} />}
      <Text numberOfLines={1} style={[styles.badgeText, { color }]}>
        {text}
      </Text>
    </View>
  );
}

/**
 * There is no default case: a new status without a case would return undefined, which
 * `StatusBadge` can't take apart.
 */
function badgeColors(status: ServerProbeStatus, colors: ThemePalette) {
  // Timeout and unreachable share the error colours, so only the text tells them apart.
  switch (status) {
    case 'reachable':
      return { color: colors.success, backgroundColor: 'rgba(7, 205, 129, 0.14)' };
    case 'slow':
      return { color: colors.warning, backgroundColor: 'rgba(255, 139, 44, 0.14)' };
    case 'timeout':
    case 'unreachable':
      return { color: colors.error, backgroundColor: 'rgba(255, 77, 77, 0.14)' };
    case 'probing':
      return { color: colors.textSecondary, backgroundColor: colors.componentGrayBg };
    case 'idle':
      return { color: colors.textTertiary, backgroundColor: colors.componentGrayBg };
  }
}

/**
 * The address takes the width that the box, tag and badge leave over. `overflow: 'hidden'` clips
 * the tag's background to its rounded corners.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    marginTop: 8,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 8,
  },
  box: { alignItems: 'center', justifyContent: 'center', width: 18, height: 18, borderWidth: 1, borderRadius: 4 },
  url: { flex: 1, fontSize: 13, lineHeight: 18 },
  tag: { paddingHorizontal: 6, paddingVertical: 2, borderRadius: 4, overflow: 'hidden' },
  current: { fontSize: 11, color: '#fff' },
  badge: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  badgeText: { fontSize: 12 },
});

import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { useInsets } from '@/platform/useInsets';
import type { HeartbeatStatus } from '@/stores/app';

const HIDE_DELAY_MS = 1000;
const REFRESH_PAUSE_MS = 1000;

interface NetworkStatusBannerProps {
  heartbeatStatus: HeartbeatStatus;
  /** Parts of the page couldn't be loaded again. The server may have refused that, so the connection isn't blamed. */
  isPageOutdated?: boolean;
  /** Checks the connection now. */
  onRefresh?: () => Promise<unknown>;
}

/**
 * A banner at the top while the server doesn't answer or is slow, or the page is outdated. It stays visible during short
 * recoveries, and leaves the header's back button free. Presses on its text reach the header's tabs and buttons below.
 */
export function NetworkStatusBanner({ heartbeatStatus, isPageOutdated = false, onRefresh }: NetworkStatusBannerProps) {
  const { isOnline, isNetworkSlow = false } = heartbeatStatus;
  const hasConnectionTrouble = !isOnline || isNetworkSlow;
  const isShown = useLasting(hasConnectionTrouble || isPageOutdated);
  const [isOnlyOutdated, setOnlyOutdated] = useState(false); // as it was last, until the banner disappears
  if (hasConnectionTrouble && isOnlyOutdated) setOnlyOutdated(false);
  if (!hasConnectionTrouble && isPageOutdated && !isOnlyOutdated) setOnlyOutdated(true);
  const { top } = useInsets();
  if (!isShown) return null;
  const isOnlySlow = isOnline && isNetworkSlow;
  const trouble = isOnlySlow ? '当前网络较慢，请检查网络' : '服务连接异常，请稍后重试';
  return (
    <View role="alert" style={[styles.strip, { top: top + 6 }]}>
      <View style={styles.notice}>
        <Icon name={isOnlySlow ? 'clock' : 'exclamation-circle'} size={16} color="#fff" />
        <Text numberOfLines={1} style={styles.message}>
          {isOnlyOutdated ? '部分信息未能更新，请稍后重试' : trouble}
        </Text>
      </View>
      <RefreshButton onRefresh={onRefresh} />
    </View>
  );
}

/** Turns true at once, but false only after a while without trouble, to avoid flickering. */
function useLasting(hasTrouble: boolean): boolean {
  const [isLasting, setLasting] = useState(hasTrouble);
  useEffect(() => {
    if (hasTrouble) {
      setLasting(true);
      return undefined;
    }
    const timer = setTimeout(() => setLasting(false), HIDE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [hasTrouble]);
  return hasTrouble || isLasting;
}

function RefreshButton({ onRefresh }: Pick<NetworkStatusBannerProps, 'onRefresh'>) {
  const [isBusy, setBusy] = useState(false);
  const [turn] = useState(() => new Animated.Value(0));
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(pause.current), []);

  const refresh = () => {
    setBusy(true);
    turn.setValue(0);
    Animated.timing(turn, {
      toValue: 1,
      duration: REFRESH_PAUSE_MS,
      easing: Easing.linear,
      useNativeDriver: Platform.OS !== 'web',
    }).start();
    pause.current = setTimeout(() => setBusy(false), REFRESH_PAUSE_MS);
    onRefresh?.().catch((error) => console.warn('业务网络刷新失败:', error));
  };
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <Pressable
      role="button"
      disabled={isBusy}
      onPress={refresh}
      hitSlop={10}
      style={[styles.refresh, isBusy && styles.faded]}
    >
      <Animated.View style={{ transform: [{ rotate }] }}>
        <Icon name="refresh" size={14} color="#fff" />
      </Animated.View>
      <Text style={styles.refreshText}>{isBusy ? '刷新中' : '刷新'}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  strip: {
    position: 'absolute',
    left: 48,
    right: 12,
    zIndex: 100,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 36,
    paddingHorizontal: 14,
    borderRadius: 18,
    backgroundColor: '#d9363e',
    pointerEvents: 'box-none',
  },
  notice: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, pointerEvents: 'none' },
  message: { flex: 1, fontSize: 13, color: '#fff' },
  refresh: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  refreshText: { fontSize: 13, color: '#fff' },
  faded: { opacity: 0.6 },
});

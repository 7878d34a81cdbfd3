/*
 * Presents the results of the network check as cards for the phone, the heartbeat and the
 * notification channel. The phone card reads the system state by itself; the other two receive the
 * findings of the last detection and hide them while a new one runs. Missing values appear as a
 * dash or as unknown, so that they can't be mistaken for a negative result.
 */
import { StyleSheet, Text } from 'react-native';
import { FieldsCard, type FieldsCardItem } from '@/components/FieldsCard';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { dayjs } from '@/utils/dayjs';
import { NETWORK_DIAGNOSTIC_HTTP_TIMEOUT_HINT, NETWORK_DIAGNOSTIC_WS_TIMEOUT_HINT } from './constants';
import { formatNotificationWsProbeStatus, type NotificationWsProbeStatus } from './notificationWsProbe';
import { formatMilliseconds } from './probeAvailableServers';
import { type Findings, useNetworkState } from './useDetection';

const UNKNOWN = '—';
/**
 * The 60 seconds are fixed text, so a change of the probe's time limit has to be repeated here.
 */
const TIMED_OUT = '超时（60s）';

/**
 * A type that isn't listed gives undefined, and the card then shows the dash.
 */
const networkTypes: Record<string, string | undefined> = {
  WIFI: 'Wi-Fi',
  CELLULAR: '移动网络',
  ETHERNET: '有线网络',
  BLUETOOTH: '蓝牙',
  VPN: 'VPN',
  NONE: '无网络',
};

/**
 * Null and undefined mean that nothing is known yet, which differs from a plain no.
 */
const yesNo = (value: boolean | null | undefined) => {
  if (value === null || value === undefined) return '未知';
  return value ? '是' : '否';
};

/** A hint below the values; an empty list without a text. */
const hint = (text: string | false | undefined, isAlarming = false): FieldsCardItem[] =>
  text ? [{ type: 'custom', content: <Hint text={text} isAlarming={isAlarming} /> }] : [];

export function Hint({ text, isAlarming = false }: { text: string; isAlarming?: boolean }) {
  const colors = useGlobalStore((state) => state.colors);
  return <Text style={[styles.hint, { color: isAlarming ? colors.error : colors.textTertiary }]}>{text}</Text>;
}

/** The network state reported by the phone. */
export function PhoneCard() {
  // May still be empty, in which case the type is a dash and both questions read unknown.
  const network = useNetworkState();
  return (
    <FieldsCard
      title="本机网络（系统层）"
      list={[
        { label: '连接类型', value: networkTypes[network?.type ?? ''] ?? UNKNOWN },
        { label: '已连接', value: yesNo(network?.isConnected) },
        { label: '可访问互联网（系统判断）', value: yesNo(network?.isInternetReachable) },
        ...hint('说明：iOS 上「可访问互联网」可能与「已连接」一致；最终以实际请求与后端响应为准。'),
      ]}
    />
  );
}

interface FindingsCardProps {
  /** The results of the last detection; hidden while another one is running. */
  findings: Findings | undefined;
  /**
   * Kept apart from `findings`, as old findings may still be passed while a new detection runs.
   */
  isDetecting: boolean;
}

/** Whether the server answers. Before the first detection, shows the result of the app's own heartbeat. */
export function HeartbeatCard({ findings, isDetecting }: FindingsCardProps) {
  const isLoggedIn = useGlobalStore((state) => state.loginStatus);
  // `isOnline` is taken out and renamed to `ok`, so the stored status has the same shape as a
  // finding. It has no round-trip time, hence the null.
  const { isOnline, ...status } = useAppStore((state) => state.heartbeatStatus);
  const { ok, rttMs, timedOut, lastCheckTime, consecutiveFailures } = findings?.heartbeat ?? {
    ...status,
    ok: isOnline,
    rttMs: null,
    timedOut: false,
  };
  // Blanks old values during a detection: a failure count of 2 becomes a dash until the new result
  // is in.
  const shown = (text: string) => (isDetecting ? UNKNOWN : text);
  return (
    <FieldsCard
      title="业务连通（心跳）"
      list={[
        ...hint(!isLoggedIn && '当前未检测到有效登录 token，心跳检测可能失败；请先登录后再试。'),
        { label: '服务可达（最近一次）', value: isDetecting ? '检测中…' : timedOut ? '超时' : yesNo(ok) },
        { label: '心跳单次 RTT', value: shown(timedOut ? TIMED_OUT : formatMilliseconds(rttMs)) },
        ...hint(!isDetecting && timedOut && NETWORK_DIAGNOSTIC_HTTP_TIMEOUT_HINT, true),
        {
          label: '最近检测时间（本地）',
          value: shown(lastCheckTime ? dayjs(lastCheckTime).format('YYYY-MM-DD HH:mm:ss') : UNKNOWN),
        },
        { label: '连续失败次数', value: shown(String(consecutiveFailures)) },
      ]}
    />
  );
}

/** Whether the notification channel (WebSocket) can connect. */
export function ChannelCard({
  findings,
  isDetecting,
  status,
}: FindingsCardProps & { status: NotificationWsProbeStatus }) {
  const isLoggedIn = useGlobalStore((state) => state.loginStatus);
  // Dropping the finding here clears the result, the duration and the timeout hint together while
  // detecting.
  const found = isDetecting ? undefined : findings?.notification;
  const timedOut = found?.status === 'timeout';
  // A timeout is named as such before reachability is turned into yes or no. Without a finding
  // this stays undefined and the list shows the dash.
  const result = found && (timedOut ? '超时' : yesNo(found.isReachable));
  return (
    <FieldsCard
      title="WebSocket"
      list={[
        ...hint(!isLoggedIn && '当前未检测到有效登录凭据，通知通道探测可能失败；请先登录后再试。'),
        { label: '联通状态', value: isDetecting ? formatNotificationWsProbeStatus(status) : (result ?? UNKNOWN) },
        { label: '连接耗时', value: timedOut ? TIMED_OUT : formatMilliseconds(found?.connectRttMs) },
        ...hint(timedOut && NETWORK_DIAGNOSTIC_WS_TIMEOUT_HINT, true),
        ...hint('使用独立探测连接通知通道，检测结束后自动断开，不影响应用内 WebSocket。'),
      ]}
    />
  );
}

const styles = StyleSheet.create({ hint: { paddingVertical: 4, fontSize: 12, lineHeight: 18 } });

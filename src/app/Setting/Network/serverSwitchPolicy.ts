import { SPEED_TEST_TIMEOUT_MS } from '@/services/servers/constants';
import { BUILD_SERVER } from '@/services/transport/chosenServer';
import type { ServerProbeItem } from './probeAvailableServers';

export interface ServerSwitchDecision {
  canSwitch: boolean;
  /** A switch to a slow server because the build's own doesn't answer; the user has to confirm it. */
  isAbnormal: boolean;
  /** The reason for the user; undefined for the present server. */
  blockReason?: string;
}

interface ServerSwitchWish {
  target: ServerProbeItem;
  allItems: readonly ServerProbeItem[];
  hasDetected: boolean;
  isCurrent: boolean;
}

const refuse = (blockReason?: string): ServerSwitchDecision => ({ canSwitch: false, isAbnormal: false, blockReason });

/** Whether the user may switch to a server, according to the last detection. */
export function evaluateServerSwitch({
  target,
  allItems,
  hasDetected,
  isCurrent,
}: ServerSwitchWish): ServerSwitchDecision {
  if (isCurrent) return refuse();
  if (!hasDetected) return refuse('请先完成网络检测后再切换接口。');
  switch (target.status) {
    case 'idle':
    case 'probing':
      return refuse('请等待该接口检测完成。');
    case 'timeout':
    case 'unreachable':
      return refuse('该接口不可用（超时或无法连接），无法切换。');
    case 'reachable':
      return { canSwitch: true, isAbnormal: false };
    case 'slow':
      return isBuildPrimaryUnavailable(allItems)
        ? { canSwitch: true, isAbnormal: true }
        : refuse(`该接口响应超过 ${SPEED_TEST_TIMEOUT_MS / 1000} 秒，无法切换。`);
  }
}

function isBuildPrimaryUnavailable(items: readonly ServerProbeItem[]): boolean {
  const primary = items.find(({ baseUrl }) => baseUrl === BUILD_SERVER.baseUrl);
  return primary?.status === 'timeout' || primary?.status === 'unreachable';
}

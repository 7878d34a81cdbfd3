import { useState } from 'react';
import { customAlert } from '@/components/CustomAlert';
import { askQuestion } from '@/components/CustomAlert/askQuestion';
import { Toast } from '@/components/Toast';
import { LogManager } from '@/services/observability/clientLog';
import { validateTokenOnUrl } from '@/services/servers/serverProbe';
import { getApiUrl } from '@/services/transport/chosenServer';
import { applyManualDomainSwitch } from './applyManualDomainSwitch';
import { formatMilliseconds, resolveServerDocUrl, type ServerProbeItem } from './probeAvailableServers';
import type { ServerSwitchDecision } from './serverSwitchPolicy';

const BOUND_LOGIN_TEXT = '当前为审计登录专用线路，不支持手动切换接口。';

const explain = (content: string) => customAlert({ title: '无法切换', content, buttons: [{ text: '我知道了' }] });

/** Switches to a server after a press on its row, with all checks and messages. */
export function useServerSwitch() {
  const [isSwitching, setSwitching] = useState(false);

  const switchTo = async (target: ServerProbeItem, isAbnormal: boolean) => {
    setSwitching(true);
    try {
      const refusal = await move(target, isAbnormal);
      if (refusal) void explain(refusal);
      else Toast.success('已切换接口');
    } catch (error) {
      console.warn('[网络检测] The switch failed:', error);
      Toast.fail('切换失败，请稍后重试');
    } finally {
      setSwitching(false);
    }
  };

  const requestSwitch = async (
    target: ServerProbeItem,
    { canSwitch, isAbnormal, blockReason }: ServerSwitchDecision,
  ) => {
    if (!canSwitch) {
      if (blockReason) await explain(blockReason);
      return;
    }
    const { source } = await getApiUrl();
    if (source === 'audit') await explain(BOUND_LOGIN_TEXT);
    else if (!isAbnormal || (await wantsSlowServer(target))) await switchTo(target, isAbnormal);
  };
  return { isSwitching, requestSwitch };
}

const wantsSlowServer = ({ durationMs }: ServerProbeItem) =>
  askQuestion({
    title: '切换提醒',
    content: `主接口当前不可用，将切换到响应较慢的备用接口（${formatMilliseconds(durationMs)}）。部分功能可能仍不稳定，是否继续？`,
    answers: [
      { text: '取消', style: 'cancel' },
      { text: '继续切换', style: 'primary', value: true },
    ],
  });

/** Resolves to the reason of a refusal, or to undefined after the switch. */
async function move({ baseUrl, durationMs }: ServerProbeItem, isAbnormal: boolean): Promise<string | undefined> {
  if (!(await validateTokenOnUrl(baseUrl))) return '目标接口鉴权未通过，无法切换。';
  const docUrl = await resolveServerDocUrl(baseUrl);
  if (!(await applyManualDomainSwitch({ baseUrl, docUrl }))) return BOUND_LOGIN_TEXT;
  LogManager.userAction('网络检测切换接口', {
    action: 'update',
    method: 'manualDomainSwitch',
    pageName: 'NetworkDiagnostic',
    response: { baseUrl, durationMs, abnormal: isAbnormal },
  });
  return undefined;
}

import { ScrollView, StyleSheet, View } from 'react-native';
import { BottomBtn } from '@/components/BottomBtn';
import { Button } from '@/components/Button';
import { FieldsCard } from '@/components/FieldsCard';
import { Toast } from '@/components/Toast';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { useUrlSpeedTest } from '@/stores/realtime/useUrlSpeedTest';
import { ChannelCard, HeartbeatCard, Hint, PhoneCard } from './cards';
import type { ServerProbeItem } from './probeAvailableServers';
import { ServerListRow } from './ServerListRow';
import { evaluateServerSwitch } from './serverSwitchPolicy';
import { useDetection } from './useDetection';
import { useServerList } from './useServerList';
import { useServerSwitch } from './useServerSwitch';

/** Diagnoses the connection to the server, and lets the user switch to another one. */
export function NetworkDiagnostic() {
  const { currentUrl, servers, setServers, reload } = useServerList();
  const { isDetecting, findings, notificationStatus, detect } = useDetection({ reload, setServers });
  const { isSwitching, requestSwitch } = useServerSwitch();
  const isBusy = isDetecting || isSwitching;

  const serverRow = (target: ServerProbeItem) => {
    const isCurrent = target.baseUrl === currentUrl;
    const decision = evaluateServerSwitch({ target, allItems: servers, hasDetected: Boolean(findings), isCurrent });
    return (
      <ServerListRow
        key={target.baseUrl}
        item={target}
        isCurrent={isCurrent}
        canSwitch={decision.canSwitch && !isBusy}
        onPress={() => {
          if (!isBusy) void requestSwitch(target, decision);
        }}
      />
    );
  };
  const title = findings ? '重新检测' : '点击检测';
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <PhoneCard />
        <HeartbeatCard findings={findings} isDetecting={isDetecting} />
        <ChannelCard findings={findings} isDetecting={isDetecting} status={notificationStatus} />
        <FieldsCard title="接口配置" list={[{ type: 'custom', content: servers.map(serverRow) }]} />
        <LineTest currentUrl={currentUrl} reload={reload} />
        <Hint text="本页仅展示系统与后端返回的状态，不做额外推算；异常时请结合运营商、VPN、企业网络策略排查。" />
      </ScrollView>
      <BottomBtn
        title={title}
        loading={isDetecting}
        onPress={detect}
        testID="setting.network.button.retest"
        accessibilityLabel={`${title}网络与业务连通性`}
      />
    </View>
  );
}

interface LineTestProps {
  currentUrl: string;
  reload: () => Promise<unknown>;
}

/** Runs the app's speed test; hidden when there is no other server. */
function LineTest({ currentUrl, reload }: LineTestProps) {
  const listed = useAppStore((state) => state.systemConfig.systemVariable.AVAILABLE_SERVERS);
  const { isLoading, startTest } = useUrlSpeedTest();
  const { primary } = useGlobalStore((state) => state.colors);
  if (!listed.some(({ API_BASE_URL }) => API_BASE_URL !== currentUrl)) return null;

  const test = async () => {
    try {
      await startTest();
      await reload();
      Toast.success('线路测速已完成');
    } catch (error) {
      console.warn('[网络检测] The speed test failed:', error);
      Toast.fail('线路测速失败');
    }
  };
  return (
    <View>
      <Button
        title="接口线路测速"
        type="secondary"
        style={{ borderColor: primary }}
        textStyle={{ color: primary }}
        loading={isLoading}
        onPress={test}
        testID="setting.network.button.linetest"
        accessibilityLabel="测试可用接口线路，可能会自动切换域名"
      />
      <Hint text="「接口线路测速」将请求系统配置接口并可能写入本地自定义域名，与启动时逻辑一致。" />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, content: { gap: 12, padding: 16 } });

/*
 * Draws the build and device facts as two cards, and lets a tester who comes from the login page
 * change the server. The facts are constants of the build, while the two addresses come from
 * useServerAddresses. Typing there calls `type`, which changes just the draft; leaving a field or
 * picking an environment calls `save`, which switches the server. DebugSwitch works apart from
 * this, on a flag in the app store.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { FieldsCard } from '@/components/FieldsCard';
import { HIDDEN_TAPS, useHiddenTaps } from '@/components/hooks/useHiddenTaps';
import { Input } from '@/components/Input';
import { SelectModal } from '@/components/SelectModal';
import {
  ANDROID_CODE,
  APP_NAME,
  CURRENT_ENV,
  CURRENT_VERSION,
  customerEnvList,
  IOS_BUNDLE_IDENTIFIER,
  isDevOrTestApp,
  SDK_VERSION,
  URL_SCHEME,
} from '@/config/buildSettings';
import { getDeviceName } from '@/platform/deviceInfo';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { useServerAddresses } from './useServerAddresses';

interface EnvProps {
  /** Opened from the login page, where testers can change the server of their build. */
  fromLogin?: boolean;
  /** Without margins, for the debug console. */
  simple?: boolean;
}

/** Shows the build, the device and the servers. */
export function Env({ fromLogin = false, simple = false }: EnvProps) {
  const { baseUrl, docUrl, type, save } = useServerAddresses();
  const background = useGlobalStore((state) => state.colors.background);
  // Both conditions have to hold. Opened from elsewhere, even a test build shows the addresses as
  // plain text and no environment picker.
  const isEditable = fromLogin && isDevOrTestApp;
  // Called as a function that returns a list entry, not used as a component: a component type
  // created anew in each render would remount the input and lose its focus. Leaving either field
  // saves both addresses together.
  const addressField = (label: string, address: string, onChange: (text: string) => void) => ({
    label,
    value: isEditable ? (
      <Input
        value={address}
        onChange={onChange}
        onBlur={() => save({ baseUrl, docUrl })}
        accessibilityLabel={label}
        autoCapitalize="none"
        isSimple={false}
        style={styles.input}
      />
    ) : (
      address
    ),
  });
  // Spreading `false` adds no key, so `itemStyle` is absent unless the page is simple.
  const card = {
    containerStyle: simple && styles.simpleCard,
    ...(simple && { itemStyle: styles.simpleItem }),
  };
  // With `||` an empty constant also gets the fallback text, with `??` just a null or undefined
  // one. The taps setting lets a button react while the keyboard is open, instead of the first tap
  // merely closing it.
  return (
    <ScrollView contentContainerStyle={!simple && styles.page} keyboardShouldPersistTaps="handled">
      <FieldsCard
        title="基础信息"
        styles={card}
        list={[
          { label: '应用名称', value: APP_NAME || '未知' },
          { label: '当前版本', value: CURRENT_VERSION },
          addressField('base url', baseUrl, (text) => type({ baseUrl: text })),
          addressField('doc url', docUrl, (text) => type({ docUrl: text })),
          { label: '当前环境', value: CURRENT_ENV ?? 'development' },
          ...(IOS_BUNDLE_IDENTIFIER === 'kestrel-app' ? [{ label: '调试模式', value: <DebugSwitch /> }] : []),
        ]}
      />
      <FieldsCard
        title="设备信息"
        styles={card}
        list={[
          { label: '当前平台', value: 'android' },
          { label: '打包code', value: ANDROID_CODE || '-' },
          { label: '设备名称', value: getDeviceName() ?? '-' },
          { label: 'sdkVersion', value: SDK_VERSION ?? '-' },
          { label: 'scheme', value: URL_SCHEME || '-' },
        ]}
      />
      {isEditable && customerEnvList.length > 0 && (
        <View style={[styles.picker, { backgroundColor: background }]}>
          <SelectModal
            value={baseUrl}
            option={customerEnvList.map((env) => ({ label: `${env.appName}-${env.type}`, value: env.baseUrl }))}
            onChange={(picked) => {
              // The picker hands back just the base url, so the doc url has to be looked up. If
              // two environments share a base url, the first one in the list wins.
              const env = customerEnvList.find((other) => other.baseUrl === picked);
              if (env) save(env);
            }}
          />
        </View>
      )}
    </ScrollView>
  );
}

/** In an app for customers, nine taps turn the debug console on, and one turns it off. */
function DebugSwitch() {
  const isOn = useAppStore((state) => state.showDebugByUser);
  const setOn = useAppStore((state) => state.setShowDebugByUser);
  const { taps, tap } = useHiddenTaps(() => setOn(true));
  const colors = useGlobalStore((state) => state.colors);
  // Counts down once the tapping has begun: with nine taps needed, three taps show that 6 are
  // left. Before the first tap the text gives no hint.
  const text = taps > 0 ? `点击 ${HIDDEN_TAPS - taps} 次开启` : '未开启';
  return (
    <Pressable role="switch" aria-checked={isOn} hitSlop={8} onPress={isOn ? () => setOn(false) : tap}>
      <Text style={{ color: isOn ? colors.success : colors.textSecondary }}>{isOn ? '已开启' : text}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { gap: 12, padding: 12 },
  simpleCard: { paddingVertical: 8, borderRadius: 0 },
  simpleItem: { marginVertical: -3 },
  input: { width: '76%', height: 36, marginVertical: 4 },
  picker: { paddingHorizontal: 16, borderRadius: 8 },
});

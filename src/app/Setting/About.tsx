import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Env } from '@/app/Env';
import { useHiddenTaps } from '@/app/shared/useHiddenTaps';
import { AppLogo } from '@/components/AppLogo';
import { ABOUT_CONTENT, APP_NAME, APP_VERSION } from '@/config/buildSettings';
import { goToCommonScreen } from '@/navigation/goTo';
import { useGlobalStore } from '@/stores/global';

const defaultText = `${APP_NAME || 'Velmora互换'}是由上海Velmora信息科技有限公司自主研发的一站式综合服务平台，提供一键开户、数据浏览、账户管理等服务，是广大用户的忠实选择。`;

export function About() {
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  const { tap } = useHiddenTaps(() => goToCommonScreen(navigation, { title: '环境信息', content: <Env /> }));
  return (
    <View style={styles.page}>
      <Pressable onPress={tap} testID="about.logo">
        <AppLogo size={72} />
      </Pressable>
      <Text style={[styles.text, { color: colors.textSecondary }]}>{ABOUT_CONTENT || defaultText}</Text>
      <Text style={[styles.version, { color: colors.textTertiary }]}>{`${APP_NAME} v ${APP_VERSION}`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', gap: 32, paddingHorizontal: 32, paddingTop: 56, paddingBottom: 24 },
  text: { fontSize: 15, lineHeight: 26, textAlign: 'center' },
  version: { marginTop: 'auto', fontSize: 12, lineHeight: 18 },
});

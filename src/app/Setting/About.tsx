/*
 * Shows the about page: logo, description, version and the credit for the chart library. Presses
 * on the logo are passed to `useHiddenTaps`, whose action opens the environment page.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Env } from '@/app/Env';
import { AppLogo } from '@/components/AppLogo';
import { useHiddenTaps } from '@/components/hooks/useHiddenTaps';
import { Link } from '@/components/Link';
import { ABOUT_CONTENT, APP_NAME, APP_VERSION } from '@/config/buildSettings';
import { goToCommonScreen } from '@/navigation/goTo';
import { openUrl } from '@/platform/links';
import { useGlobalStore } from '@/stores/global';

/**
 * Shown when the build settings have no about text; it has a fallback of its own for an empty app
 * name.
 */
const defaultText = `${APP_NAME || 'Velmora互换'}是由上海Velmora信息科技有限公司自主研发的一站式综合服务平台，提供一键开户、数据浏览、账户管理等服务，是广大用户的忠实选择。`;

/** The licence of the chart library requires a link to its maker. */
const CHART_LIBRARY = 'https://www.tradingview.com/';

/**
 * The rejection is caught here because a press handler has nobody waiting for its promise.
 */
const openChartLibrary = () =>
  openUrl(CHART_LIBRARY).catch((error) => console.warn('The page of the chart library did not open:', error));

export function About() {
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  // The page is handed over as an element, so it needs no route of its own.
  const { tap } = useHiddenTaps(() => goToCommonScreen(navigation, { title: '环境信息', content: <Env /> }));
  return (
    <View style={styles.page}>
      <Pressable onPress={tap} testID="about.logo">
        <AppLogo size={72} />
      </Pressable>
      <Text style={[styles.text, { color: colors.textSecondary }]}>{ABOUT_CONTENT || defaultText}</Text>
      <View style={styles.foot}>
        <Text style={[styles.small, { color: colors.textTertiary }]}>{`${APP_NAME} v ${APP_VERSION}`}</Text>
        <Text style={[styles.small, { color: colors.textTertiary }]}>
          {`走势图：TradingView Lightweight Charts™\nCopyright © 2025 TradingView, Inc.`}
        </Text>
        <Link accessibilityRole="link" handlePress={openChartLibrary} style={styles.small}>
          {CHART_LIBRARY}
        </Link>
      </View>
    </View>
  );
}

/**
 * The page fills the height, so the automatic top margin of `foot` holds the credits at the
 * bottom.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', gap: 32, paddingHorizontal: 32, paddingTop: 56, paddingBottom: 24 },
  text: { fontSize: 15, lineHeight: 26, textAlign: 'center' },
  foot: { marginTop: 'auto', alignItems: 'center', gap: 4 },
  small: { fontSize: 12, lineHeight: 18, textAlign: 'center' },
});

/// <reference types="expo/types" />
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useFonts } from 'expo-font';
import type { ComponentType } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { ToastLayer } from '@/components/Overlay';
import { numberFaces } from '@/components/styles/numberFaces';
import { ALERT_COLOR_MAP } from '@/config/colors';
import { TradePasswordDialog } from '@/features/tradePassword/TradePasswordDialog';
import { useGlobalStore } from '@/stores/global';
import { themeColors } from '@/stores/theme';

/** Each file in `sections` exports `Section`, which renders one group of widgets in all their states. */
const files = require.context('./sections', false, /\.tsx$/);
/**
 * The key is the file name without `./` and `.tsx`, so `./Feedback.tsx` becomes `Feedback`, the
 * name used in the URL and in the list. A new file is picked up by itself but must export
 * `Section`: without that its value is undefined, and its link leads back to the list.
 */
const sections = new Map<string, ComponentType>(
  files.keys().map((file) => [file.replace(/^\.\/|\.tsx$/g, ''), files(file).Section]),
);

/** Chosen by the URL: `?section=Feedback&theme=dark`. Without a section, the list of them. */
const address = new URLSearchParams(globalThis.location?.search);
/**
 * A missing or unknown theme counts as light.
 */
const theme = address.get('theme') === 'dark' ? 'dark' : 'light';
// This runs while the module loads, before the first render, so the widgets start in the chosen
// theme. The three values are set together because they have to belong to the same theme.
useGlobalStore.setState({ theme, colors: themeColors[theme], alertColorMap: ALERT_COLOR_MAP[theme] });

const Stack = createNativeStackNavigator();

/**
 * Waits for the number fonts, then shows the page inside a navigator with a single screen, so that
 * widgets can use navigation hooks. The dialog, alert and toast layers are mounted once here,
 * beside the navigator, because the sections only call for them and don't draw them.
 */
export function Gallery() {
  const [fontsLoaded] = useFonts(numberFaces);
  if (!fontsLoaded) return null;
  return (
    <SafeAreaProvider>
      <NavigationContainer documentTitle={{ enabled: false }}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="Gallery" component={Page} initialParams={{}} />
        </Stack.Navigator>
      </NavigationContainer>
      <TradePasswordDialog />
      <GlobalCustomAlert />
      <ToastLayer />
    </SafeAreaProvider>
  );
}

function Page() {
  // A missing section and an unknown name both end at the list.
  const Shown = sections.get(address.get('section') ?? '') ?? Contents;
  return (
    <View testID="page" style={styles.page}>
      <Shown />
    </View>
  );
}

/**
 * Each link loads the page anew instead of navigating, because the address and the theme are read
 * only once, when the module loads.
 */
function Contents() {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <ScrollView style={{ backgroundColor: colors.secondBackground }} contentContainerStyle={styles.contents}>
      {[...sections.keys()].map((name) => (
        <View key={name} style={[styles.row, { backgroundColor: colors.background }]}>
          <Text testID="section" style={[styles.name, { color: colors.text }]}>
            {name}
          </Text>
          {['light', 'dark'].map((choice) => (
            <Text
              key={choice}
              role="link"
              onPress={() => globalThis.location.assign(`?section=${name}&theme=${choice}`)}
              style={{ color: colors.textLink }}
            >
              {choice}
            </Text>
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  contents: { padding: 16, gap: 8 },
  row: { flexDirection: 'row', gap: 20, padding: 16, borderRadius: 8 },
  name: { flex: 1 },
});

/*
 * Builds the main tab navigator with its themed bar. Four tabs get a button with an icon and a
 * text, and the stock page is a fifth route that can only be reached by navigating to it. The
 * navigator's own labels are off, so the text is drawn as part of the icon.
 */
import { type BottomTabNavigationOptions, createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { StyleSheet, Text, View } from 'react-native';
import type { TabRoutes } from '@/navigation/routes';
import { useGlobalStore } from '@/stores/global';
import { screens } from './screens';
import { TabIcon, type TabIconName } from './TabIcon';

const Tab = createBottomTabNavigator<TabRoutes>();

/** The stock page is a tab so that it stays mounted. It has no tab button and hides the tab bar. */
const withoutButton: BottomTabNavigationOptions = {
  // Without a button the item would still take its share of the row, so the style below also
  // removes its space.
  tabBarButton: () => null,
  tabBarItemStyle: { width: 0, height: 0, display: 'none' },
  tabBarStyle: { display: 'none' },
};

/** Without `freezeOnBlur`: with three frozen tabs React retries their suspended content in an endless loop. */
export function BottomTabs() {
  const colors = useGlobalStore((state) => state.colors);
  // Applies to each tab that doesn't bring its own bar style; the stock page does, to hide the
  // bar.
  const barStyle = { ...styles.bar, backgroundColor: colors.background, borderTopColor: colors.border };
  // The label is used twice: for screen readers, and as the text that is drawn under the icon.
  const button = (label: string, icon: TabIconName): BottomTabNavigationOptions => ({
    tabBarAccessibilityLabel: label,
    tabBarIcon: ({ focused }) => <CustomTabBarLabel label={label} icon={icon} focused={focused} />,
  });
  // With `lazy` a tab renders its page when it is first opened, not at the start. The bottom inset
  // of 0 keeps the bar from adding space below its fixed height.
  return (
    <Tab.Navigator
      id="MainTabs"
      safeAreaInsets={{ bottom: 0 }}
      screenOptions={{ headerShown: false, lazy: true, tabBarShowLabel: false, tabBarStyle: barStyle }}
    >
      <Tab.Screen
        name="Optional"
        component={screens.Optional}
        initialParams={{ fromTab: true }}
        options={button('自选', 'star')}
      />
      <Tab.Screen
        name="Market"
        component={screens.Market}
        initialParams={{ fromTab: true }}
        options={button('市场', 'market')}
      />
      <Tab.Screen name="AccountList" component={screens.AccountList} options={button('账号', 'wallet')} />
      <Tab.Screen name="StockScreen" component={screens.StockScreen} options={withoutButton} />
      <Tab.Screen name="My" component={screens.My} options={button('我的', 'user')} />
    </Tab.Navigator>
  );
}

/**
 * Focus changes only whether the icon is filled; the colour is the same for all tabs.
 */
function CustomTabBarLabel({ label, icon, focused }: { label: string; icon: TabIconName; focused: boolean }) {
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <View style={styles.label}>
      <TabIcon name={icon} filled={focused} color={color} />
      <Text style={[styles.labelText, { color }]}>{label}</Text>
    </View>
  );
}

/**
 * Of the bar's 48 points 6 are padding at the top, which leaves about 42 for icon, gap and text.
 */
const styles = StyleSheet.create({
  bar: { height: 48, paddingTop: 6, paddingBottom: 0, borderTopWidth: StyleSheet.hairlineWidth },
  label: { alignItems: 'center', minWidth: 56, gap: 2 },
  labelText: { fontSize: 11 },
});

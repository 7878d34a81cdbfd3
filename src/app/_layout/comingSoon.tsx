/*
 * Shows one placeholder page for several routes: the name of the current route selects its title
 * from a map, and a back button appears if there is a page to go back to.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { RouteName } from '@/navigation/routes';
import { useRoute } from '@/navigation/useRoute';
import { useGlobalStore } from '@/stores/global';

/** Pages that are registered but not built yet, with their titles. This list shrinks to nothing. */
export const comingSoon = {
  // account opening
  Account: '开户',
  RiskAssessment: '风险测评',
} satisfies Partial<Record<RouteName, string>>;

/**
 * The cast to the map's keys isn't checked at run time, so register this screen only for routes
 * listed in comingSoon. For example, the route `Account` shows 开户.
 */
export function ComingSoonScreen() {
  const { name } = useRoute<keyof typeof comingSoon>();
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <Text style={[styles.title, { color: colors.text }]}>{comingSoon[name]}</Text>
      <Text style={{ color: colors.textTertiary }}>敬请期待</Text>
      {navigation.canGoBack() && (
        <Pressable role="button" onPress={() => navigation.goBack()}>
          <Text style={[styles.back, { color: colors.textLink }]}>返回</Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8 },
  title: { fontSize: 18, fontWeight: '600' },
  back: { padding: 12, fontSize: 15 },
});

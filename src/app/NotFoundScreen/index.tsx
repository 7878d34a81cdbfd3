import { StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { useGlobalStore } from '@/stores/global';

/** For URLs without a page. Unused, and stays: the app's pages have no URLs. */
export function NotFoundScreen() {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="未知页面!" />
      <View style={styles.content}>
        <Text style={{ color: colors.text }}>This screen doesn't exist.</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 20 },
});

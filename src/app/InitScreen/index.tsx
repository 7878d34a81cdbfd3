import { StyleSheet, Text, View } from 'react-native';
import { AppLogo } from '@/components/AppLogo';

/** A start-up page. Unused, and stays: the app starts behind the splash screen. */
export const InitScreen = () => (
  <View style={styles.page}>
    <AppLogo />
    <Text style={styles.name}>Velmora</Text>
  </View>
);

const styles = StyleSheet.create({
  page: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    backgroundColor: '#fff',
  },
  name: { fontSize: 28, fontWeight: '600', color: '#000' },
});

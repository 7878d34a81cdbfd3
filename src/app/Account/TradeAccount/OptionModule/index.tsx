import { StyleSheet, View } from 'react-native';
import { Empty } from '@/components/Empty';
import { useGlobalStore } from '@/stores/global';

/** Positions, enquiries and orders of the selected trade account's options. */
export function OptionModule() {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  return (
    <View style={[styles.card, { backgroundColor }]}>
      <Empty description="敬请期待" />
    </View>
  );
}

const styles = StyleSheet.create({ card: { paddingVertical: 32, borderRadius: 8 } });

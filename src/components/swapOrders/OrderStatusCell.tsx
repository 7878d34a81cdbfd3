/*
 * Renders an order's side above its status, aligned to the right. The status text is built once,
 * then either shown as it is or, for a rejected order, handed to `alertText` together with the
 * navigation object and the reason.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { alertText } from '@/components/alertText';
import { sideColor } from '@/components/styles/priceColor';
import { OrderStatusTextMap, SideTextMap } from '@/config/orderTypes';
import type { OmsOrder } from '@/services/http/api/orders';
import { useGlobalStore } from '@/stores/global';

/** A table cell with an order's side and status. The status of a refused order tells the reason when pressed. */
export function OrderStatusCell({ order: { side, orderStatus, rejectReason } }: { order: OmsOrder }) {
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  // A status missing from the map is shown as the server's code, and an empty one as '--'; the
  // side below follows the same rule.
  const status = (
    <Text style={[styles.text, { color: colors.text }]}>
      {OrderStatusTextMap[orderStatus] ?? (orderStatus || '--')}
    </Text>
  );
  return (
    <View style={styles.cell}>
      <Text style={[styles.text, { color: sideColor(colors, side) }]}>{SideTextMap[side] ?? (side || '--')}</Text>
      {orderStatus === 'Rejected'
        ? alertText({ navigation, text: status, title: '拒绝原因', contentText: rejectReason || '--' })
        : status}
    </View>
  );
}

const styles = StyleSheet.create({
  cell: { alignItems: 'flex-end', gap: 2 },
  text: { fontSize: 13, lineHeight: 16 },
});

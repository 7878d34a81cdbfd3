/*
 * Describes the buttons of an order row as data: a table gets a label, an icon and handlers, and
 * passes each handler the row's order. `isCancellable` decides both the look of the cancel button
 * and the effect of a press, so the two can't disagree.
 */
import { useNavigation } from '@react-navigation/native';
import type { TableActionButton } from '@/components/CustomTable';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Toast } from '@/components/Toast';
import { isCancellable } from '@/config/orderTypes';
import { goToCommonScreen } from '@/navigation/goTo';
import type { OmsOrder } from '@/services/http/api/orders';
import { cancelOrder } from './cancelOrder';
import { OrderDetail } from './OrderDetail';

/** The actions for orders in a list. */
export function useOrderActions(): TableActionButton<OmsOrder>[] {
  const navigation = useNavigation();
  const color = useQuietColor();
  return [
    {
      label: '撤单',
      icon: <Icon name="rollback" size={16} color={color} />,
      actionStyle: (order) => !isCancellable(order) && { opacity: 0.45 },
      // Fading doesn't by itself stop a press, so the state is checked again here and the user
      // gets a reason.
      onPress: (order) => (isCancellable(order) ? cancelOrder(order) : Toast.info('该状态不可撤单')),
    },
    {
      label: '详情',
      icon: <Icon name="bars" size={16} color={color} />,
      onPress: (order) => goToCommonScreen(navigation, { title: '订单详情', content: <OrderDetail order={order} /> }),
    },
  ];
}

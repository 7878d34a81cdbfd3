import { useNavigation } from '@react-navigation/native';
import { useShallow } from 'zustand/react/shallow';
import { goToCommonScreen } from '@/navigation/goTo';
import { selectedParty, useAccountStore } from '@/stores/account';
import { OptionHeaderTitle } from '../OptionHeaderTitle';
import { allows } from '../rules/orders';
import { OptionOrderDetail } from './OptionOrderDetail';
import { type OrderAction, useOptionOrderActions } from './useOptionOrderActions';

/**
 * The actions for orders in a list of the selected trade account. `numberPrefix` is shown before the order's number in
 * the title of its details.
 */
export function useListedOrderActions(numberPrefix = ''): OrderAction[] {
  const navigation = useNavigation();
  const actions = useOptionOrderActions(useAccountStore(useShallow(selectedParty)));
  const view: OrderAction = {
    icon: 'bars',
    label: () => '详情',
    isAllowed: (order) => allows(order, 'VIEW'),
    run: (order) =>
      goToCommonScreen(navigation, {
        title: <OptionHeaderTitle headerTitle="订单详情" bottomTitle={`${numberPrefix}${order.orderId || '--'}`} />,
        content: <OptionOrderDetail listed={order} />,
        useScrollView: false,
      }),
  };
  return [view, ...actions];
}

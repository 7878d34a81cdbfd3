import { useNavigation } from '@react-navigation/native';
import type { IconName } from '@/components/Icon';
import { goToOptionSubmitOrderScreen } from '@/navigation/goTo';
import type { TradeParty } from '@/services/http/api/accounts';
import type { BrokerOrder } from '@/services/http/api/options';
import { allows, auditLabel, auditOf } from '../rules/orders';
import { askToAudit } from './auditOrder';
import { askToCancel } from './cancelOrder';

export interface OrderAction {
  icon: IconName;
  label: (order: BrokerOrder) => string;
  /** Decided by the server. Each list has its own way to show actions that aren't allowed. */
  isAllowed: (order: BrokerOrder) => boolean;
  run: (order: BrokerOrder) => unknown;
}

/** The customer's actions for option orders of this trade account, for all pages that show one. */
export function useOptionOrderActions(account: TradeParty): OrderAction[] {
  const navigation = useNavigation();
  return [
    {
      icon: 'edit',
      label: () => '修改',
      isAllowed: (order) => allows(order, 'INFO_MODIFICATION'),
      run: (order) => goToOptionSubmitOrderScreen(navigation, { account, order }),
    },
    {
      icon: 'rollback',
      label: () => '撤单',
      isAllowed: (order) => allows(order, 'CANCEL'),
      run: (order) => askToCancel(order, account.partyCode),
    },
    {
      icon: 'check',
      label: auditLabel,
      isAllowed: (order) => auditOf(order) !== undefined,
      run: (order) => askToAudit(order, account.partyCode),
    },
  ];
}

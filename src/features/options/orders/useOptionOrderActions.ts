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
  /** The server decides. Each list shows in its own way what is not allowed. */
  isAllowed: (order: BrokerOrder) => boolean;
  run: (order: BrokerOrder) => unknown;
}

interface ActionOptions {
  /** Whose orders they are. */
  account: TradeParty;
  /** An order may have been cancelled or changed. */
  onChanged: () => unknown;
  /** The page of the change takes the place of this one. */
  isReplaced?: boolean;
}

/** How the customer can change an option order, wherever it shows. */
export function useOptionOrderActions({ account, onChanged, isReplaced }: ActionOptions): OrderAction[] {
  const navigation = useNavigation();
  return [
    {
      icon: 'edit',
      label: () => '修改',
      isAllowed: (order) => allows(order, 'INFO_MODIFICATION'),
      run: (order) => goToOptionSubmitOrderScreen(navigation, { account, order }, isReplaced),
    },
    {
      icon: 'rollback',
      label: () => '撤单',
      isAllowed: (order) => allows(order, 'CANCEL'),
      run: async (order) => {
        if (await askToCancel(order, account.partyCode)) await onChanged();
      },
    },
    {
      icon: 'check',
      label: auditLabel,
      isAllowed: (order) => auditOf(order) !== undefined,
      run: async (order) => {
        if (await askToAudit(order, account.partyCode)) await onChanged();
      },
    },
  ];
}

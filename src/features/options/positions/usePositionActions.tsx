/*
 * Builds the two buttons for each row of a position list: one leads to the order form that closes
 * the position, the other to its detail page. `closeRefusal` decides both how the first button
 * looks and what a tap on it does, so a position that can't be closed gets a faint button that
 * answers with the reason.
 */
import { useNavigation } from '@react-navigation/native';
import type { TableActionButton } from '@/components/CustomTable';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Toast } from '@/components/Toast';
import { goToCommonScreen, goToOutstandingSubmitOrderScreen } from '@/navigation/goTo';
import type { OptionTrade } from '@/services/http/api/options';
import { selectedParty, useAccountStore } from '@/stores/account';
import { closeRefusal } from '../rules/positions';
import { PositionDetail } from './PositionDetail';

/** The actions for positions in a list. `detailTitle` is the title of the detail page. */
export function usePositionActions(detailTitle: string): TableActionButton<OptionTrade>[] {
  const navigation = useNavigation();
  const color = useQuietColor();
  return [
    {
      label: '平仓',
      icon: <Icon name="swap" size={16} color={color} />,
      // Only dims the button and doesn't disable it, since the tap tells the reason.
      actionStyle: (position) => closeRefusal(position) !== undefined && { opacity: 0.45 },
      // The account is read from the store at the tap, so the form opens for the party selected
      // then.
      onPress: (position) => {
        const refusal = closeRefusal(position);
        if (refusal) Toast.info(refusal);
        else
          goToOutstandingSubmitOrderScreen(navigation, {
            account: selectedParty(useAccountStore.getState()),
            position,
          });
      },
    },
    {
      label: '详情',
      icon: <Icon name="bars" size={16} color={color} />,
      onPress: (position) =>
        goToCommonScreen(navigation, {
          title: detailTitle,
          content: <PositionDetail listed={position} />,
          useScrollView: false,
        }),
    },
  ];
}

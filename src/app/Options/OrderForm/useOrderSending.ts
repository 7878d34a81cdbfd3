import { useNavigation } from '@react-navigation/native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import type { CheckedForm } from '@/features/options/rules/orderBodies';
import type { OptionOrderForm } from '@/features/options/rules/orderForm';
import { sendOptionRequest } from '@/features/options/sendOptionRequest';
import { askOrderPassword } from '@/features/tradingAccount/askOrderPassword';
import { watchTradeStatus } from '@/features/tradingAccount/watchTradeStatus';
import { leaveLater } from '@/navigation/leaving';
import { missingProof, orderProof } from '@/services/credentials/tradePassword';
import type { TradeParty } from '@/services/http/api/accounts';
import type { OptionAnswer } from '@/services/http/api/records';
import type { AccountOptions, ApiResult } from '@/services/http/types';
import { isSameCustomer, sessionNumber } from '@/services/session';

/** An order, or the change of one, with the form's values at the press of the button. */
export interface OrderInForm {
  kind: 'opening' | 'closing' | 'change';
  form: OptionOrderForm;
  account: TradeParty;
  findMistake: () => Promise<string | undefined>;
  request: (form: CheckedForm, options: AccountOptions) => Promise<ApiResult<OptionAnswer>>;
  /** The toast after the server has accepted it. */
  doneText: string;
}

/**
 * Sends one order at a time, then returns to the previous page. `onFailed` is called if the order was not accepted or
 * its outcome is unknown: the figures on the page may be outdated.
 */
export function useOrderSending(onFailed: () => void) {
  const navigation = useNavigation();
  // After the customer has left the page, the dialog must not open over another one.
  const askForPassword = async (account: TradeParty) => navigation.isFocused() && askOrderPassword(account);

  const { run, pending } = usePendingAction(async (order: OrderInForm): Promise<void> => {
    const { kind, form, account, findMistake, request, doneText } = order;
    const { way } = form;
    const options = { account: account.partyCode, session: sessionNumber() };
    const findObstacle = watchTradeStatus(account.partyCode);
    const refusal =
      (await findMistake()) ??
      (kind === 'change'
        ? undefined
        : await missingProof(account.partyCode, { ...orderProof, askForPassword: () => askForPassword(account) })) ??
      findObstacle();
    if (refusal) return void (isSameCustomer(options.session) && Toast.fail(refusal));
    if (!way) return undefined; // the form's check has found that
    const outcome = await sendOptionRequest(kind, request({ ...form, way }, options));
    if (outcome !== 'accepted') return onFailed();
    Toast.success(doneText);
    return leaveLater(navigation, navigation.goBack, 1000);
  });
  return { submit: (order: OrderInForm) => void run(order), pending };
}

export type OrderSending = ReturnType<typeof useOrderSending>;

import { useNavigation } from '@react-navigation/native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { sendTracked, useIsEarlierUnderWay } from '@/components/requests/underWay';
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
  /** The form's first validation message: then nothing is sent. */
  mistake?: string;
  request: (form: CheckedForm, options: AccountOptions) => Promise<ApiResult<OptionAnswer>>;
  /** The toast after the server has accepted it. */
  doneText: string;
}

/**
 * Sends one order at a time, then returns to the previous page. `subject` names the quote, position or order that it is
 * about: while one is being sent, from the press to the response, there is no second.
 */
export function useOrderSending(subject: string) {
  const navigation = useNavigation();
  // After the customer has left the page, the dialog must not open over another one.
  const askForPassword = async (account: TradeParty) => navigation.isFocused() && askOrderPassword(account);

  const send = async ({ kind, form, account, request }: OrderInForm, session: number): Promise<boolean> => {
    const { way } = form;
    const findObstacle = watchTradeStatus(account.partyCode);
    const proof = { ...orderProof, askForPassword: () => askForPassword(account) };
    const refusal = (kind === 'change' ? undefined : await missingProof(account.partyCode, proof)) ?? findObstacle();
    if (refusal && isSameCustomer(session)) Toast.fail(refusal);
    if (refusal || !way) return false; // the form's check has found a missing way
    const outcome = await sendOptionRequest(kind, request({ ...form, way }, { account: account.partyCode, session }));
    return outcome === 'accepted';
  };

  const { run, pending } = usePendingAction(async (order: OrderInForm): Promise<void> => {
    if (order.mistake) return void Toast.fail(order.mistake);
    const session = sessionNumber();
    if (!(await sendTracked({ subject, session }, () => send(order, session)))) return undefined;
    Toast.success(order.doneText);
    return leaveLater(navigation, navigation.goBack, 1000);
  });
  return {
    submit: (order: OrderInForm) => void run(order),
    pending,
    isEarlierUnderWay: useIsEarlierUnderWay(subject, { pending }),
  };
}

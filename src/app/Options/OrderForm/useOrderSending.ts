import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { type Figure, useFigures } from '@/components/hooks/useFigures';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { tellLeftUnsent } from '@/components/requests/tellFailure';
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
import { useLatest } from '@/utils/useLatest';

/** What an order depends on besides the form, such as the buying power: nothing is sent unless it is up to date. */
export interface OrderFigure extends Figure {
  name: string;
  /** The server's reason why it couldn't be loaded, if it sends one. */
  reason?: string;
}

interface OrderForm {
  /** The first validation message: then nothing is sent. */
  mistake?: string;
  figures: readonly OrderFigure[];
}

export type OrderRequest = (form: CheckedForm, options: AccountOptions) => Promise<ApiResult<OptionAnswer>>;

/** An order, or the change of one, with the form's values at the press of the button. */
export interface OrderInForm {
  kind: 'opening' | 'closing' | 'change';
  form: OptionOrderForm;
  account: TradeParty;
  /** Undefined while the figure that it needs has never been loaded. */
  request: OrderRequest | undefined;
  /** The toast after the server has accepted it. */
  doneText: string;
}

/**
 * Sends one order at a time, then returns to the previous page. `subject` names the quote, position or order that it is
 * about: while one is being sent, from the press to the response, there is no second.
 */
export function useOrderSending(subject: string, { mistake, figures }: OrderForm) {
  const navigation = useNavigation();
  const [isWaiting, setWaiting] = useState(false);
  const latest = useLatest({ mistake, figures });
  const { whenUpToDate, findChanged } = useFigures(figures);

  /** Why the order can't go out as the customer saw it at the press. */
  const findChange = (): string | undefined => {
    const changed = findChanged();
    if (!changed) return latest().mistake;
    if (changed.reason) return missingText(changed);
    const wasMissing = figures.find(({ name }) => name === changed.name)?.accepted === undefined;
    return `${changed.name}已${wasMissing ? '加载' : '更新'}，请重新确认`;
  };
  const findMissing = () => latest().figures.find(({ freshness }) => freshness !== 'loaded');

  // After the customer has left the page, the dialog must not open over another one.
  const askForPassword = async (account: TradeParty) => navigation.isFocused() && askOrderPassword(account);

  const { run, pending } = usePendingAction(async (order: OrderInForm): Promise<void> => {
    const notice = mistake ?? findChange();
    if (notice) return void Toast.fail(notice);
    const session = sessionNumber();
    const { kind, form, account, request } = order;
    const findSuspension = watchTradeStatus(account.partyCode);
    const findObstacle = () => findSuspension() ?? findChange();
    setWaiting(true);
    const isUpToDate = await whenUpToDate();
    setWaiting(false);
    if (!navigation.isFocused()) return tellLeftUnsent(session, kind === 'change' ? '修改' : '订单');
    const obstacle = isUpToDate ? findObstacle() : missingText(findMissing());
    if (obstacle) return void Toast.fail(obstacle);

    const send = async (): Promise<boolean> => {
      const proof = { ...orderProof, askForPassword: () => askForPassword(account) };
      const refusal = (kind === 'change' ? undefined : await missingProof(account.partyCode, proof)) ?? findObstacle();
      if (refusal && isSameCustomer(session)) Toast.fail(refusal);
      const { way } = form;
      if (refusal || !way || !request) return false; // the checks have found what is missing
      const outcome = await sendOptionRequest(kind, request({ ...form, way }, { account: account.partyCode, session }));
      return outcome === 'accepted';
    };
    if (!(await sendTracked({ subject, session }, send))) return undefined;
    Toast.success(order.doneText);
    return leaveLater(navigation, navigation.goBack, 1000);
  });
  return {
    submit: (order: OrderInForm) => void run(order),
    pending,
    isLive: isWaiting,
    isEarlierUnderWay: useIsEarlierUnderWay(subject, { pending }),
  };
}

const missingText = ({ name, reason }: Pick<OrderFigure, 'name' | 'reason'> = { name: '最新信息' }) =>
  `${name}获取失败${reason ? `：${reason}` : '，请稍后重试'}`;

/*
 * Connects the order flow, which is created elsewhere, to the app: navigation, storage, settings,
 * server calls and messages. The flow reaches all of these through one port object, and a mounted
 * screen keeps one flow until it leaves. Sending an order turns the server's answer into an
 * outcome, shows the matching message and returns the outcome to the flow.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { askToCheck } from '@/components/requests/askToCheck';
import { tellFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { askOrderPassword } from '@/features/tradingAccount/askOrderPassword';
import { watchTradeStatus } from '@/features/tradingAccount/watchTradeStatus';
import { storage } from '@/platform/storage';
import { ORDER_LOST_LOGIN_TEXT, orderProof } from '@/services/credentials/tradePassword';
import { placeOrderApi } from '@/services/http/api/orders';
import { outcomeOfOrder } from '@/services/http/outcome';
import { expiriesTold } from '@/services/session';
import { useAppStore } from '@/stores/app';
import { withTimeout } from '@/utils/withTimeout';
import { calculate, calculationBody } from './calculation';
import { createOrderFlow, type OrderFlow, type OrderPort } from './orderFlow';

/** After this timeout the order continues with the result on the page; without one the customer is asked. */
const CALCULATION_MS = 5000;

/** The order flow of one screen. */
export function useOrderFlow(): OrderFlow {
  const navigation = useNavigation();
  // The initializer runs once per mounted screen, so a render can't replace a flow in the middle
  // of an order.
  const [flow] = useState(() => createOrderFlow(createPort(navigation.isFocused)));
  // `leave` is returned, not called: React runs it as the cleanup when the screen unmounts.
  useEffect(() => flow.leave, [flow]);
  return flow;
}

const createPort = (isInFront: OrderPort['isInFront']): OrderPort => ({
  isInFront,
  now: Date.now,
  // A failed read looks like a missing key. A failed write is not caught here and reaches the
  // caller.
  read: (key) => storage.getItem(key).catch(() => null),
  write: storage.setItem,
  silentDays: () => {
    const { TICK_SIZE_PROMPT_EXPIRE_TIME: tick, TICK_SIZE_PROMPT_AMOUNT_EXPIRE_TIME: lot } =
      useAppStore.getState().systemConfig.systemVariable;
    // A missing lot setting means 7, but a missing tick setting means 0. Text that is no number
    // gives NaN and so 0 in both.
    return { tickSize: Number(tick) || 0, lotSize: Number(lot ?? 7) || 0 };
  },
  calculation: (draft) => {
    const result = calculate(calculationBody(draft), { isQuiet: true }).then(({ data }) => data ?? undefined);
    // The catch comes after the timeout, so a late calculation and a failed one both give
    // undefined and never reject.
    return withTimeout(result, CALCULATION_MS, 'The calculation takes too long').catch(() => undefined);
  },
  watchAccount: watchTradeStatus,
  ...orderProof,
  askForPassword: askOrderPassword,
  send: async (order, options) => {
    // The account comes after the spread, so that of the order wins over one in the options.
    const result = await placeOrderApi(order, { ...options, account: order.partyCode });
    const outcome = outcomeOfOrder(result);
    // The unknown outcome is handled before the errors, because the last message says that the
    // order was not submitted.
    if (outcome === 'done') Toast.success('下单成功', 0.6);
    else if (outcome === 'unknown') askToCheck('未收到下单结果，请先在当前委托中核对');
    else if (result.data?.error) Toast.fail(String(result.data.error));
    else if (result.lostLogin) void expiriesTold().then(() => Toast.fail(ORDER_LOST_LOGIN_TEXT));
    else tellFailure(result, '下单失败，订单未提交，请重试');
    return outcome;
  },
  tell: (text) => void Toast.fail(text),
});

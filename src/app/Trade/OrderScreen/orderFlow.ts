import { createStore } from 'zustand/vanilla';
import { sendTracked } from '@/components/requests/underWay';
import type { Currency } from '@/config/currencies';
import type { OrderType } from '@/config/orderTypes';
import { missingProof, type TradePasswordCheck } from '@/services/credentials/tradePassword';
import type { OrderCalcResult, OrderSide, PlaceOrderBody } from '@/services/http/api/orders';
import type { Outcome } from '@/services/http/outcome';
import { isSameCustomer, sessionNumber } from '@/services/session';
import type { Id } from '@/utils/id';
import { formatThousandSeparator, isPositive, readDecimal } from '@/utils/number';

/** An order with the form's values at the press of the button. Later edits don't change it. */
export interface OrderDraft {
  readonly instrumentId: string;
  readonly instrumentName?: string;
  readonly instrumentType?: string;
  /** The currency of the amount, unless the calculation returns another one. */
  readonly currency: Currency;
  readonly lotSize: number;
  readonly account: {
    readonly partyCode: Id;
    readonly partyId: Id;
    readonly partyName: string;
    readonly accountName: string;
    readonly label?: string;
  };
  readonly side: OrderSide;
  readonly orderType: OrderType;
  readonly price: string;
  readonly quantity: string;
  /** The tick size. */
  readonly tick: string;
  /** For the estimated amount of a market order. */
  readonly latestPrice?: number;
}

/** A question that the customer has to answer before the order is sent. */
export type OrderQuestion =
  | { kind: 'tickSize'; draft: OrderDraft }
  | { kind: 'quantity'; message: string }
  | { kind: 'confirmation'; draft: OrderDraft };

/** "neverAgain" also means yes, and disables the warning. */
export type Reply = 'yes' | 'no' | 'neverAgain';

/** The flow's storage, requests and dialogs, which tests replace. */
export interface OrderPort {
  /** Whether the screen has the focus; a question over another page would be misunderstood. */
  isInFront: () => boolean;
  now: () => number;
  read: (key: string) => Promise<string | null>;
  write: (key: string, text: string) => Promise<void>;
  /** How many days a warning isn't repeated. */
  silentDays: () => { tickSize: number; lotSize: number };
  /** What the account can buy and sell of the instrument; undefined after a failure or timeout. */
  calculation: (draft: OrderDraft) => Promise<OrderCalcResult | undefined>;
  /** Call it at the press. The returned function tells why nothing may be sent for the account any more, if so. */
  watchAccount: (partyCode: Id) => () => string | undefined;
  isLoggedIn: (partyCode: Id) => Promise<boolean>;
  checkTradePassword: (partyCode: Id) => Promise<TradePasswordCheck>;
  /** Whether the second factor from an earlier trade password is still valid. */
  isUnlocked: (partyCode: Id) => Promise<boolean>;
  /** Resolves to true after the right trade password; to false also when the customer leaves the page. */
  askForPassword: (account: OrderDraft['account']) => Promise<boolean>;
  /** `session` is the `sessionNumber()` at the press of the button. */
  send: (order: PlaceOrderBody, options: { session: number }) => Promise<Outcome>;
  tell: (text: string) => void;
}

const TICK_SILENCED_AT = 'tickSizePromptLastTime';
const TICK_SILENCED_FOR_GOOD = 'dontShowPriceWarning';
const LOT_SILENCED_AT = 'amountPromptLastTime';
const DAY_MS = 24 * 3600 * 1000;

const isMultiple = (text: string, unit: string | number) => readDecimal(text)?.modulo(unit).isZero() ?? true;

interface FlowState {
  /** True from the press of the order button until the response, or until the order is given up. */
  isRunning: boolean;
  question?: OrderQuestion;
}

/**
 * Runs one order at a time, from the press of the button to the server's response. The screen renders the open
 * question.
 */
export function createOrderFlow(port: OrderPort) {
  const store = createStore<FlowState>(() => ({ isRunning: false }));
  let reply: ((reply: Reply) => void) | undefined;

  /** While another page is in front, every question is answered with no. */
  function ask(question: OrderQuestion): Promise<Reply> {
    if (!port.isInFront()) {
      port.tell('订单未提交：您已离开页面');
      return Promise.resolve('no');
    }
    store.setState({ question });
    return new Promise((resolve) => {
      reply = resolve;
    });
  }

  const askForPassword: OrderPort['askForPassword'] = async (account) =>
    port.isInFront() && port.askForPassword(account);

  function answer(given: Reply): void {
    const resolve = reply;
    reply = undefined;
    store.setState({ question: undefined });
    resolve?.(given);
  }

  return {
    store,
    /** The customer's reply to the open question. Only the first one counts. */
    answer,
    /**
     * Does nothing while another order is running. `known` returns the result on the page, if it is about this order: it
     * counts when the server doesn't calculate the order in time.
     */
    start: async (draft: OrderDraft, known: KnownResult): Promise<void> => {
      if (store.getState().isRunning) return;
      store.setState({ isRunning: true });
      const session = sessionNumber();
      const tell = (text: string) => isSameCustomer(session) && port.tell(text);
      try {
        await lead(Object.freeze(draft), { ...port, ask, askForPassword, tell, session, known });
      } catch (error) {
        console.error('[order] The order was broken off:', error);
        tell('下单未完成，请先在当前委托中核对');
      } finally {
        store.setState({ isRunning: false, question: undefined });
      }
    },
    /** Call it on unmount. A confirmed order is still sent, unless it needs the trade password. */
    leave: () => answer('no'),
  };
}

export type OrderFlow = ReturnType<typeof createOrderFlow>;

type KnownResult = () => OrderCalcResult | undefined;

interface AskingPort extends OrderPort {
  ask: (question: OrderQuestion) => Promise<Reply>;
  /** The `sessionNumber()` at the press. */
  session: number;
  known: KnownResult;
}

async function lead(draft: OrderDraft, port: AskingPort): Promise<void> {
  const { account, orderType, price, quantity } = draft;
  if (!isPositive(quantity)) return port.tell('请输入数量');
  if (orderType !== 'Market' && !isPositive(price)) return port.tell('请输入价格');
  const findObstacle = port.watchAccount(account.partyCode);

  if (!(await isTickAccepted(draft, port))) return undefined;
  const calculation = (await port.calculation(draft)) ?? port.known();
  if (!(await port.isLoggedIn(account.partyCode))) return port.tell('交易账户未登录或登录已过期，请先登录');
  if (!(await isQuantityAccepted(draft, calculation, port))) return undefined;

  const currency = calculation?.tradingCurrency ?? draft.currency;
  if ((await port.ask({ kind: 'confirmation', draft: { ...draft, currency } })) === 'no') return undefined;
  return sendTracked({ subject: subjectOf(draft.instrumentId, account.partyCode), session: port.session }, async () => {
    const proof = { ...port, askForPassword: () => port.askForPassword(account) };
    const refusal = findObstacle() ?? (await missingProof(account.partyCode, proof)) ?? findObstacle();
    if (refusal) return port.tell(refusal);
    const order = {
      accountName: account.accountName,
      partyCode: account.partyCode,
      orderType,
      price: price || undefined,
      quantity: Number(quantity),
      instrumentId: draft.instrumentId,
      side: draft.side,
      predictiveFees: calculation?.predictiveFees,
      partyId: account.partyId,
    };
    await port.send(order, { session: port.session });
  });
}

/** For `useIsEarlierUnderWay`: a confirmed order is under way until the response, even if its page is closed. */
export const subjectOf = (instrumentId: string, partyCode: Id = '') => `order of ${instrumentId} for ${partyCode}`;

/** Warns about a price that isn't a multiple of the tick size: the exchange will refuse it. */
async function isTickAccepted(draft: OrderDraft, port: AskingPort): Promise<boolean> {
  if (draft.orderType === 'Market' || isMultiple(draft.price, draft.tick)) return true;
  const days = port.silentDays().tickSize;
  if ((await port.read(TICK_SILENCED_FOR_GOOD)) === 'true') return true;
  if (await isSilent(TICK_SILENCED_AT, days, port)) return true;
  const reply = await port.ask({ kind: 'tickSize', draft });
  if (reply === 'neverAgain') {
    if (days > 0) await silence(TICK_SILENCED_AT, port);
    else await port.write(TICK_SILENCED_FOR_GOOD, 'true').catch(reportNotKept);
  }
  return reply !== 'no';
}

async function isQuantityAccepted(
  draft: OrderDraft,
  calculation: OrderCalcResult | undefined,
  port: AskingPort,
): Promise<boolean> {
  const message = maximumWarning(draft, calculation);
  if (message) return (await port.ask({ kind: 'quantity', message })) !== 'no';
  if (isWholeLots(draft, calculation) || (await isSilent(LOT_SILENCED_AT, port.silentDays().lotSize, port)))
    return true;
  const reply = await port.ask({
    kind: 'quantity',
    message: '您所下订单不符合最小买卖单位的整数倍，可能导致下单失败，您确定要继续下单吗',
  });
  if (reply !== 'no') await silence(LOT_SILENCED_AT, port);
  return reply !== 'no';
}

function maximumWarning({ side, quantity }: OrderDraft, calculation: OrderCalcResult = {}): string | undefined {
  const isBuy = side === 'Buy';
  const [action, name] = isBuy ? ['买入', '最大可买'] : ['卖出', '持仓可卖'];
  const maximum = isBuy ? calculation.buyableQuantity : calculation.sellableQuantity;
  const number = readDecimal(maximum);
  if (!number) return `系统正在计算${name}数量，您确定要继续下单吗`;
  if (!readDecimal(quantity)?.gt(number)) return undefined;
  return `您输入的${action}数量${formatThousandSeparator(quantity)}大于${name}数量${number.toFormat()}，您确定要继续下单吗`;
}

/**
 * Whether the quantity is a multiple of the lot size. An odd lot can be sold if it is the whole position, or if the
 * position is smaller than one lot.
 */
export function isWholeLots(
  { side, quantity, lotSize }: Pick<OrderDraft, 'side' | 'quantity' | 'lotSize'>,
  calculation: OrderCalcResult = {},
): boolean {
  if (lotSize <= 1 || isMultiple(quantity, lotSize)) return true;
  const held = readDecimal(calculation.sellableQuantity);
  return side === 'Sell' && Boolean(held?.eq(quantity) || held?.lt(lotSize));
}

async function isSilent(key: string, days: number, { now, read }: OrderPort): Promise<boolean> {
  const age = now() - Number((await read(key)) ?? Number.NaN);
  return age >= 0 && age < days * DAY_MS;
}

const silence = (key: string, { now, write }: OrderPort) => write(key, String(now())).catch(reportNotKept);

/** The choice isn't stored, so the warning is shown again next time. */
const reportNotKept = (error: unknown) => console.warn('[order] The choice was not kept:', error);

/*
 * Changes an existing order by filling the same forms that new orders use. The order decides
 * between the closing and the opening variant, and `common` derives the start values, the refusal
 * and the request from it for both. The variants differ in their limits: an opening change takes
 * its maximum from the quote, or from the position if the order has no quote, while a closing
 * change always uses the position.
 */
import { useOrder } from '@/features/options/presentRecords';
import { dateText } from '@/features/options/rules/dates';
import { changeBody } from '@/features/options/rules/orderBodies';
import { formOf } from '@/features/options/rules/orderForm';
import { allows, isClosing, subjectOf } from '@/features/options/rules/orders';
import { inWan } from '@/features/options/rules/positions';
import { expectedFee, orderedPercent, ratioText } from '@/features/options/rules/premium';
import type { TradeParty } from '@/services/http/api/accounts';
import { type BrokerOrder, modifySubmitOrderApi } from '@/services/http/api/options';
import { preciseAdditionWithBigNumber } from '@/utils/number';
import { ClosingForm } from './ClosingForm';
import { useBrokerQuote, useBuyingPower, useClosable } from './loaders';
import { OpeningForm } from './OpeningForm';
import { quotedSize, Terms } from './Terms';
import type { OrderRequest } from './useOrderSending';

interface OrderChangeProps {
  account: TradeParty;
  order: BrokerOrder;
}

/** Changes an order that the broker has not confirmed yet. */
export function OrderChange({ account, order: listed }: OrderChangeProps) {
  // From here on the order from `useOrder` counts, not the listed one that came with the
  // navigation.
  const order = useOrder(account.partyCode, listed);
  // Two components instead of one with branches: each calls its own hooks, whose order must not
  // vary between renders.
  const Form = isClosing(order) ? ClosingChange : OpeningChange;
  return <Form account={account} order={order} />;
}

function OpeningChange({ account, order }: OrderChangeProps) {
  const { quoteId, orderNotional } = order;
  const quote = useBrokerQuote(account, quoteId);
  // A hook can't be skipped, so an order with a quote passes undefined in place of a position.
  const closable = useClosable(account, quoteId ? undefined : positionOf(order));
  const buyingPower = useBuyingPower(account);
  // Depending on the product, this is the premium of the order itself or that of the quote. Only
  // in the second case can a new quote change it.
  const percent = orderedPercent(order, quote.value);
  // The size and cost of the order itself are available again for its change.
  const withOwn = (value: number | undefined, own: unknown) =>
    value === undefined ? undefined : Number(preciseAdditionWithBigNumber(value, own));
  // With a quoted size of 200 and an order of 60, the maximum is 260. A quote without a size
  // counts as 0, which leaves just the order's own 60, whereas a quote that hasn't loaded leaves
  // the maximum undefined. The closable amount of a position is in yuan and must be converted:
  // 3,000,000 becomes 300. The buying power grows by the order's own fee in the same way, and
  // stays unknown until it has loaded.
  return (
    <OpeningForm
      {...common(account, order)}
      testID="option.open.modify"
      productType={order.productType || quote.value?.productType || 'VANILLA'}
      maximum={
        quoteId
          ? {
              ...quote,
              accepted: ratioText(percent), // the quote's other terms aren't on this page
              value: quote.value && withOwn(quote.value.quotedNotional ?? 0, orderNotional),
            }
          : { ...closable, value: inWan(closable.value)?.toNumber() }
      }
      percent={percent}
      buyingPower={{ ...buyingPower, value: withOwn(buyingPower.value, expectedFee(orderNotional, percent)) }}
    >
      <Terms
        account={account}
        {...underlying(order)}
        size={quotedSize(quote.value?.totalNotional ?? quote.value?.quotedNotional, quote.value?.enquiryNotional)}
        rows={[...structure(order), ['到期日', dateText(order.expiryDate)], ['期权费率', ratioText(percent)]]}
      />
    </OpeningForm>
  );
}

function ClosingChange({ account, order }: OrderChangeProps) {
  // `useClosable` is a hook even inside the JSX. It runs on every render, so nothing may return
  // before it.
  return (
    <ClosingForm
      {...common(account, order)}
      testID="option.close.modify"
      productType={order.productType ?? ''}
      closable={useClosable(account, positionOf(order))}
      longestMinutes={1440}
    >
      <Terms
        account={account}
        {...underlying(order)}
        rows={[...structure(order), ['平仓日', dateText(order.expiryDate)], ['期初价格', order.initialSpot]]}
      />
    </ClosingForm>
  );
}

/**
 * What both variants have in common. The refusal follows the operations that the order allows at
 * the moment, so it can appear or vanish while the page is open.
 */
const common = (account: TradeParty, order: BrokerOrder) => ({
  kind: 'change' as const,
  subject: subjectOf(order),
  account,
  title: '修改下单信息',
  buttonTitle: '确认修改',
  doneText: '修改成功，请等待审核',
  initial: formOf(order),
  refusal: allows(order, 'INFO_MODIFICATION') ? undefined : '该订单当前不支持修改',
  // The closing form adds the closable amount as a third argument. A change doesn't need it and
  // takes only the first two.
  request: (...[form, options]: Parameters<OrderRequest>) =>
    modifySubmitOrderApi(changeBody({ order, form, account }), options),
});

/** With the order's id, the server counts the order's own size as closable. */
const positionOf = ({ tradeId = '', orderId }: BrokerOrder) => ({ tradeIds: [tradeId], orderIdList: [orderId] });

/**
 * Without an instrument code the id is empty, and `Terms` then asks for no live quotes.
 */
const underlying = ({ orderId, instrumentCode, instrumentName }: BrokerOrder) => ({
  title: `订单编号：${orderId || '--'}`,
  instrumentId: instrumentCode ?? '',
  instrumentName,
});

/**
 * `as const` keeps each row a pair of label and value, as `Terms` requires; otherwise the rows
 * would widen to arrays of any length.
 */
const structure = ({ strategyName, termWithUnit, effectiveDate }: BrokerOrder) =>
  [
    ['结构', strategyName],
    ['期限', termWithUnit],
    ['起始日', dateText(effectiveDate)],
  ] as const;

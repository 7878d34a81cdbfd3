/*
 * Turns the position from the route into a closing order. The position supplies the terms, the
 * refusal and the ids by which the closable amount is loaded; `ClosingForm` does the checking and
 * hands back the form with the amount that was on screen, from which the request body is built.
 */
import { percentText } from '@/features/options/positions/profit';
import { usePosition } from '@/features/options/presentRecords';
import { dateText } from '@/features/options/rules/dates';
import { wanText } from '@/features/options/rules/enquiries';
import { closingBody } from '@/features/options/rules/orderBodies';
import { closeRefusal, inWan, underlyingOf } from '@/features/options/rules/positions';
import { useRoute } from '@/navigation/useRoute';
import { submitOrderApi } from '@/services/http/api/options';
import { ClosingForm } from './ClosingForm';
import { useClosable } from './loaders';
import { Terms } from './Terms';

/** Closes a position, completely or partly. */
export function PositionClosingScreen() {
  const { account, position: listed } = useRoute<'OutstandingSubmitOrderScreen'>().params;
  // The position from the route bridges the time, or the case, in which `usePosition` finds none.
  const position = usePosition(account.partyCode, listed.tradeId) ?? listed;
  const { tradeId, counterpartyId = '', orderId = '', strategyName, term, initialDate, dueDate } = position;
  const { instrumentId, instrumentName, ...underlying } = underlyingOf(position);
  // The position's own rate comes first. `??` keeps a rate of 0 and falls back only if there is
  // none.
  const rate = position.initialPremiumRate ?? underlying.initialPremiumRate;
  const closable = useClosable(account, {
    tradeIds: [tradeId],
    counterpartyIds: [counterpartyId],
    orderIdList: [orderId],
  });
  // `shown` goes into the body instead of `closable.value`, which may have changed since the
  // press. For the size of the position `||` is used, so a `notional` of 0 also falls through to
  // `tradeNotional`.
  return (
    <ClosingForm
      kind="closing"
      subject={`option position ${tradeId}`}
      account={account}
      title="平仓下单"
      buttonTitle="平仓"
      doneText="平仓订单提交成功"
      testID="option.close"
      productType={position.productType ?? ''}
      closable={closable}
      refusal={closeRefusal(position)}
      request={(form, options, shown) =>
        submitOrderApi(closingBody({ position, closable: shown, form, account }), options)
      }
    >
      <Terms
        account={account}
        title={`合约ID：${position.tradeConfirmationId || '--'}`}
        instrumentId={instrumentId}
        instrumentName={instrumentName}
        size={{ label: '持仓规模', text: wanText(inWan(position.notional || position.tradeNotional || 0)) }}
        rows={[
          ['结构', strategyName],
          ['期限', term],
          ['期权费率', percentText(rate)],
          ['起始日', dateText(initialDate)],
          ['结束日', dateText(dueDate ?? underlying.dueDate)],
        ]}
      />
    </ClosingForm>
  );
}

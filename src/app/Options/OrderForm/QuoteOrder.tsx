/*
 * Orders on a live quote that may change or be withdrawn while the customer is looking at it. One
 * text of the terms, from `termsOf`, drives both the time to read and the notice of an update. The
 * quote also supplies the maximum, the premium and the request, so without it the page shows a
 * loading or failed state and has nothing to send.
 */
import { useEffect, useRef } from 'react';
import { useIsRead } from '@/components/hooks/useIsRead';
import { Toast } from '@/components/Toast';
import { dateText } from '@/features/options/rules/dates';
import { openingBody } from '@/features/options/rules/orderBodies';
import {
  isWithdrawn,
  otherFigureLabel,
  premiumPercent,
  quotedFigure,
  ratioText,
} from '@/features/options/rules/premium';
import type { TradeParty } from '@/services/http/api/accounts';
import { type EnquiryLine, submitOrderApi } from '@/services/http/api/options';
import { numberIn, termsOf, useBrokerQuote, useBuyingPower } from './loaders';
import { OpeningForm } from './OpeningForm';
import { NoTerms, quotedSize, Terms } from './Terms';

/** An order on a broker's quote for one line of an enquiry. */
export function QuoteOrder({ account, line }: { account: TradeParty; line: EnquiryLine }) {
  const loaded = useBrokerQuote(account, line.quoteId);
  const buyingPower = useBuyingPower(account);
  const quote = loaded.value;
  // Undefined without a quote, so a quote that is still loading isn't called expired.
  const isOver = quote && isWithdrawn(quote);
  const terms = quote && termsOf(quote);
  // Starts again with each new text of terms. It travels with the maximum, through which the
  // sending learns whether the quote has been on screen long enough.
  const isRead = useIsRead(terms);
  // A withdrawn quote gets no notice of an update, as the refusal already tells the customer about
  // it.
  useNewTermsNotice(isOver ? undefined : terms);
  const percent = quote && premiumPercent(quote, line);
  const otherFigure = quote && otherFigureLabel(quote);
  // A quote without a readable size sets no upper limit, hence infinity. Undefined is kept for a
  // missing quote: `OpeningForm` takes it to mean that the kind of product may be unknown and then
  // applies no minimum.
  return (
    <OpeningForm
      kind="opening"
      subject={`option quote ${line.quoteId}`}
      account={account}
      title="询价下单"
      buttonTitle="下单"
      doneText="订单提交成功"
      testID="option.open"
      productType={quote?.productType || 'VANILLA'}
      maximum={{
        ...loaded,
        isRead,
        isExplained: !quote, // then the reason stands in place of the terms
        value: quote && (numberIn(quote.quotedNotional) ?? Number.POSITIVE_INFINITY),
      }}
      percent={percent}
      buyingPower={buyingPower}
      refusal={isOver ? '报价已失效，请重新询价' : undefined}
      request={
        quote ? (form, options) => submitOrderApi(openingBody({ quote, line, form, account }), options) : undefined
      }
    >
      {quote ? (
        <Terms
          account={account}
          title={`询价单号：${line.orderId || '--'}`}
          instrumentId={quote.instrumentCode ?? ''}
          instrumentName={quote.instrumentName}
          size={quotedSize(quote.quotedNotional, quote.enquiryNotional)}
          rows={[
            ['结构', quote.strategyName],
            ['期限', quote.termWithType],
            ['起始日', dateText(quote.effectiveDate)],
            ['到期日', dateText(quote.expiryDate)],
            ['期权费率', ratioText(percent)],
            ...(otherFigure ? [[otherFigure, ratioText(quotedFigure(quote))] as const] : []),
          ]}
        />
      ) : (
        <NoTerms {...loaded} />
      )}
    </OpeningForm>
  );
}

/** The customer may be about to accept the terms before these. */
function useNewTermsNotice(terms: string | undefined) {
  // The last terms that existed, not those of the last render.
  const seen = useRef(terms);
  useEffect(() => {
    if (terms && seen.current && terms !== seen.current) Toast.info('报价已更新，请重新确认');
    // Missing terms don't erase the earlier ones. For terms A, then none, then B, the notice
    // appears at B; for none, then A, it doesn't, as there was nothing to replace.
    seen.current = terms ?? seen.current;
  }, [terms]);
}

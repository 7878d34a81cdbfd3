/*
 * Builds the swap order page around one form and one running order. The hooks depend on each other
 * in sequence: the order flow tells whether an order is running, the form needs that, the account
 * hook resets the form, and the calculation needs both form and account. From these the permission
 * decides what the bottom button says and does. A press either reloads what is lacking or turns
 * the form into a draft and hands it to the flow, whose questions are shown by `OrderQuestions`.
 * While an order is running, the form stands still and neither a new side nor another instrument
 * is taken over.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { Banner } from '@/components/Banner';
import { BottomBtn } from '@/components/BottomBtn';
import { FiveLevelQuotes } from '@/components/FiveLevelQuotes';
import { ScrollForm, useKeyboardFrame } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { EARLIER_UNDER_WAY, useIsEarlierUnderWay } from '@/components/requests/underWay';
import { StandStill } from '@/components/StandStill';
import { PositionsAndOrders } from '@/features/swapOrders/PositionsAndOrders';
import { AccountPicker } from '@/features/tradingAccount/AccountPicker';
import { isCurrencyAllowed, orderPermission } from '@/features/tradingAccount/permission';
import { type TradingAccount, useTradingAccount } from '@/features/tradingAccount/useTradingAccount';
import { allowSwipeBack } from '@/navigation/leaving';
import { getHideCumFeesApi, type OrderSide } from '@/services/http/api/orders';
import { useGlobalStore } from '@/stores/global';
import type { LoadState } from '@/stores/realtime/reloads';
import type { Instrument } from '@/utils/instrument';
import { calculationBody } from './calculation';
import { FieldRow } from './FieldRow';
import { OrderFields } from './OrderFields';
import { OrderQuestions } from './OrderQuestions';
import { type OrderDraft, subjectOf } from './orderFlow';
import { QuoteBlock } from './QuoteBlock';
import { useCalculation } from './useCalculation';
import { useOrderFlow } from './useOrderFlow';
import { type OrderFormState, useOrderForm } from './useOrderForm';

interface SwapOrderProps {
  instrument: Instrument;
  instrumentState: LoadState;
  reloadInstrument: () => Promise<void>;
  hasQuotes: boolean;
  /** The side requested when the page was opened. Each navigation passes a new object, even for the same side. */
  opening: { tradeType?: OrderSide };
  /** Replaces the instrument of this page. */
  onTrade: (instrument: Instrument, side: OrderSide) => void;
}

/** The order form for buying or selling an instrument as a swap. */
export function SwapOrder({
  instrument,
  instrumentState,
  reloadInstrument,
  hasQuotes,
  opening,
  onTrade,
}: SwapOrderProps) {
  const colors = useGlobalStore((state) => state.colors);
  // The keyboard frame is null while there is no keyboard. The bottom button is left out as long
  // as there is one.
  const isTyping = useKeyboardFrame() !== null;
  const flow = useOrderFlow();
  // Selects a single flag from the flow's store. It is passed on to the form, the account hook and
  // the button, so that they agree on whether an order is running.
  const isOrdering = useStore(flow.store, (state) => state.isRunning);
  const form = useOpenedForm({ instrument, opening, isOrdering });
  const trading = useTradingAccount({
    // An account suits only if it is enabled for swaps and its currency is allowed for this
    // instrument. The picker below disables accounts by the same currency rule.
    suits: (one) => one.enableSwap && isCurrencyAllowed(one, instrument),
    isSending: isOrdering,
    onReplaced: form.startAnew, // price and quantity were meant for the other account
  });
  const { account } = trading;
  const { instrumentId } = instrument;
  // Without an account there is no request body, and the hook gets the empty value instead. The
  // spread form supplies side, order type, price, quantity and tick.
  const calculation = useCalculation(account && calculationBody({ ...form, instrumentId, account }));
  // While the flow has a question open, swiping back is off, so that the gesture can't leave the
  // page with the question unanswered.
  useSwipeBackOff(useStore(flow.store, (state) => state.question !== undefined));
  const showsFees = useShowsFees();
  // Looks for an earlier request about the same instrument and account. If there is one, its
  // button props are spread after title, disabled and loading, so they win over those.
  const isEarlierUnderWay = useIsEarlierUnderWay(subjectOf(instrumentId, account?.partyCode), { pending: isOrdering });

  // Takes everything the account hook returns, together with the instrument and its load state,
  // since either of the two may be what prevents an order.
  const permission = orderPermission({ ...trading, instrument, instrumentState });
  const press = () => {
    if (permission.action === 'reload') {
      // The instrument is loaded again only if it had failed, otherwise `false` takes its place,
      // which `Promise.all` accepts as a finished value. The account data is loaded again in both
      // cases, at the same time.
      return Promise.all([instrumentState === 'failed' && reloadInstrument(), trading.reload()]);
    }
    // The draft is built at the press from the values of the current render. Without an account
    // nothing starts.
    return account && flow.start(draftOf(form, instrument, account), calculation.known);
  };

  const card = [styles.card, { backgroundColor: colors.background }];
  return (
    <>
      <ScrollForm contentContainerStyle={styles.content}>
        {hasQuotes && <QuoteBlock instrument={instrument} />}
        {/* live, since the customer watches the order book while an order is running */}
        <StandStill when={isOrdering} isLive style={styles.order}>
          {hasQuotes && (
            <FiveLevelQuotes quote={form.quote} handlePress={(price) => Number(price) > 0 && form.fill({ price })} />
          )}
          <View style={card}>
            <FieldRow label="账户">
              <AccountPicker trading={trading} isDisabled={(one) => !isCurrencyAllowed(one, instrument)} />
            </FieldRow>
            {trading.notice && <Banner text={`${trading.notice}，价格和数量已重置`} onClose={trading.closeNotice} />}
            {permission.warning && <Banner text={permission.warning} />}
            <OrderFields
              {...{ instrument, form, showsFees }}
              calculation={calculation.result}
              isCalculating={calculation.isLoading}
            />
          </View>
        </StandStill>
        {trading.detail.partyCode && (
          <PositionsAndOrders onTrade={(other, side) => !isOrdering && onTrade(other, side)} />
        )}
      </ScrollForm>
      {!isTyping && (
        <BottomBtn
          title={permission.label}
          disabled={permission.action === 'none'}
          loading={isOrdering}
          {...(isEarlierUnderWay && EARLIER_UNDER_WAY)}
          onPress={press}
        />
      )}
      <OrderQuestions flow={flow} />
    </>
  );
}

interface OpenedFormOptions extends Pick<SwapOrderProps, 'instrument' | 'opening'> {
  isOrdering: boolean;
}

/** The order form. Opening the page again with a side switches the form to it. */
function useOpenedForm({ instrument, opening, isOrdering }: OpenedFormOptions): OrderFormState {
  // The side falls back to Buy only for the first opening. A later opening without a side leaves
  // the form on the side it has.
  const form = useOrderForm(instrument, { firstSide: opening.tradeType ?? 'Buy', isOrdering });
  const [seen, setSeen] = useState(opening);
  // Compares the objects, not the sides: a second request for Sell must switch a form that the
  // user has set to Buy in between. During an order `seen` stays behind, so the switch is made up
  // for in the first render after the order has ended.
  if (seen !== opening && !isOrdering) {
    setSeen(opening);
    if (opening.tradeType) form.setSide(opening.tradeType);
  }
  return form;
}

type Account = NonNullable<TradingAccount['account']>;

/**
 * Reduces form, instrument and account to the fields of a draft. Missing values have fallbacks:
 * with no `tradingCurrency` and a `currency` of HKD the draft has HKD, with neither it has CNY. An
 * instrument without a type takes that of the quote, and an undefined lot size counts as 1.
 */
const draftOf = (form: OrderFormState, instrument: Instrument, account: Account): OrderDraft => {
  const { instrumentId, instrumentName, instrumentType, tradingCurrency, currency, lotSize = 1 } = instrument;
  const { partyCode, partyId, partyName, accountName, label } = account;
  const { side, orderType, price, quantity, tick, quote } = form;
  return {
    instrumentId,
    instrumentName,
    instrumentType: instrumentType ?? quote?.type,
    currency: tradingCurrency ?? currency ?? 'CNY',
    lotSize,
    account: { partyCode, partyId, partyName, accountName, label },
    side,
    orderType,
    price,
    quantity,
    tick,
    latestPrice: quote?.latestPrice,
  };
};

function useSwipeBackOff(isAsked: boolean) {
  const navigation = useNavigation();
  // Runs again whenever the question opens or closes, which turns the gesture off and on again.
  useEffect(() => allowSwipeBack(navigation, !isAsked), [navigation, isAsked]);
}

/** Whether to show fees, which the server configures. They are hidden until it has responded. */
function useShowsFees(): boolean {
  const [showsFees, setShowsFees] = useState(false);
  useEffect(() => {
    const controller = new AbortController();
    // The setting says whether to hide fees, so it is inverted here: the string 'true' gives
    // false, while any other value, or a response without data, gives true.
    void getHideCumFeesApi({ signal: controller.signal }).then(({ data }) => {
      if (!controller.signal.aborted) setShowsFees(data?.configValue !== 'true');
    });
    // Leaving the page aborts the request. The check of the signal above then keeps a late
    // response from setting state.
    return () => controller.abort();
  }, []);
  return showsFees;
}

const styles = StyleSheet.create({
  content: { gap: 10, paddingBottom: 16 },
  order: { gap: 10 },
  card: { gap: 6, paddingHorizontal: 16, paddingVertical: 10 },
});

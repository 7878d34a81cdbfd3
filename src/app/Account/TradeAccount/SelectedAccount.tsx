/*
 * Lays out the page of the selected trade account for the business shown, swaps or options. The
 * account store decides which buttons and lists appear, while the parent supplies the settlement
 * notice and its own part of the refresh. Pulling down reloads the parent's data, the account's
 * details and the lists of the shown business together. A press on a button goes through the
 * action table, and through the guard if the action has one, before a page opens. Option funds are
 * polled by a component that exists while options are shown.
 */
import { useNavigation } from '@react-navigation/native';
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { PullToRefresh } from '@/components/PullToRefresh';
import { OptionCard, type OptionCardHandle } from '@/features/options/OptionCard';
import { PositionsAndOrders } from '@/features/swapOrders/PositionsAndOrders';
import { transitionMark } from '@/navigation/transitionMark';
import { selectedPartyCode, useAccountStore } from '@/stores/account';
import { reloadPart } from '@/stores/account/hooks';
import { useReloads } from '@/stores/realtime/useReloads';
import { idText } from '@/utils/id';
import { withTimeout } from '@/utils/withTimeout';
import { tradeAccountOptionButtons, tradeAccountSwapButtons } from '../components/accountButtons';
import { FunctionButtons } from '../components/FunctionButtons';
import { useIsAccountPageShown } from '../useAccountPage';
import { TradeAccountCard } from './Card';
import { SettlementNotice, type useSettlementNotice } from './SettlementNotice';
import { tradeAccountActions } from './tradeAccountActions';
import { useGuardedAction } from './useGuardedAction';

/**
 * Upper limit for a pull to refresh, however many loads it waits for.
 */
const REFRESH_TIMEOUT_MS = 10_000;

interface SelectedAccountProps {
  notice: ReturnType<typeof useSettlementNotice>;
  onRefresh: () => Promise<unknown>;
}

/** The selected trade account: its funds, its actions, and its positions and orders. */
export function SelectedAccount({ notice, onRefresh }: SelectedAccountProps) {
  const business = useAccountStore((state) => state.shownBusiness);
  // Each business has its own flag in the account's details. Without it the buttons and lists are
  // left out, while the card and the notice stay.
  const hasBusiness = useAccountStore(({ trsAccountDetail }) =>
    business === 'SWAP' ? trsAccountDetail.enableSwap : trsAccountDetail.enableOption,
  );
  const isShown = useIsAccountPageShown('交易账户');
  // Filled while the option card is mounted, and null for swaps or when the account has no
  // options.
  const optionCard = useRef<OptionCardHandle>(null);
  // Swap lists are parts of the store, while the option card reloads itself through its handle.
  // Without a card this gives undefined, which Promise.all takes as already done.
  const refreshLists = () => (business === 'SWAP' ? refreshSwapLists() : optionCard.current?.refresh());
  const refresh = () => {
    // All loads start at once, so the refresh lasts as long as the slowest of them, not as long as
    // their sum.
    const loads = [onRefresh(), reloadPart('accountDetail'), refreshLists()];
    return withTimeout(Promise.all(loads), REFRESH_TIMEOUT_MS, '刷新超时');
  };
  return (
    <PullToRefresh onRefresh={refresh}>
      <View style={styles.page}>
        <SettlementNotice {...notice} />
        <TradeAccountCard />
        {hasBusiness && <Actions />}
        {hasBusiness &&
          (business === 'SWAP' ? (
            <PositionsAndOrders isShown={isShown} />
          ) : (
            <OptionCard ref={optionCard} isShown={isShown} />
          ))}
        {business === 'OPTION' && <OptionFundsPoll />}
      </View>
    </PullToRefresh>
  );
}

/**
 * Waits for both lists; they are separate parts of the store and load side by side.
 */
const refreshSwapLists = () => Promise.all([reloadPart('positions'), reloadPart('orders')]);

/** The buttons for the selected business. */
function Actions() {
  const navigation = useNavigation();
  const business = useAccountStore((state) => state.shownBusiness);
  // Accounts with this margin mode don't get the button for limit adjustment; their other swap
  // buttons stay.
  const isVariable = useAccountStore((state) => state.trsAccountDetail.swapMarginMode === 'VARIABLE_LEVERAGE');
  // While a guard is being checked, the button it belongs to shows as loading.
  const { run, isChecking } = useGuardedAction();
  const swapButtons = tradeAccountSwapButtons.filter(({ action }) => !(isVariable && action === 'limitAdjustment'));
  const buttons = business === 'SWAP' ? swapButtons : tradeAccountOptionButtons;
  return (
    <FunctionButtons
      items={buttons}
      loading={buttons.find(({ action }) => isChecking(tradeAccountActions[action].guard))?.action}
      onItemPress={({ action, params }) => {
        // Read at the press instead of through a subscription, so the guard and the page get the
        // account as it is at that moment.
        const accountDetail = useAccountStore.getState().trsAccountDetail;
        const { guard, open } = tradeAccountActions[action];
        // Kept as a function because a guard may have to wait for the server first. The transition
        // mark is then made when the page really opens. The button's own params come later in the
        // object and win over accountDetail if the names are equal.
        const openPage = () => open(navigation, { accountDetail, ...params, ...transitionMark() });
        // The guard decides whether openPage is called at all; without a guard the page opens at
        // once.
        if (guard) void run(accountDetail, guard, openPage);
        else openPage();
      }}
    />
  );
}

const OPTION_FUNDS_MS = 2000;

/** Option funds change with the market and aren't pushed, so they are polled. */
function OptionFundsPoll() {
  // The reloads are tied to this account through the subject below.
  const account = useAccountStore(selectedPartyCode);
  // Taken without a subscription, as the handler is needed here but no state that changes.
  const { syncOptionFundsHandle } = useAccountStore.getState();
  const isShown = useIsAccountPageShown('交易账户');
  useReloads(() => syncOptionFundsHandle({ isQuiet: true }), {
    subject: idText(account),
    isShown,
    pollMs: OPTION_FUNDS_MS,
  });
  // Renders nothing. As a component of its own, it starts and ends the polling by being mounted
  // and unmounted.
  return null;
}

const styles = StyleSheet.create({ page: { gap: 12, paddingHorizontal: 12, paddingTop: 6, paddingBottom: 20 } });

/*
 * Lays out the capital account page as one pull-to-refresh column: the summary or a load failure,
 * the function buttons, the pending approvals, then a block per stored account. The accounts and
 * the visibility switch are read from the account store, so the blocks follow changes made
 * elsewhere. A button press runs through `useNewestAction` to the entry of `useCapitalFunctions`
 * with the same action name.
 */
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { PullToRefresh } from '@/components/PullToRefresh';
import { useAccountStore } from '@/stores/account';
import { withTimeout } from '@/utils/withTimeout';
import { fundAccountButtons } from '../../components/accountButtons';
import { FunctionButtons } from '../../components/FunctionButtons';
import { CapitalShowScreen } from './CapitalShowScreen';
import { CurrencyFunds, sortedByCurrency } from './CurrencyFunds';
import { PendingApproval } from './PendingApproval';
import { type CapitalAction, useCapitalFunctions } from './useCapitalFunctions';
import { useNewestAction } from './useNewestAction';

/** Timeout for the refresh indicator only; a late response is still used. */
const REFRESH_MS = 10_000;

interface CapitalHomeProps {
  /** The accounts couldn't be loaded, and none are stored. */
  hasFailed: boolean;
  /**
   * Serves both the pull gesture and the retry button; only the pull is wrapped in the timeout.
   */
  onRefresh: () => Promise<unknown>;
}

/** The customer's capital accounts, with the buttons for deposits, transfers and so on. */
export function CapitalHome({ hasFailed, onRefresh }: CapitalHomeProps) {
  const accounts = useAccountStore((state) => state.capitalAccountList);
  const functions = useCapitalFunctions();
  // A press on another button turns the earlier `isWanted` false, so a late answer to the earlier
  // request opens nothing.
  const { press, loading } = useNewestAction((action: CapitalAction, isWanted) => functions[action](isWanted));
  const isVisible = useAccountStore((state) => state.capitalEyeVisible);
  return (
    <PullToRefresh onRefresh={() => withTimeout(onRefresh(), REFRESH_MS, '刷新超时')}>
      <View style={styles.page}>
        {hasFailed ? <LoadFailed onRetry={onRefresh} /> : <CapitalShowScreen />}
        <FunctionButtons items={fundAccountButtons} onItemPress={({ action }) => press(action)} loading={loading} />
        <PendingApproval />
        {sortedByCurrency(accounts).map((account) => (
          <CurrencyFunds key={account.accountId} account={account} isVisible={isVisible} />
        ))}
      </View>
    </PullToRefresh>
  );
}

const styles = StyleSheet.create({ page: { gap: 12, paddingHorizontal: 12, paddingTop: 6, paddingBottom: 20 } });

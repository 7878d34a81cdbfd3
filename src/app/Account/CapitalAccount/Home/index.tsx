import { StyleSheet, View } from 'react-native';
import { PullToRefresh } from '@/components/PullToRefresh';
import { TradePasswordModal } from '@/components/TradePasswordModal';
import { useAccountStore } from '@/stores/account';
import { withTimeout } from '@/utils/withTimeout';
import { FunctionButtons } from '../../components/FunctionButtons';
import { fundAccountButtons } from '../../components/functionButtons';
import { CapitalShowScreen } from './CapitalShowScreen';
import { CurrencyFunds, sortedByCurrency } from './CurrencyFunds';
import { PendingApproval } from './PendingApproval';
import { useCapitalEye } from './useCapitalEye';
import { useCapitalFunctions } from './useCapitalFunctions';

/** After this time the sign of refreshing goes; a late answer still counts. */
const REFRESH_MS = 10_000;

/** The customer's capital accounts, and what can be done with them. */
export function CapitalHome({ onRefresh }: { onRefresh: () => Promise<unknown> }) {
  const accounts = useAccountStore((state) => state.capitalAccountList);
  const partyCode = useAccountStore((state) => state.capitalSummary.partyCode);
  const functions = useCapitalFunctions();
  const { dialog, ...eye } = useCapitalEye();
  return (
    <>
      <PullToRefresh onRefresh={() => withTimeout(onRefresh(), REFRESH_MS, '刷新超时')}>
        <View style={styles.page}>
          <CapitalShowScreen {...eye} />
          <FunctionButtons items={fundAccountButtons} onItemPress={({ action }) => functions[action]()} />
          <PendingApproval />
          {sortedByCurrency(accounts).map((account) => (
            <CurrencyFunds key={account.accountId} account={account} isVisible={eye.isOpen} />
          ))}
        </View>
      </PullToRefresh>
      <TradePasswordModal defaultExtraText={partyCode} {...dialog} />
    </>
  );
}

const styles = StyleSheet.create({ page: { gap: 12, paddingHorizontal: 12, paddingTop: 6, paddingBottom: 20 } });

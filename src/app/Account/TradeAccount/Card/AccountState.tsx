/*
 * Shows up to two marks side by side, the account's status and its risk status, with an
 * explanation of the risk as the tip. Either mark can be missing on its own; a dash appears only
 * when both are.
 */
import { StyleSheet, Text, View } from 'react-native';
import { StateMark } from '@/components/StateMark';
import { ACCOUNT_STATUS_MAP } from '@/config/tradeAccounts';
import type { SelectedTradeAccount } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { DataItem } from '../../components/DataItem';
import { RiskExplanation } from '../RiskExplanation';

/** The status of a trade account and its risk status. Both are visible even when the amounts are hidden. */
export function AccountState({ account }: { account: SelectedTradeAccount }) {
  const success = useGlobalStore((state) => state.colors.success);
  const { partyCode, accountStatus = '', riskControlDirection, riskControlIndicator, swapFundDetail } = account;
  // A status without an entry in the map gives undefined, and no mark is drawn for it.
  const status = ACCOUNT_STATUS_MAP[accountStatus];
  // An empty colour code falls back to the success colour too, just as an empty risk status reads
  // 安全.
  const riskColor = swapFundDetail?.riskStatusColorCode || success;
  // Any direction other than 高于, even a missing one, counts as margin mode in the explanation.
  return (
    <DataItem
      label="账户状态"
      tip={
        <RiskExplanation
          partyCode={partyCode}
          isMarginMode={riskControlDirection !== '高于'}
          indicator={riskControlIndicator}
        />
      }
      value={
        status || swapFundDetail ? (
          <View style={styles.states}>
            {status && <StateMark {...status} />}
            {swapFundDetail && (
              <Text style={[styles.risk, { backgroundColor: riskColor }]}>{swapFundDetail.riskStatus || '安全'}</Text>
            )}
          </View>
        ) : (
          '-'
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  // a long risk status wraps onto a line of its own
  states: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6, rowGap: 2, maxWidth: '100%' },
  risk: {
    overflow: 'hidden',
    paddingHorizontal: 6,
    borderRadius: 2,
    fontSize: 12,
    lineHeight: 22,
    fontWeight: '500',
    color: '#fff',
  },
});

/*
 * Lets the customer pick one of their trade accounts and an account type, and hands both to the
 * shared transfer page with the form. The choice in the form is only an id, which is looked up in
 * the store's list on every render; the picked account's details are then requested separately.
 * Until these arrive, the page shows a hint, a spinner or a link to retry in place of the account
 * types.
 */
import { useEffect } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { FormRow } from '@/components/FormRow';
import { useAnswer } from '@/components/hooks/useAnswer';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Link } from '@/components/Link';
import { SelectModal } from '@/components/SelectModal';
import { BUSINESSES } from '@/config/accountTypes';
import { getTradeAccountDetailApi, type TradeAccountRecord } from '@/services/http/api/accounts';
import { useAccountStore, withNewerFields } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { businessesOf } from '../tradeAccountRules';
import { ButtonSwitch } from './ButtonSwitch';
import { TransferPage } from './TransferPage';
import { useTransferForm } from './useTransferForm';

/** Moves money into any of the customer's trade accounts. */
export function CapitalTransferScreen() {
  const form = useTransferForm();
  const accounts = useAccountStore((state) => state.trsAccountList).filter(
    ({ accountStatus }) => accountStatus === 'NORMAL',
  );
  // The picker shows its spinner only while the list isn't ready and there is nothing to offer, so
  // accounts already held stay selectable during an update.
  const isListReady = useAccountStore((state) => state.trsAccountListReady);
  // Updates the list once, when the page opens. The void keeps the promise from being returned to
  // React, which expects a cleanup function or nothing.
  useEffect(() => void useAccountStore.getState().syncTradeAccountListHandle(), []);

  // Undefined before a choice, and also when the chosen account leaves the list or its status is
  // no longer NORMAL.
  const picked = accounts.find(({ value }) => value === form.values.accountUniqueId);
  const { account, isLoading, reload } = useTradeAccountDetail(picked);
  const offered = account ? businessesOf(account) : [];
  // A type chosen for one account may not exist for the next, so the choice counts only if this
  // account offers it; otherwise the first offered type applies. With none offered it is
  // undefined, and the switch shows its empty text.
  const business = offered.find((one) => one === form.values.businessType) ?? offered[0];
  const partyCode = useAccountStore((state) => state.capitalAccountList[0]?.partyCode);
  return (
    <TransferPage
      testID="capital.transfer"
      form={form}
      account={account}
      business={business}
      password={{ desc: '请输入资金账户交易密码', defaultExtraText: partyCode }}
      records={picked && { defaultSelectSubAccount: picked }}
      missingAmount="划转资金不能为空"
    >
      <FormRow label="交易账户">
        <SelectModal
          direction="row-reverse"
          textSize={16}
          loading={!isListReady && accounts.length === 0}
          option={accounts}
          value={picked?.value}
          onChange={form.chooseAccount}
        />
      </FormRow>
      {account && (
        <FormRow label="账户类型">
          <ButtonSwitch
            option={offered.map((value) => ({ value, ...BUSINESSES[value] }))}
            value={business}
            onChange={form.chooseBusiness}
            emptyText="该交易账户暂无可选账户类型"
          />
        </FormRow>
      )}
      {!picked && <Hint text="请先选择转入的交易账户" />}
      {picked && !account && isLoading && <Loading />}
      {picked && !account && !isLoading && (
        <Link handlePress={() => void reload()} style={styles.retry}>
          加载失败，点击重试
        </Link>
      )}
    </TransferPage>
  );
}

/** The account with its terms, which the list doesn't have. */
function useTradeAccountDetail(picked?: TradeAccountRecord) {
  const { data, ...state } = useAnswer(getTradeAccountDetailApi, picked && { orderAccountUsername: picked.partyName });
  // An answer without a summary counts as no account, so the page offers the retry link once
  // loading has ended.
  return { account: picked && data?.summary && withNewerFields(picked, data), ...state };
}

function Hint({ text }: { text: string }) {
  const color = useQuietColor();
  return (
    <View style={styles.hint}>
      <Icon name="info-circle" size={16} color={color} />
      <Text style={{ color }}>{text}</Text>
    </View>
  );
}

function Loading() {
  const color = useGlobalStore((state) => state.colors.primary);
  return <ActivityIndicator color={color} accessibilityLabel="加载中" style={styles.loading} />;
}

const styles = StyleSheet.create({
  hint: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingVertical: 8 },
  loading: { paddingVertical: 24 },
  retry: { textAlign: 'center' },
});

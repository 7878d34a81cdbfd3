/*
 * Lets the customer pick a receiving account and business, then hands both to the shared transfer
 * page. The list supplies the accounts, but a picked one must first have its details loaded, since
 * they decide which businesses and currencies are offered. Until then the page gets no account and
 * shows a hint, a spinner or a retry link in place of the remaining fields. Picking another
 * account clears the currency and ticks, while the amount and the business choice stay in the
 * form.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FormRow } from '@/components/FormRow';
import { useAnswer } from '@/components/hooks/useAnswer';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { SelectModal } from '@/components/SelectModal';
import { BUSINESSES } from '@/config/accountTypes';
import { getTradeAccountDetailApi, type TradeAccountRecord } from '@/services/http/api/accounts';
import { type SelectedTradeAccount, useAccountStore, withListedIds, withNewerFields } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { isSameId } from '@/utils/id';
import { RetryLink } from '../payment/RetryLink';
import { businessesOf } from '../tradeAccountRules';
import { ButtonSwitch } from './ButtonSwitch';
import { TransferPage } from './TransferPage';
import { useTransferForm } from './useTransferForm';

/** Transfers money into any of the customer's trade accounts. */
export function CapitalTransferScreen() {
  const form = useTransferForm();
  // Filtered at each render, so a picked account that stops being NORMAL is no longer found below
  // and the page returns to the hint.
  const accounts = useAccountStore((state) => state.trsAccountList).filter(
    ({ accountStatus }) => accountStatus === 'NORMAL',
  );
  const list = useUpToDate('tradeAccounts');
  // A reload with accounts already listed shows no spinner in the picker, so the customer can keep
  // choosing.
  const isLoadingList = list.state === 'loading';

  // Only the code is kept in the form; the record is looked up again, so it follows updates of the
  // list.
  const picked = accounts.find(({ partyCode }) => isSameId(partyCode, form.values.partyCode));
  const { account, isLoading, reload } = useTradeAccountDetail(picked);
  // Empty before the details arrive and also when both flags are false. The second case shows the
  // empty text, and without a business the submit button stays disabled.
  const offered = account ? businessesOf(account) : [];
  // The stored choice may come from the previous account. If OPTION was chosen and the new account
  // offers just SWAP, the result is SWAP.
  const business = offered.find((one) => one === form.values.businessType) ?? offered[0];
  const capitalCode = useAccountStore((state) => state.capitalAccountList[0]?.partyCode);
  return (
    <TransferPage
      testID="capital.transfer"
      form={form}
      account={account}
      business={business}
      password={{ account: 'capital', desc: '请输入资金账户交易密码', capitalName: capitalCode }}
      records={picked && { defaultSelectSubAccount: picked }}
      amountName="划转资金"
    >
      <FormRow label="交易账户">
        {list.isKnown || accounts.length > 0 || isLoadingList ? (
          <SelectModal
            direction="row-reverse"
            textSize={16}
            loading={isLoadingList && accounts.length === 0}
            option={accounts.map(({ partyCode, partyName, label, accountStatus }) => ({
              value: partyCode,
              label: label || partyName,
              accountStatus,
            }))}
            value={picked?.partyCode}
            onChange={form.chooseAccount}
          />
        ) : (
          <RetryLink onRetry={list.reload} />
        )}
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
      {picked && !account && isLoading && <Loading style={styles.loading} />}
      {picked && !account && !isLoading && (
        <View style={styles.retry}>
          <RetryLink onRetry={reload} />
        </View>
      )}
    </TransferPage>
  );
}

/** Some services leave out the summary, which repeats other fields. A response without either says nothing. */
const isDetail = ({ summary, enableSwap, enableOption }: SelectedTradeAccount) =>
  (summary ?? enableSwap ?? enableOption ?? null) !== null;

/** Loads the terms of the account, which the list doesn't have. */
function useTradeAccountDetail(picked?: TradeAccountRecord) {
  // The request uses the party name, not the code that identifies the account in the form. A
  // response without a summary or either flag yields no account, and as loading has ended, the
  // screen offers a retry. A flag of false does count as an answer, which is why the check
  // compares with null.
  const { data, ...state } = useAnswer(getTradeAccountDetailApi, picked && { orderAccountUsername: picked.partyName });
  return {
    account: picked && data && isDetail(data) ? withNewerFields(picked, withListedIds(picked, data)) : undefined,
    ...state,
  };
}

/**
 * Stands where the fields of the account will appear.
 */
function Hint({ text }: { text: string }) {
  const color = useQuietColor();
  return (
    <View style={styles.hint}>
      <Icon name="info-circle" size={16} color={color} />
      <Text style={{ color }}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  hint: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingVertical: 8 },
  loading: { paddingVertical: 24 },
  retry: { alignItems: 'center' },
});

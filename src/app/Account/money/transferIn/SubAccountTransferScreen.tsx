/*
 * Opens the shared transfer page for a trade account that is already known. Account and business
 * come from the route, so the form's own account and business entries stay unused and the account
 * is shown as plain text.
 */
import { FormRow } from '@/components/FormRow';
import { useRoute } from '@/navigation/useRoute';
import { usePageAccount } from '../../components/usePageAccount';
import { TransferPage } from './TransferPage';
import { useTransferForm } from './useTransferForm';

/** Transfers money into the trade account, and its business, from whose page this one was opened. */
export function SubAccountTransferScreen() {
  // A route without a module type means SWAP.
  const { moduleType: business = 'SWAP' } = useRoute<'SubAccountTransferScreen'>().params;
  const form = useTransferForm();
  const account = usePageAccount();
  const { partyCode, partyName } = account;
  // Used for both log links, so the header and the result page open the same account's records.
  const records = { defaultSelectSubAccount: account, showAllSubAccountSelector: false, businessType: business };
  return (
    <TransferPage
      testID="trade.transfer"
      form={form}
      account={account}
      business={business}
      shownBalances={business === 'OPTION' ? ['CNY'] : undefined}
      password={{ account: { partyCode, partyName }, desc: '请输入该交易户交易密码' }}
      records={records}
      resultRecords={records}
      amountName="划转金额"
    >
      <FormRow label="交易账户" value={partyName ?? '--'} />
    </TransferPage>
  );
}

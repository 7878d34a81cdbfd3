/*
 * Lists transfers into trade accounts, with a selector for the receiving account above the
 * records. The selection starts with the account from the route, or with all of them, and goes
 * into the query as `tradeParty`. The accounts in the store serve twice: as options of the
 * selector and to find the title of each card.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { SubAccountSelect } from '@/components/SubAccountSelect';
import { AmountTag } from '@/config/capitalFlows';
import { capitalAccountName } from '@/config/currencies';
import { table } from '@/config/table';
import { useRoute } from '@/navigation/useRoute';
import { accountTitle, useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { type Id, isSameId } from '@/utils/id';
import { formatMoney } from '@/utils/number';
import { getAccountTransfersApi } from '../../components/records/capitalRecords';
import { TransferRecords } from '../../components/records/TransferRecords';

/**
 * Stands for no particular account in the selector; the query replaces it with undefined.
 */
const ALL = 'all';

/** Transfers from the capital accounts into one or all of the customer's trade accounts. */
export function TransferInLog() {
  const {
    defaultSelectSubAccount,
    showAllSubAccountSelector = true,
    businessType,
  } = useRoute<'CapitalTransferLog'>().params ?? {};
  const [chosen, choose] = useState<Id>(defaultSelectSubAccount?.partyId ?? ALL);
  const listed = useAccountStore((state) => state.trsAccountList);
  useUpToDate('tradeAccounts');
  // The account from the route may be absent from the store's list. It is then put in front, so
  // that the selector has an option for its initial value: 7 with a list of 8 and 9 gives 7, 8, 9.
  // Testing the account itself first also lets TypeScript treat it as defined in the next line.
  const isMissing =
    defaultSelectSubAccount && !listed.some(({ partyId }) => isSameId(partyId, defaultSelectSubAccount.partyId));
  const accounts = isMissing ? [defaultSelectSubAccount, ...listed] : listed;

  const backgroundColor = useGlobalStore((state) => state.colors.background);
  const selector = (
    <SubAccountSelect
      iconName="user"
      placeholder="请选择交易账户"
      options={[
        { value: ALL, label: '全部' },
        ...accounts.map((account) => ({
          value: account.partyId ?? '',
          label: accountTitle(account),
          accountStatus: account.accountStatus,
        })),
      ]}
      value={chosen}
      onChange={choose}
      boxStyle={[styles.selector, { backgroundColor }]}
    />
  );
  // Hiding the selector doesn't lift the restriction: `chosen` then simply stays at its initial
  // value. Without a business in the route the query asks for the tags of both.
  return (
    <TransferRecords
      title="划转记录"
      statusLabel="划转状态"
      emptyText="暂无划转记录~"
      above={showAllSubAccountSelector && selector}
      call={getAccountTransfersApi}
      query={{
        direction: 'intoTradeAccount' as const,
        tradeParty: chosen === ALL ? undefined : chosen,
        capitalTagsOut: [AmountTag.CURRENCY_TRANSFER],
        capitalTagsIn: businessType ? [TAGS[businessType]] : Object.values(TAGS),
      }}
      toCard={(row) => {
        const currency = row.transferInCapitalAccountCurrency;
        // The name in the store goes first; a receiver that isn't listed gets the name from the
        // row.
        const receiver = accounts.find(({ partyId }) => isSameId(partyId, row.partyId2));
        return {
          title: accountTitle(receiver ?? { partyName: row.partyName2 }),
          fields: [
            { label: '划出账户', value: capitalAccountName(currency) },
            { label: '划入账户', value: receiverBusiness[row.transferInCapitalTagCode] ?? '--' },
            { label: '划出金额', value: formatMoney(row.transferInAmount, currency, 'truncate') },
          ],
        };
      }}
    />
  );
}

/**
 * The keys are the businesses that the route can name, the values the tags on the receiving side.
 */
const TAGS = { SWAP: AmountTag.TRS_ACCOUNT_DEPOSIT, OPTION: AmountTag.OPTION_ACCOUNT_DEPOSIT };
/**
 * Two codes share one label, and the card shows "--" for a code that isn't here.
 */
const receiverBusiness = table({ '05': '互换账户', '06': '互换账户', '09': '期权账户' });

const styles = StyleSheet.create({ selector: { marginTop: 8, marginHorizontal: 12, marginBottom: 0 } });

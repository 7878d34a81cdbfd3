/*
 * Lists the transfers from the trade account named in the route back to the capital accounts. The
 * route's id goes into the query and is compared again with each row, while the store contributes
 * just the title of the cards.
 */
import { AmountTag } from '@/config/capitalFlows';
import { capitalAccountName } from '@/config/currencies';
import { table } from '@/config/table';
import { useRoute } from '@/navigation/useRoute';
import { useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { isSameId } from '@/utils/id';
import { formatMoney } from '@/utils/number';
import { getAccountTransfersApi } from '../../components/records/capitalRecords';
import { TransferRecords } from '../../components/records/TransferRecords';

/** Transfers from one trade account back to the capital accounts. */
export function TransferOutLog() {
  const { partyId, partyName, moduleType } = useRoute<'DrawCapitalLogScreen'>().params;
  // `isSameId` instead of `===`, since the id may be "7" in the route and 7 in the store.
  const account = useAccountStore((state) => state.trsAccountList.find((one) => isSameId(one.partyId, partyId)));
  useUpToDate('tradeAccounts');
  // In the title `||` also passes over an empty label, so an account without one appears under the
  // name from the route. The tags are the reverse of those for transfers in: here the outgoing
  // side tells the business.
  return (
    <TransferRecords
      title="提取记录"
      statusLabel="提取状态"
      emptyText="暂无提取记录~"
      call={getAccountTransfersApi}
      query={{
        direction: 'outOfTradeAccount' as const,
        tradeParty: partyId,
        capitalTagsIn: [AmountTag.CURRENCY_TRANSFER],
        capitalTagsOut: moduleType ? [TAGS[moduleType]] : Object.values(TAGS),
      }}
      isWanted={(row) => isSameId(row.partyId, partyId)}
      toCard={(row) => ({
        title: account?.label || partyName || '--',
        fields: [
          { label: '到账账户', value: capitalAccountName(row.transferInCapitalAccountCurrency) },
          { label: '划出账户', value: payerBusiness[row.transferOutCapitalTagCode] ?? '--' },
          { label: '提取金额', value: formatMoney(row.transferInAmount, row.transferInCapitalAccountCurrency) },
        ],
      })}
    />
  );
}

/**
 * Without a business in the route both tags are asked for.
 */
const TAGS = { SWAP: AmountTag.TRS_ACCOUNT_WITHDRAW, OPTION: AmountTag.OPTION_ACCOUNT_WITHDRAW };
/**
 * Other codes end up as "--" on the card.
 */
const payerBusiness = table({ '06': '互换账户', '10': '期权账户' });

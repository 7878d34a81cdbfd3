import { type Currency, CurrencyText } from '@/config/currencies';
import { useRoute } from '@/navigation/useRoute';
import { getCapitalTransferLogListApi, type TransferRow } from '@/services/http/api/capital';
import { formatMoney, readDecimal } from '@/utils/number';
import { TransferRecords } from '../../components/records/TransferRecords';

/** The customer's currency exchanges. */
export function ExchangeLog() {
  const { partyId } = useRoute<'ExchangeLogScreen'>().params;
  return (
    <TransferRecords
      title="兑换记录"
      statusLabel="兑换状态"
      emptyText="暂无兑换记录~"
      call={getCapitalTransferLogListApi}
      query={{ partyId, transferType: 'PARTY_TRANSFER' as const }}
      isWanted={(row) => row.partyId === partyId && row.transferType === 'PARTY_TRANSFER'}
      toCard={(row) => ({ title: '货币兑换', fields: fieldsOf(row) })}
    />
  );
}

function fieldsOf(row: TransferRow) {
  const { transferOutCapitalAccountCurrency: sold, transferInCapitalAccountCurrency: bought } = row;
  // The back office sets the booked amount and rate; until then the record has only the requested ones.
  const isBooked = row.approvalStatus === 'REVIEWED' || row.approvalStatus === 'NO_TO_REVIEWED';
  const [referenceRate = ''] = String(row.comment ?? '').split('&');
  return [
    { label: '兑换方向', value: `${nameOf(sold)}→${nameOf(bought)}` },
    { label: '兑出金额', value: formatMoney(row.transferOutAmount, sold) },
    { label: '兑入金额', value: isBooked ? formatMoney(row.transferInAmount, bought) : '--' },
    { label: '参考汇率', value: readDecimal(referenceRate) ? referenceRate : '--' },
    { label: '兑换汇率', value: isBooked ? String(row.fxRate ?? '--') : '--' },
  ];
}

const nameOf = (currency: Currency) => CurrencyText[currency] ?? '--';

/*
 * Maps each kind of application to its title, its request and the fields of its records. The
 * records page looks up a kind and uses the entry as it is, so a new kind needs an entry here and
 * no branch there. Both credit kinds use the same request and are separated by `operationTypes`
 * alone.
 */
import { CurrencyText } from '@/config/currencies';
import type { ApplicationKind } from '@/navigation/routes';
import {
  getCreditLimitAdjustmentRecordListApi,
  getLimitAdjustmentRecordListApi,
  getRenewalRecordListApi,
  getTerminationRecordListApi,
  type OperationRecord,
  type OperationRecordPage,
  type OperationRecordQuery,
} from '@/services/http/api/operations';
import type { ApiCall } from '@/services/http/types';
import { splitInstrumentId } from '@/utils/instrument';
import { readDecimal } from '@/utils/number';

interface Field {
  label: string;
  value: string;
}

interface RecordKind {
  title: string;
  call: ApiCall<OperationRecordQuery, OperationRecordPage>;
  /** Filters the list of credit limits, which the server shares between both kinds. */
  operationTypes?: OperationRecordQuery['operationTypes'];
  /**
   * Gives the fields in display order; an empty list leaves the card with just what the page adds.
   */
  toFields: (record: OperationRecord) => Field[];
}

/** The details of a record, without status and time. */
export const recordKinds: Record<ApplicationKind, RecordKind> = {
  renewal: { title: '申请续约', call: getRenewalRecordListApi, toFields: () => [] },
  termination: { title: '申请终止合约', call: getTerminationRecordListApi, toFields: () => [] },
  creditLimit: {
    title: '申请修改融资金额',
    call: getCreditLimitAdjustmentRecordListApi,
    operationTypes: ['CREDIT_LIMIT_ADJUST'],
    toFields: (record) => [
      { label: '申请方向', value: directionOf(record) },
      { label: '申请金额', value: amountOf(record) },
    ],
  },
  optionCreditLimit: {
    title: '申请授权额度',
    call: getCreditLimitAdjustmentRecordListApi,
    operationTypes: ['OPTION_CREDIT_LIMIT_ADJUST'],
    // Any business type but 'SWAP', a missing one included, is shown as an option, and a missing
    // currency as CNY.
    toFields: (record) => [
      { label: '业务类型', value: record.businessType === 'SWAP' ? '互换' : '期权' },
      { label: '币种', value: CurrencyText[record.currency ?? 'CNY'] ?? '' },
      { label: '申请金额', value: amountOf(record) },
    ],
  },
  limitAdjustment: {
    title: '申请单票额度',
    call: getLimitAdjustmentRecordListApi,
    // Only the code of the instrument is shown, so '609001.SH' gives '609001'. A missing currency
    // is dropped before joining, which leaves '900000' without a trailing space. The reason row
    // exists only for rejected applications, and shows '--' if none was given.
    toFields: ({ instrumentName, instrumentId, limit, currency, approvalStatus, rejectReason }) => [
      { label: '股票名称', value: instrumentName ?? '--' },
      { label: '股票代码', value: splitInstrumentId(instrumentId || '--').code },
      { label: '期望额度', value: [limit ?? '--', currency].filter(Boolean).join(' ') },
      ...(approvalStatus === 'ROLLBACK' ? [{ label: '拒绝理由', value: rejectReason || '--' }] : []),
    ],
  },
};

/**
 * Derives the direction from the figures before and after, compared as decimals: as texts, '1000'
 * would sort before '900' and a reduction would look like an increase.
 */
const directionOf = ({ amountBeforeAdjustment, amountAfterAdjustment }: OperationRecord) => {
  const after = readDecimal(amountAfterAdjustment);
  // Only a figure that was strictly higher before counts as a reduction. Equal or missing figures
  // fall through to the increase.
  return after && readDecimal(amountBeforeAdjustment)?.gt(after) ? '减少金额' : '增加金额';
};

/**
 * Two decimals, so 100.5 gives '100.50'. A zero is still a decimal object and gives '0.00'; only
 * an amount that can't be read becomes '-'.
 */
const amountOf = ({ applyAmount }: OperationRecord) => readDecimal(applyAmount)?.toFixed(2) ?? '-';

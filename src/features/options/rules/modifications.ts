/*
 * Turns the requested changes of an order into rows of label, old value and new value. `listed`
 * first brings the different shapes of the answer into one array.
 */
import { ENTRY_WAYS } from '@/config/options';
import { table } from '@/config/table';
import type { OrderModification, OrderModifications } from '@/services/http/api/options';

const FIELDS = table({
  ORDER_NOTIONAL: '下单规模',
  CEILING_PRICE: '限制价格',
  ORDER_STRATEGY: '进场方式',
  TWAP_END_TIME: '结束时间',
  TWAP_START_TIME: '开始时间',
  INITIAL_SPOT: '进场价格',
  EXECUTE_NOTIONAL: '进场规模',
  CLIENT_INITIAL_SPOT: '成交价格（对客）',
  TWAP_ABSOLUTE_MIN: 'TWAP相对时间',
});

/** A change of one field of an order, formatted for display. */
export interface ShownModification {
  label: string;
  before: string;
  after: string;
}

/**
 * The first label that isn't empty wins. With none at all the entry is numbered from 1, so the
 * third becomes "变更项3".
 */
export const shownModifications = (answer: OrderModifications | null | undefined): ShownModification[] =>
  listed(answer ?? []).map(({ field, fieldName, modifyAttribute = '', label, initialValue, modifiedValue }, index) => ({
    label: fieldName || FIELDS[modifyAttribute] || label || modifyAttribute || field || `变更项${index + 1}`,
    before: valueText(initialValue),
    after: valueText(modifiedValue),
  }));

function listed(answer: OrderModifications): (OrderModification & { field?: string })[] {
  if (Array.isArray(answer)) return answer;
  if (Array.isArray(answer.records)) return answer.records;
  // The key is kept as a possible label. Spreading null adds nothing, so such an entry still gives
  // a row.
  return Object.entries(answer).map(([field, modification]) => ({ field, ...modification }));
}

/**
 * Only null and undefined become "-"; 0 stays "0".
 */
const valueText = (value: unknown): string => ENTRY_WAYS[String(value)] ?? String(value ?? '-');

import type { Currency } from '@/config/currencies';
import { TYPE_TO_BUSINESS_UNIT_MAP } from '@/config/markets';
import type { OmsPosition, OmsPositionGroup, PositionUnit } from '@/services/http/api/orders';
import { idText, withIdsOf } from '@/utils/id';
import { splitInstrumentId } from '@/utils/instrument';
import { preciseAdditionWithBigNumber, readDecimal, withoutSeparators } from '@/utils/number';
import { withoutNulls } from '@/utils/withoutNulls';

/**
 * The selected trade account's positions by currency; `extra` has those of exchanges that belong to none of the app's
 * markets.
 */
export type HoldingInfo = Partial<Record<Currency | 'extra', OmsPositionGroup>>;

const UNITS = { CNY: 'SH', HKD: 'HK', USD: 'US', extra: 'defaultBusinessUnit' } as const satisfies Record<
  keyof HoldingInfo,
  PositionUnit
>;

const byCurrency = (groupOf: (key: keyof HoldingInfo, unit: PositionUnit) => OmsPositionGroup | undefined) =>
  Object.fromEntries(
    Object.entries(UNITS).map(([key, unit]) => [key, groupOf(key as keyof HoldingInfo, unit)]),
  ) as HoldingInfo;

/** Converts the server's position groups, with the server's sums and order. */
export const toHoldingInfo = (groups: readonly OmsPositionGroup[]): HoldingInfo =>
  byCurrency((_, unit) => {
    const group = withoutSeparators(groups.find(({ businessUnit }) => businessUnit === unit));
    return group && { ...group, multiMarketOmsPosition: (group.multiMarketOmsPosition ?? []).filter(isListed) };
  });

const isListed = ({ instrumentId }: OmsPosition) => Boolean(instrumentId);

/** A pushed position may lack the exchange; the instrument id contains it too. */
const unitOf = ({ securityExchange, instrumentId = '' }: OmsPosition): PositionUnit =>
  TYPE_TO_BUSINESS_UNIT_MAP[securityExchange || splitInstrumentId(instrumentId).market] ?? 'defaultBusinessUnit';

/** Merges pushed positions. Only the groups that they belong to are sorted and summed up again. */
export const withPushedPositions = (held: HoldingInfo, rows: readonly OmsPosition[]): HoldingInfo =>
  byCurrency((key, unit) => {
    const ofUnit = withoutSeparators(rows.filter((row) => isListed(row) && unitOf(row) === unit));
    return ofUnit.length > 0 ? updateGroup(ofUnit, held[key]) : held[key];
  });

const keyOf = ({ instrumentId, partyCode }: OmsPosition) => JSON.stringify([instrumentId, idText(partyCode)]);

function updateGroup(rows: readonly OmsPosition[], group: OmsPositionGroup = {}): OmsPositionGroup {
  const positions = new Map((group.multiMarketOmsPosition ?? []).map((position) => [keyOf(position), position]));
  for (const row of rows) {
    // An update may contain only the changed fields, with null for the others. So a position is closed only when the
    // quantity is present and 0, and an update without quantity opens none: it may follow the last sale.
    const known = positions.get(keyOf(row));
    const quantity = readDecimal(row.quantity);
    if (quantity?.isZero()) positions.delete(keyOf(row));
    else if (known || quantity)
      positions.set(keyOf(row), withIdsOf(known, { ...known, ...withoutNulls(row) }, ['partyCode']));
  }
  const sorted = [...positions.values()].sort(byInstrument);
  return {
    ...group,
    multiMarketOmsPosition: sorted,
    sumMarketValue: preciseAdditionWithBigNumber(...sorted.map(({ marketValue }) => marketValue)),
    sumUnRealizedPL: preciseAdditionWithBigNumber(...sorted.map(({ unRealizedPL }) => unRealizedPL)),
  };
}

const byInstrument = (one: OmsPosition, other: OmsPosition) => {
  const [first, second] = [one.instrumentId ?? '', other.instrumentId ?? ''];
  return first === second ? 0 : first < second ? -1 : 1;
};

/*
 * Builds the column definitions for one market's table of positions, pairing headings with render
 * functions that format one or two figures of a row. The sort choice lives in the account store
 * under the market, so a press on a heading writes there and the hook then runs again with the new
 * choice. Rows aren't sorted here: the keys given to the headings just name the fields, some of
 * them nested, such as `quote.latestPrice`.
 */
import { InstrumentCell } from '@/components/InstrumentCell';
import { SortTitle } from '@/components/SortTitle';
import { gainColor } from '@/components/styles/priceColor';
import { TwoNumbers } from '@/components/TwoNumbers';
import type { WideColumn } from '@/components/WideTable';
import type { Currency } from '@/config/currencies';
import type { OmsPosition } from '@/services/http/api/orders';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { formatPriceByMarket, withoutZeroPrice } from '@/utils/instrumentPrice';
import { formatAmount, formatGain, formatThousandSeparator, readDecimal } from '@/utils/number';

/** The columns of the positions of one market, with sortable headings. */
export function usePositionColumns(market: Currency): WideColumn<OmsPosition>[] {
  const colors = useGlobalStore((state) => state.colors);
  const sorts = useAccountStore((state) => state.holdingSortState);
  const update = useAccountStore((state) => state.accountStoreUpdateState);
  // The fields of one heading, and the headings of one market, share a single choice. A change is
  // written as a copy of `sorts` with this market's entry replaced, which carries the other
  // markets' choices along.
  const title = (...fields: { key: string; label: string }[]) => (
    <SortTitle
      fields={fields}
      choice={sorts[market]}
      onChange={(choice) => update('holdingSortState', { ...sorts, [market]: choice })}
    />
  );
  return [
    {
      title: '名称代码',
      dataIndex: 'instrumentId',
      width: 94,
      position: 'left',
      render: (_, position) => <InstrumentCell {...position} />,
    },
    {
      title: title({ key: 'availableQuantity', label: '可用' }, { key: 'quantity', label: '总量' }),
      dataIndex: 'availableQuantity',
      width: 72,
      position: 'flex-end',
      render: (available, { quantity }) => (
        <TwoNumbers top={formatThousandSeparator(available)} bottom={formatThousandSeparator(quantity)} />
      ),
    },
    {
      title: title({ key: 'quote.latestPrice', label: '现价' }, { key: 'dilutedCosts', label: '成本' }),
      dataIndex: 'quote',
      width: 74,
      position: 'flex-end',
      // `withoutZeroPrice` may yield nothing, and then an undefined price goes to the formatter.
      render: (quote, { instrumentId, instrumentType, dilutedCosts }) => (
        <TwoNumbers
          top={formatPriceByMarket(withoutZeroPrice(quote)?.latestPrice, instrumentId, instrumentType)}
          bottom={formatAmount(dilutedCosts, 4)}
        />
      ),
    },
    {
      title: title({ key: 'unRealizedPL', label: '浮盈' }, { key: 'marketValue', label: '市值' }),
      dataIndex: 'unRealizedPL',
      width: 104,
      position: 'flex-end',
      // The colour is derived from the formatted text rather than the raw number, so it matches
      // what the user reads.
      render: (gain, { marketValue }) => (
        <TwoNumbers
          top={formatGain(gain)}
          color={gainColor(colors, formatGain(gain))}
          bottom={formatAmount(marketValue)}
        />
      ),
    },
    {
      title: title({ key: 'profitLossRatio', label: '盈亏率' }),
      dataIndex: 'profitLossRatio',
      width: 85,
      position: 'flex-end',
      render: (_, position) => {
        const ratio = gainRatio(position);
        return <TwoNumbers top={ratio} color={gainColor(colors, ratio)} />;
      },
    },
  ];
}

/** When earlier profits exceed the cost of a position, the cost is negative and a ratio to it is meaningless. */
function gainRatio({ profitLossRatio, dilutedCosts }: OmsPosition): string {
  // A ratio of 0.1234 at a cost of 10 gives 12.34; at a cost of -2 it gives undefined. A cost of
  // zero, or one that can't be read, isn't below zero, so the ratio is still used.
  const percent = readDecimal(dilutedCosts)?.lt(0) ? undefined : readDecimal(profitLossRatio)?.times(100);
  // `percent` is an object, so a ratio of zero is truthy and still formatted.
  return percent ? `${formatGain(percent)}%` : '--';
}

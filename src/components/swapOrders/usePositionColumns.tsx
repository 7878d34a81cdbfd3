/*
 * Builds the column list of a positions table for one market and draws the cells. Headings with
 * sort fields read their choice from the account store and write it back there, so a new choice
 * renders the columns again; the rows are not sorted here. Each cell takes the position itself as
 * second argument, which lets one column show two of its fields, one above the other. Gains pass
 * through the same formatting for their text and for their colour.
 */
import { StyleSheet, Text, View } from 'react-native';
import { InstrumentLabel } from '@/components/InstrumentLabel';
import { SortTitle } from '@/components/SortTitle';
import { gainColor } from '@/components/styles/priceColor';
import type { WideColumn } from '@/components/WideTable';
import type { Currency } from '@/config/currencies';
import type { OmsPosition } from '@/services/http/api/orders';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { TradingStatus } from '@/utils/instrument';
import { formatPriceByMarket } from '@/utils/instrumentPrice';
import { formatAmount, formatGain, formatThousandSeparator, readDecimal } from '@/utils/number';
import { TwoNumbers } from './TwoNumbers';

/** The columns of the positions of one market, whose headings sort them. */
export function usePositionColumns(market: Currency): WideColumn<OmsPosition>[] {
  const colors = useGlobalStore((state) => state.colors);
  const names = useAppStore((state) => state.instrumentMap);
  const sorts = useAccountStore((state) => state.holdingSortState);
  const update = useAccountStore((state) => state.accountStoreUpdateState);
  // The store holds the choices of all markets in one record, so the others are spread back in;
  // writing only this market's choice would drop them.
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
      // The name from the instrument map goes before the one in the position, and "--" stands in
      // when both are blank. A position without a quote counts as not halted.
      render: (id = '', { instrumentName, quote }) => (
        <Name
          id={id}
          name={names[id] || instrumentName || '--'}
          isHalted={quote?.tradingStatus === TradingStatus.HALTED}
        />
      ),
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
      render: (quote, { instrumentId, instrumentType, dilutedCosts }) => (
        <TwoNumbers
          top={formatPriceByMarket(quote?.latestPrice, instrumentId, instrumentType)}
          bottom={formatAmount(dilutedCosts, 4)}
        />
      ),
    },
    {
      title: title({ key: 'unRealizedPL', label: '浮盈' }, { key: 'marketValue', label: '市值' }),
      dataIndex: 'unRealizedPL',
      width: 104,
      position: 'flex-end',
      // The colour is worked out from the formatted text, not from the raw number, so it follows
      // what the customer reads.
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
      // The cell's own value is passed over, because the ratio can't be judged without the cost
      // beside it.
      render: (_, position) => {
        const ratio = gainRatio(position);
        return <TwoNumbers top={ratio} color={gainColor(colors, ratio)} />;
      },
    },
  ];
}

/** Where earlier gains have more than paid for a position, its cost is negative and a ratio to it says nothing. */
function gainRatio({ profitLossRatio, dilutedCosts }: OmsPosition): string {
  // A ratio of 0.125 becomes 12.5 before formatting, while a cost of -3 gives "--" whatever the
  // ratio is. A missing cost does not hide the ratio, and a ratio of zero still shows, since the
  // decimal object is truthy.
  const percent = readDecimal(dilutedCosts)?.lt(0) ? undefined : readDecimal(profitLossRatio)?.times(100);
  return percent ? `${formatGain(percent)}%` : '--';
}

function Name({ id, name, isHalted }: { id: string; name: string; isHalted: boolean }) {
  const colors = useGlobalStore((state) => state.colors);
  const title = (
    <View style={styles.name}>
      {isHalted && <Text style={[styles.halted, { backgroundColor: colors.common600 }]}>停</Text>}
      <Text numberOfLines={1} style={[styles.nameText, { color: colors.text }]}>
        {name}
      </Text>
    </View>
  );
  return <InstrumentLabel isShow item={{ header: { headerTitle: title }, bottom: { bottomTitle: id || '--' } }} />;
}

/**
 * Only the name may shrink, so a long one is cut to its single line while the halt mark beside it
 * keeps its width.
 */
const styles = StyleSheet.create({
  name: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  nameText: { flexShrink: 1, fontSize: 14, lineHeight: 18 },
  halted: { paddingHorizontal: 2, borderRadius: 2, fontSize: 11, lineHeight: 15, color: '#fff' },
});

/*
 * Defines the columns of the table of option positions, where a cell stacks two related values to
 * save width. The caller owns the sorting: it passes in the current choice, the headings report a
 * new one through `onChange`, and the rows are sorted outside this hook. The cells read the row's
 * record, its underlying and the store's instrument names, and format values as they are drawn.
 */
import { StyleSheet, Text } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { renderItem } from '@/components/InstrumentLabel';
import { SortTitle } from '@/components/SortTitle';
import { TwoNumbers } from '@/components/TwoNumbers';
import type { WideColumn } from '@/components/WideTable';
import type { OptionTrade } from '@/services/http/api/options';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { formatAmount, formatThousandSeparator } from '@/utils/number';
import type { SortChoice } from '@/utils/rowSorting';
import { dateText } from '../rules/dates';
import { netProfitOf, underlyingOf } from '../rules/positions';
import { percentText, profitColor } from './profit';

/**
 * One choice is shared by the sortable headings, so choosing a field in one column replaces the
 * choice made in another. Null means that no field is chosen.
 */
interface Sorting {
  choice: SortChoice | null;
  onChange: (choice: SortChoice | null) => void;
}

/** The columns of option positions, with sortable headings. */
export function useOptionPositionColumns(sorting: Sorting): WideColumn<OptionTrade>[] {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const names = useAppStore((state) => state.instrumentMap);
  // The fields are given from top to bottom, in the same order as the two values in the cells
  // below, so that a heading stands for the value under it.
  const title = (...fields: { key: keyof OptionTrade; label: string }[]) => (
    <SortTitle isStacked fields={fields} {...sorting} />
  );
  // The first heading is plain text, since names and structures aren't offered for sorting.
  return [
    {
      title: <Text style={[styles.title, { color: quietColor }]}>{'标的\n结构'}</Text>,
      dataIndex: 'instrumentId',
      width: 94,
      position: 'left',
      // The default covers a position without an underlying, so that the lookup has a text as its
      // key. The record's own name wins over the one in the store.
      render: (instrumentId = '', position) =>
        renderItem({
          headerTitle: underlyingOf(position).instrumentName || names[instrumentId],
          bottomTitle: position.strategyName,
        }),
    },
    {
      title: title({ key: 'notional', label: '名本' }, { key: 'initialPremiumRate', label: '期权费率' }),
      dataIndex: 'notional',
      width: 76,
      position: 'flex-end',
      // The rate is a fraction: 0.05 is shown as 5 percent.
      render: (notional, { initialPremiumRate }) => (
        <TwoNumbers top={formatThousandSeparator(notional)} bottom={percentText(initialPremiumRate)} />
      ),
    },
    {
      title: title({ key: 'currentPrice', label: '现价' }, { key: 'exercisePrice', label: '执行价' }),
      dataIndex: 'currentPrice',
      width: 64,
      position: 'flex-end',
      // Prices are shown as they were sent, so "95.0" keeps its decimal. `??` replaces null and
      // undefined alone, which leaves a 0 visible.
      render: (price, { exercisePrice }) => (
        <TwoNumbers top={String(price ?? '--')} bottom={String(exercisePrice ?? '--')} />
      ),
    },
    {
      title: title({ key: 'estimatedNetProfit', label: '净收益(元)' }, { key: 'positionValuation', label: '合约价值' }),
      dataIndex: 'estimatedNetProfit',
      width: 104,
      position: 'flex-end',
      // The cell's own value is ignored because `netProfitOf` works out the profit from the whole
      // record, as it does on the details page. The text is formatted first, since `profitColor`
      // reads the sign and digits from it: "-0.00" gets the neutral colour.
      render: (_, position) => {
        const profit = formatAmount(netProfitOf(position));
        return (
          <TwoNumbers
            top={profit}
            color={profitColor(colors, profit)}
            bottom={formatAmount(position.positionValuation)}
          />
        );
      },
    },
    {
      title: title({ key: 'initialDate', label: '起始日' }, { key: 'dueDate', label: '到期日' }),
      dataIndex: 'initialDate',
      width: 100,
      position: 'flex-end',
      // The due date belongs to the underlying's data, unlike the opening date, which is the
      // cell's own value.
      render: (initialDate, position) => (
        <TwoNumbers top={dateText(initialDate)} bottom={dateText(underlyingOf(position).dueDate)} />
      ),
    },
  ];
}

/**
 * The line height applies to both lines of the plain heading, which takes 36 in total.
 */
const styles = StyleSheet.create({ title: { fontSize: 13, lineHeight: 18 } });

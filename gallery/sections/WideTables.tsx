/*
 * Shows `SortTitle` and `WideTable` with generated positions. Most tables spread `basics` and then
 * override single props, so each example names just what sets it apart. The sort titles share one
 * choice held by `Section`, which doesn't reorder any table.
 */
import { useState } from 'react';
import { FooterLine } from '@/components/CustomTable/FooterLine';
import { SortTitle } from '@/components/SortTitle';
import { Toast } from '@/components/Toast';
import { TwoNumbers } from '@/components/TwoNumbers';
import { type WideColumn, WideTable } from '@/components/WideTable';
import type { SortChoice } from '@/utils/rowSorting';
import { Example, Examples } from '../Example';

interface Position {
  id: string;
  name: string;
  quantity: string;
  price: string;
  value: string;
  gain: string;
  ratio: string;
}

/**
 * Row 1 has a long name and row 2 very large numbers, so the first three rows already cover the
 * difficult widths. The texts agree: 300 × 11.710 = 3,513.00, and a gain of 1,234.00 on that is
 * 35.13%. Odd rows show a loss.
 */
const positions: Position[] = Array.from({ length: 25 }, (_, index) => ({
  id: String(index),
  name: index === 1 ? '深港创新科技（集团）股份有限公司-W' : `示例控股 ${index + 1}`,
  quantity: index === 2 ? '12,345,678,900' : '300',
  price: '11.710',
  value: index === 2 ? '144,567,899,919.00' : '3,513.00',
  gain: index % 2 ? '-12.50' : '+1,234.00',
  ratio: index % 2 ? '-0.36%' : '+35.13%',
}));

/**
 * The keys are what a `SortChoice` refers to; the initial choice below names `price`.
 */
const stacked = [
  { key: 'quantity', label: '可用' },
  { key: 'price', label: '现价' },
];

/**
 * The first column is 94 wide and the other four 369 together, which is what there is to scroll
 * sideways.
 */
const columns: WideColumn<Position>[] = [
  { title: '名称', dataIndex: 'name', width: 94, position: 'left' },
  {
    title: <SortTitle isStacked fields={stacked} />,
    dataIndex: 'quantity',
    width: 90,
    position: 'flex-end',
    // Quantity above price, the same order as the labels in `stacked`, so that heading and cell
    // match.
    render: (quantity, { price }) => <TwoNumbers top={quantity} bottom={price} />,
  },
  { title: '市值', dataIndex: 'value', width: 104, position: 'flex-end' },
  { title: '浮盈', dataIndex: 'gain', width: 90, position: 'flex-end' },
  { title: '盈亏率', dataIndex: 'ratio', width: 85, position: 'flex-end' },
];
/**
 * Spread this first: a later `rows` replaces the three rows given here.
 */
const basics = { columns, rows: positions.slice(0, 3), idOf: ({ id }: Position) => id };
const actionButtons = [{ label: '买入', onPress: ({ name }: Position) => Toast.show(name) }];

/**
 * In the table with high rows, `canSwipeRow` refuses the id `1`. Ids are indexes written as text,
 * so that is the second row.
 */
export function Section() {
  // Both sortable titles get this choice and its setter, so pressing one also updates the other.
  // The third gets neither and is just a heading.
  const [choice, setChoice] = useState<SortChoice | null>({ key: 'price', value: 'desc' });
  return (
    <Examples>
      <Example name="SortTitle: sortable, stacked, only a heading">
        <SortTitle fields={stacked} choice={choice} onChange={setChoice} />
        <SortTitle fields={stacked} choice={choice} onChange={setChoice} isStacked />
        <SortTitle fields={stacked} />
      </Example>
      <Example name="WideTable: its first column stays, the others page by page">
        <WideTable {...basics} rows={positions} pageSize={3} actionButtons={actionButtons} />
      </Example>
      <Example name="Scrolls freely; then also its first column">
        <WideTable {...basics} enableHorizontalSnap={false} />
        <WideTable {...basics} enableHorizontalSnap={false} fixedFirstColumn={false} />
      </Example>
      <Example name="No sideways scrolling, high rows, of which the second can't be pressed, and a footer">
        <WideTable
          {...basics}
          horizontalScrollEnabled={false}
          rowHeight={64}
          handlePress={({ name }) => Toast.show(name)}
          canSwipeRow={({ id }) => id !== '1'}
          ListFooterComponent={<FooterLine text="查看全部" onPress={() => Toast.show('全部')} />}
        />
      </Example>
      <Example name="Suspended">
        <WideTable {...basics} rows={positions.slice(0, 1)} renderSuspended />
      </Example>
      <Example name="No rows; still loading">
        <WideTable {...basics} rows={[]} noDataTitle="暂无持仓" />
        <WideTable {...basics} rows={[]} loading />
      </Example>
    </Examples>
  );
}

import { StyleSheet, Text, View } from 'react-native';
import { SortArrowTitle } from '@/components/SortArrowTitle';
import { useGlobalStore } from '@/stores/global';
import type { InstrumentOrder } from '@/utils/instrumentSorting';
import { columns } from './columns';

interface InstrumentHeaderProps {
  order: InstrumentOrder | undefined;
  /** Called with the pressed heading; `nextOrder` gives what comes next. */
  onSort: (type: InstrumentOrder['type']) => void;
}

/** The headings above rows of instruments. */
export function InstrumentHeader({ order, onSort }: InstrumentHeaderProps) {
  const color = useGlobalStore((state) => state.colors.textTertiary);
  const orderOf = (type: InstrumentOrder['type']) => (order?.type === type ? order.order : undefined);
  return (
    <View style={[columns.row, styles.header]}>
      <Text style={[columns.name, styles.title, { color }]}>名称/代码</Text>
      <View style={columns.price}>
        <SortArrowTitle title="价格" order={orderOf('price')} onOrderChange={() => onSort('price')} />
      </View>
      <View style={columns.change}>
        <SortArrowTitle title="涨跌幅" order={orderOf('percent')} onOrderChange={() => onSort('percent')} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { height: 36 },
  title: { fontSize: 13, lineHeight: 18 },
});

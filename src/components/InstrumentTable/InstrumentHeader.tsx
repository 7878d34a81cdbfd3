/*
 * Draws the heading row above a list of instruments and hands presses to its parent. It keeps no
 * sort state itself: `order` comes in as a prop, a press goes out through `onSort`, and the arrows
 * change once the parent passes a new `order`. Row and cells take their layout from the shared
 * `columns`, which keeps the headings above the cells of the rows.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { SortArrowTitle } from '@/components/SortTitle/SortArrowTitle';
import { useGlobalStore } from '@/stores/global';
import type { InstrumentOrder } from '@/utils/instrumentSorting';
import { columns } from './columns';

interface InstrumentHeaderProps {
  /**
   * When undefined, neither sortable heading gets an order.
   */
  order: InstrumentOrder | undefined;
  /** Called with the pressed heading; get the next order from `nextOrder`. */
  onSort: (type: InstrumentOrder['type']) => void;
  /** Makes the first heading a button that reloads the list. */
  onRefresh?: () => unknown;
}

/** The column headings of a list of instruments. */
export function InstrumentHeader({ order, onSort, onRefresh }: InstrumentHeaderProps) {
  const color = useQuietColor();
  // Gives an order to the heading that the list is sorted by. If `order.type` is 'price', 'price'
  // gets `order.order` and 'percent' gets undefined.
  const orderOf = (type: InstrumentOrder['type']) => (order?.type === type ? order.order : undefined);
  return (
    <View style={[columns.row, styles.header]}>
      <View style={columns.name}>
        {onRefresh ? <RefreshTitle onRefresh={onRefresh} /> : <Text style={[styles.title, { color }]}>名称/代码</Text>}
      </View>
      <View style={columns.price}>
        <SortArrowTitle title="价格" order={orderOf('price')} onOrderChange={() => onSort('price')} />
      </View>
      <View style={columns.change}>
        <SortArrowTitle title="涨跌幅" order={orderOf('percent')} onOrderChange={() => onSort('percent')} />
      </View>
    </View>
  );
}

/**
 * A component of its own, since `usePendingAction` needs an action and hooks can't be called
 * conditionally.
 */
function RefreshTitle({ onRefresh }: { onRefresh: () => unknown }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // While `pending` is true the button is disabled, so that a press can't start a second reload.
  const { run, pending } = usePendingAction(onRefresh);
  return (
    <Pressable
      accessibilityRole="button"
      aria-label="名称/代码，刷新"
      disabled={pending}
      hitSlop={10}
      style={styles.refresh}
      onPress={() => void run()}
    >
      <Text style={[styles.title, { color: quietColor }]}>名称/代码</Text>
      {pending ? <Loading size={14} /> : <Icon name="refresh" size={14} color={colors.textTertiary} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  header: { height: 36 },
  refresh: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 6 },
  title: { fontSize: 13, lineHeight: 18 },
});

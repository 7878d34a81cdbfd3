/*
 * Shows the option orders as cards under a bar of three filters. The bar hands its choices to
 * `setFilter`, and the screen turns them into a query for `useOptionList`; a choice that covers
 * several statuses is narrowed down on the device instead. The order actions are fetched once by
 * the screen and passed to each card, which keeps those that its own order allows. The filter
 * values live only in the screen's state, so a new choice leads to a new query on the next render.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomHeader } from '@/components/CustomHeader';
import { ValueText } from '@/components/FittedText/ValueText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import {
  type SearchFilterItem,
  TimeAndStatusSearchContent,
} from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { globalFont } from '@/components/styles';
import { OPTION_ORDER_STATES } from '@/config/options';
import { useListedOrderActions } from '@/features/options/orders/useListedOrderActions';
import type { OrderAction } from '@/features/options/orders/useOptionOrderActions';
import { dealtPrice, entryWayText, keyOf, orderState, orderType, statesReadAs } from '@/features/options/rules/orders';
import { premiumText } from '@/features/options/rules/premium';
import type { BrokerOrder } from '@/services/http/api/options';
import { useOptionList } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { recordTime } from '@/utils/chinaTime';
import { formatThousandSeparator } from '@/utils/number';
import { CardList } from './CardList';
import { OptionRecordCard } from './OptionRecordCard';

/**
 * Stands for "no restriction" in both the status and the day filter. It is compared with the
 * chosen value, so it must differ from the status codes in `STATES`.
 */
const ALL = 'all';
/**
 * The statuses offered in the filter, in the order of display. One entry can stand for several
 * statuses of the server, see `statesReadAs` below.
 */
const STATES = [
  'ORDERED',
  'CONFIRMED',
  'COMPLETED',
  'CANCELLED',
  'PENDING_APPROVAL',
  'MODIFICATION_PENDING_CONFIRM',
  'HEDGED',
];
/**
 * Each `name` must be a key of `Filter`, because the screen reads the chosen values under these
 * names. The `initialValue`s must match the initial state in `OrderListScreen`: otherwise the bar
 * would show one choice while the list is loaded with another. A status without an entry in
 * `OPTION_ORDER_STATES` is offered under its bare code.
 */
const FILTERS = [
  {
    type: 'status-filter',
    name: 'state',
    label: '订单状态',
    initialValue: ALL,
    options: {
      [ALL]: '所有状态',
      ...Object.fromEntries(STATES.map((state) => [state, OPTION_ORDER_STATES[state]?.text ?? state])),
    },
    width: '28%',
  },
  {
    type: 'status-filter',
    name: 'day',
    label: '日期',
    initialValue: 'today',
    options: { [ALL]: '全部', today: '当日' },
    width: '25%',
  },
  { type: 'instrument-filter', name: 'instrumentId', label: '股票代码', initialValue: null, width: '30%' },
] as const satisfies SearchFilterItem[];

/**
 * `instrumentId` is null while no instrument is chosen; the query takes undefined for that.
 */
interface Filter {
  state: string;
  day: string;
  instrumentId: string | null;
}

/** The option orders of the selected trade account; only today's at first. */
export function OrderListScreen() {
  const navigation = useNavigation();
  const backgroundColor = useGlobalStore((store) => store.colors.secondBackground);
  const [{ state, day, instrumentId }, setFilter] = useState<Filter>({ state: ALL, day: 'today', instrumentId: null });
  // Empty for `ALL`, so that `states[0]` is undefined and the query carries no status.
  const states = state === ALL ? [] : statesReadAs(state);
  const isFilteredHere = states.length > 1; // the server can filter by one status only
  // With one status, say `['ORDERED']`, the server gets it and the rows are shown as they come.
  // With two, `status` stays undefined, rows of any status arrive, and the filter at `cards` keeps
  // those whose `currentState` is among the two. Any day other than `ALL` counts as today.
  const list = useOptionList('orders', {
    today: day !== ALL,
    status: isFilteredHere ? undefined : states[0],
    instrumentId: instrumentId ?? undefined,
  });
  const actions = useListedOrderActions();
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader
        isBack
        leftComponent="全部下单"
        bottomComponent={
          <TimeAndStatusSearchContent items={FILTERS} handleOrderList={setFilter} navigation={navigation} />
        }
      />
      <CardList
        list={list}
        cards={list.rows?.filter(({ currentState }) => !isFilteredHere || states.includes(currentState)) ?? []}
        idOf={keyOf}
        emptyText="暂无下单数据"
        renderCard={(order) => <OrderCard order={order} actions={actions} />}
      />
    </View>
  );
}

function OrderCard({ order, actions }: { order: BrokerOrder; actions: readonly OrderAction[] }) {
  const colors = useGlobalStore((store) => store.colors);
  const quietColor = useQuietColor();
  // The labels also serve as React keys, so they must differ from each other. `||` turns an empty
  // text into "--" as well as a missing one.
  const fields = [
    ['类型', orderType(order).text],
    ['结构', order.strategyName || '--'],
    ['期限', order.termWithUnit || '--'],
    ['期权费率', premiumText(order)],
    ['成交价格', formatThousandSeparator(dealtPrice(order))],
    ['进/出场方式', entryWayText(order.orderStrategy)],
  ] as const;
  // Checked again at each render, so the buttons follow the order's current data.
  const allowed = actions.filter(({ isAllowed }) => isAllowed(order));
  return (
    <OptionRecordCard
      title={`订单编号: ${order.orderId || '--'}`}
      state={orderState(order)}
      instrumentId={order.instrumentCode ?? ''}
      instrumentName={order.instrumentName}
      sizeLabel="下单规模"
      size={order.orderNotional}
      currency={order.instrumentTradingCurrency}
      time={recordTime(order.createAt)}
    >
      <View style={styles.fields}>
        {fields.map(([label, value]) => (
          <View key={label} style={styles.field}>
            <Text style={[styles.label, { color: quietColor }]}>{label}</Text>
            <ValueText style={[styles.value, { color: colors.text }]}>{value}</ValueText>
          </View>
        ))}
      </View>
      <View style={styles.actions}>
        {allowed.map(({ icon, label, run }) => {
          // The label can depend on the order, and it is the button's key too: two actions allowed
          // for the same order need different labels.
          const title = label(order);
          return (
            <Button
              key={title}
              title={title}
              type="secondary"
              size="small"
              icon={<Icon name={icon} size={14} color={colors.textSecondary} />}
              onPress={() => run(order)}
            />
          );
        })}
      </View>
    </OptionRecordCard>
  );
}

/**
 * Three fields of 33.3% fill a row, so the six fields make two rows. The space between columns is
 * padding inside that width; a column gap would push the third field onto the next line.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  fields: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 },
  field: { gap: 2, width: '33.3%', paddingRight: 8 },
  label: { fontSize: 12 },
  value: { ...globalFont.numberRegular, fontSize: 14 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 8 },
});

/*
 * Lists the positions of the account by market, each in a group that folds open to a sortable
 * table with buttons to buy and sell. Holdings and sort choices come from the account store, while
 * `load` only decides what an empty list says and how to retry. The currency of a group travels
 * down from the list to the table and on into the record that a trade button hands over. That
 * record goes either to `onTrade` or to the order screen.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import type { TableActionButton } from '@/components/CustomTable';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { NothingListed } from '@/components/NothingListed';
import { useScrollToTop } from '@/components/PageScroll';
import { globalFont } from '@/components/styles';
import { priceColor } from '@/components/styles/priceColor';
import { WideTable } from '@/components/WideTable';
import { Currency, CurrencyLongImageMap } from '@/config/currencies';
import { goToBuyOrSellScreen } from '@/navigation/goTo';
import type { OmsPosition, OmsPositionGroup, OrderSide } from '@/services/http/api/orders';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import type { UpToDate } from '@/stores/realtime/useReloads';
import type { Instrument } from '@/utils/instrument';
import { formatAmount } from '@/utils/number';
import { sortRows } from '@/utils/rowSorting';
import { usePositionColumns } from './usePositionColumns';

interface TradeProps {
  /** Replaces opening the order screen; for use on that screen itself. */
  onTrade?: (instrument: Instrument, side: OrderSide) => void;
}

interface PositionListProps extends TradeProps {
  load: UpToDate;
}

/**
 * The order here is the order on the page. Each key serves both to find the group in `holdingInfo`
 * and as the currency of its positions.
 */
const MARKETS = [
  { key: 'CNY', title: '沪深市值' },
  { key: 'USD', title: '美股市值' },
  { key: 'HKD', title: '港股市值' },
] as const;

/**
 * A missing group and a group without a list both count as empty, so callers need no checks of
 * their own.
 */
const rowsOf = (group?: OmsPositionGroup) => group?.multiMarketOmsPosition ?? [];

/** The selected trade account's positions, market by market. */
export function PositionList({ load, onTrade }: PositionListProps) {
  const held = useAccountStore((state) => state.holdingInfo);
  const isReady = useAccountStore((state) => state.holdingApiReady);
  // Markets without positions are left out altogether, header included.
  const groups = MARKETS.filter(({ key }) => rowsOf(held[key]).length > 0);
  // The other markets are checked as well; otherwise an account with positions only there would be
  // told that it has none.
  if (groups.length === 0 && rowsOf(held.extra).length === 0) {
    return (
      <NothingListed isLoading={load.state !== 'failed'} isReady={isReady} text="暂无持仓~" onRetry={load.reload} />
    );
  }
  return (
    <View style={styles.groups}>
      {groups.map(({ key, title }) => (
        <Group key={key} title={title} currency={key} group={held[key]} onTrade={onTrade} isOpenAtFirst />
      ))}
      {held.extra?.multiMarketOmsPosition && <Group title="其他市值" group={held.extra} onTrade={onTrade} />}
    </View>
  );
}

interface GroupProps extends TradeProps {
  title: string;
  /** The market's currency; the other markets have none in common. */
  currency?: Currency;
  group?: OmsPositionGroup;
  isOpenAtFirst?: boolean;
}

function Group({ title, currency, group = {}, onTrade, isOpenAtFirst = false }: GroupProps) {
  // `isOpenAtFirst` is read on mount only, so new data does not reopen a group that the user has
  // closed. The groups of the three main markets start open, the one for other markets closed.
  const [isOpen, setOpen] = useState(isOpenAtFirst);
  return (
    <View>
      <GroupHeader title={title} currency={currency} group={group} isOpen={isOpen} onPress={() => setOpen(!isOpen)} />
      {isOpen && <PositionTable currency={currency} positions={rowsOf(group)} onTrade={onTrade} />}
    </View>
  );
}

interface GroupHeaderProps {
  title: string;
  currency?: Currency;
  group: OmsPositionGroup;
  isOpen: boolean;
  onPress: () => void;
}

function GroupHeader({ title, currency, group, isOpen, onPress }: GroupHeaderProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { sumMarketValue, sumUnRealizedPL } = group;
  // Zero, a missing sum and one that is not a number are all falsy after `Number`, so they get the
  // plain text colour. A sum of '-1200' becomes -1200 and is coloured by `priceColor`.
  const gainColor = Number(sumUnRealizedPL) ? priceColor(colors, sumUnRealizedPL) : colors.text;
  return (
    <Pressable
      style={({ pressed }) => [styles.header, { backgroundColor: colors.secondBackground }, pressed && styles.pressed]}
      accessibilityRole="button"
      aria-expanded={isOpen}
      onPress={onPress}
    >
      <CurrencyIcon picture={CurrencyLongImageMap[currency ?? Currency.CNY]} height={14} />
      <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
      <FittedText style={[styles.sum, { color: colors.text }]}>{formatAmount(sumMarketValue)}</FittedText>
      <FittedText style={[styles.sum, styles.gain, { color: gainColor }]}>{formatAmount(sumUnRealizedPL)}</FittedText>
      <Icon name={isOpen ? 'chevron-thin-up' : 'chevron-thin-down'} size={14} color={colors.common600} />
    </Pressable>
  );
}

/**
 * Rows are sorted on each render from the choice kept in the store, so the positions themselves
 * stay in the order received. A row's id joins instrument and `partyCode`, which keeps two rows of
 * the same instrument apart when they belong to different accounts.
 */
function PositionTable({
  currency,
  positions,
  onTrade,
}: Pick<GroupProps, 'currency' | 'onTrade'> & { positions: readonly OmsPosition[] }) {
  // A group without a common currency uses the sort choice and columns of CNY, so it is sorted
  // along with that table.
  const sortKey = currency ?? Currency.CNY;
  const sort = useAccountStore((state) => state.holdingSortState[sortKey]);
  const columns = usePositionColumns(sortKey);
  const actionButtons = useTradeActions({ currency, onTrade });
  return (
    <WideTable
      columns={columns}
      rows={sortRows(positions, sort)}
      idOf={({ instrumentId = '', partyCode }) => `${instrumentId} ${partyCode}`}
      actionButtons={actionButtons}
    />
  );
}

/**
 * Builds the two buttons of a row. `trade` takes the side first and returns the handler for the
 * position, so both buttons share one path and differ only in 'Buy' or 'Sell'.
 */
function useTradeActions({
  currency,
  onTrade,
}: Pick<GroupProps, 'currency' | 'onTrade'>): TableActionButton<OmsPosition>[] {
  const navigation = useNavigation();
  const color = useQuietColor();
  const scrollToTop = useScrollToTop();
  const trade =
    (side: OrderSide) =>
    ({ instrumentId = '', ...position }: OmsPosition) => {
      // The instrument id is always a string here, if need be an empty one. The currency of the
      // group is written last and so replaces one in the position: 'Y.HK' from the HKD group goes
      // out with 'HKD'.
      const record = { ...position, instrumentId, currency };
      // Without `onTrade` the order screen opens and nothing else happens. With it the user stays
      // on the page, which therefore scrolls up after the hand-over.
      if (!onTrade) return goToBuyOrSellScreen(navigation, { record, tradeType: side });
      onTrade(record, side);
      scrollToTop();
    };
  return [
    { label: '买入', icon: <Icon name="plus-circle" size={16} color={color} />, onPress: trade('Buy') },
    { label: '卖出', icon: <Icon name="minus-circle" size={16} color={color} />, onPress: trade('Sell') },
  ];
}

const styles = StyleSheet.create({
  groups: { gap: 8 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 40, paddingHorizontal: 10, borderRadius: 6 },
  pressed: { opacity: 0.6 },
  title: { flexShrink: 0, fontSize: 13 },
  sum: { ...globalFont.numberMedium, flexShrink: 1, fontSize: 15 },
  gain: { flexGrow: 1, textAlign: 'right' },
});

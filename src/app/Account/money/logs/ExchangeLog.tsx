/*
 * Shows a customer's currency exchanges as cards in two layouts over one shared list.
 * `ExchangeRecords` fixes the query and the texts, and its caller supplies the function that turns
 * a row into a card. Both of these functions take their amounts and booked rate from `fieldsOf`,
 * and differ in title, field order and how they read the comment.
 */
import { type ComponentProps, Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { type Currency, CurrencyText } from '@/config/currencies';
import { useRoute } from '@/navigation/useRoute';
import { getCapitalTransferLogListApi, type TransferRow } from '@/services/http/api/capital';
import { useGlobalStore } from '@/stores/global';
import { type Id, isSameId } from '@/utils/id';
import { formatAmount, formatMoney, readDecimal } from '@/utils/number';
import { TransferRecords } from '../../components/records/TransferRecords';

/** The customer's currency exchanges. */
export function ExchangeLog() {
  const { partyId } = useRoute<'ExchangeLogScreen'>().params;
  return <ExchangeRecords partyId={partyId} toCard={toCard} />;
}

/** The same records with the direction as title. Unused, and stays: no route opens it. */
export const TrsExchangeLogScreen = ({ partyId }: { partyId: Id }) => (
  <ExchangeRecords partyId={partyId} toCard={toTrsCard} />
);

type ToCard = ComponentProps<typeof TransferRecords>['toCard'];

/**
 * The rows are checked again on arrival by party and type. The party is compared with `isSameId`,
 * since the route may hold "7" where the row holds 7. The prop is renamed so that it doesn't hide
 * the module's own `toCard`.
 */
const ExchangeRecords = ({ partyId, toCard: ownToCard }: { partyId: Id; toCard: ToCard }) => (
  <TransferRecords
    title="兑换记录"
    statusLabel="兑换状态"
    emptyText="暂无兑换记录~"
    call={getCapitalTransferLogListApi}
    query={{ partyId, transferType: 'PARTY_TRANSFER' as const }}
    isWanted={(row) => isSameId(row.partyId, partyId) && row.transferType === 'PARTY_TRANSFER'}
    toCard={ownToCard}
  />
);

const toCard: ToCard = (row) => {
  const { sold, bought, bookedRate } = fieldsOf(row);
  // A currency without a text shows as "--", so the direction keeps both of its sides.
  const [from, to] = currenciesOf(row).map((currency) => CurrencyText[currency] ?? '--');
  // The reference rate is what stands before the first "&": "7.8&abc" gives "7.8".
  const [comment] = String(row.comment ?? '').split('&');
  return {
    title: '货币兑换',
    fields: [{ label: '兑换方向', value: `${from}→${to}` }, sold, bought, referenceRate(comment), bookedRate],
  };
};

export const toTrsCard: ToCard = (row) => {
  const { sold, bought, bookedRate } = fieldsOf(row);
  return {
    title: <Direction currencies={currenciesOf(row)} />,
    fields: [sold, referenceRate(row.comment), bookedRate, bought],
  };
};

/**
 * Paying currency first, receiving one second. The callers destructure by position and `Direction`
 * draws its arrow from left to right, so swapping them would reverse each exchange.
 */
const currenciesOf = (row: TransferRow) => [
  row.transferOutCapitalAccountCurrency,
  row.transferInCapitalAccountCurrency,
];

function fieldsOf(row: TransferRow) {
  const [sold, bought] = currenciesOf(row);
  // The back office sets the booked amount and rate; until then the record has only the requested ones.
  const isBooked = row.approvalStatus === 'REVIEWED' || row.approvalStatus === 'NO_TO_REVIEWED';
  // The amount sold is shown in any state, while the other two wait for the booking. A row still
  // under review thus has its sold amount beside two "--".
  return {
    sold: { label: '兑出金额', value: formatMoney(row.transferOutAmount, sold) },
    bought: { label: '兑入金额', value: isBooked ? formatMoney(row.transferInAmount, bought) : '--' },
    bookedRate: { label: '兑换汇率', value: isBooked ? formatAmount(row.fxRate, 0) : '--' },
  };
}

/**
 * `readDecimal` only decides whether the text counts as a rate; what is shown is the text itself,
 * with its own number of decimals.
 */
const referenceRate = (comment: unknown) => ({
  label: '参考汇率',
  value: readDecimal(comment) ? String(comment) : '--',
});

/**
 * Puts an arrow before each currency but the first. The index will do as key because the pair
 * never changes its order.
 */
function Direction({ currencies }: { currencies: readonly Currency[] }) {
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <View accessibilityRole="header" style={styles.direction}>
      {currencies.map((currency, index) => (
        <Fragment key={index}>
          {index > 0 && <Icon name="arrow-right" size={16} color={color} />}
          <Text style={[styles.currency, { color }]}>{CurrencyText[currency]}</Text>
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  direction: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  currency: { fontSize: 16, lineHeight: 22, fontWeight: '500' },
});

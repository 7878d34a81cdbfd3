/*
 * Renders the editable part of an order and the figures that follow from it. The values live in
 * the form state of the parent's hook: rows read them from there and write back through its
 * setters, while the rows themselves keep just their hints and whether a sheet is open. The
 * maximum and the fees come from the calculation passed in, and the estimated amount is worked out
 * here on each render. Price and quantity are checked when their field is left, so that half-typed
 * numbers aren't judged.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { NumberStepper } from '@/components/NumberStepper';
import { globalFont } from '@/components/styles';
import { OrderTypeTextMap, SideTextMap } from '@/config/orderTypes';
import type { OrderCalcResult, OrderSide } from '@/services/http/api/orders';
import { useGlobalStore } from '@/stores/global';
import type { Instrument } from '@/utils/instrument';
import { type DecimalValue, formatAmount, formatThousandSeparator, isPositive, readDecimal } from '@/utils/number';
import { Bubble } from './Bubble';
import { FieldRow } from './FieldRow';
import { OrderTypeSheet } from './OrderTypeSheet';
import { isWholeLots } from './orderFlow';
import { distanceText, estimatedAmount, keepWithinLimits, shareOfMaximum, smallestQuantity } from './orderForm';
import type { OrderFormState } from './useOrderForm';

/**
 * The form holds what the user enters, and the calculation holds what the account allows for it.
 * isCalculating adds a loading sign beside the estimated amount and hides no figure.
 */
interface OrderFieldsProps {
  instrument: Instrument;
  form: OrderFormState;
  calculation: OrderCalcResult;
  isCalculating: boolean;
  showsFees: boolean;
}

/** Side, price and quantity of an order, with its estimated cost and the account's maximum. */
export function OrderFields({ instrument, form, calculation, isCalculating, showsFees }: OrderFieldsProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { side, orderType, quote, price, quantity, decimals } = form;
  // A changed key mounts the price and quantity rows anew, which drops their hints and any text
  // still being typed. The revision makes this possible while instrument and side stay the same,
  // for example when a tap on 1/2 has to replace a typed 700 with 500.
  const fieldKey = [instrument.instrumentId, side, form.revision].join();
  // A market order has no price of its own, so its figures need a latest price above zero. A
  // missing quote gives NaN, which isn't above zero either, and the figures show '--'.
  const isPriced = orderType === 'Limit' || Number(quote?.latestPrice) > 0;
  const amount = estimatedAmount({ orderType, price, quantity, latestPrice: quote?.latestPrice });
  // The amount has at least two decimals, and more if the instrument's prices have more: three
  // decimals stay three. The purchasing power is truncated and not rounded, so 99.999 shows as
  // 99.99 and never as more than the account has.
  return (
    <View style={styles.fields}>
      <FieldRow label="方向">
        <SideSwitch side={side} onChange={form.setSide} />
      </FieldRow>
      <TypeRow form={form} />
      {orderType === 'Limit' && <PriceRow key={`price ${fieldKey}`} {...{ instrument, form }} />}
      <QuantityRow key={`quantity ${fieldKey}`} {...{ instrument, form, calculation }} />
      <Shares onPress={(divisor) => form.fill({ quantity: shareOfMaximum(side, divisor, instrument, calculation) })} />
      <FieldRow label="预估下单金额">
        <View style={styles.amount}>
          {isCalculating && <Loading />}
          <FittedText style={[styles.figure, { color: colors.text }]}>
            {isPriced ? formatAmount(amount, Math.max(decimals, 2)) : '--'}
          </FittedText>
        </View>
      </FieldRow>
      {showsFees && (
        <FieldRow label="预估费用">
          <FittedText style={[styles.figure, { color: colors.text }]}>
            {isPriced ? formatAmount(calculation.predictiveFees) : '--'}
          </FittedText>
        </FieldRow>
      )}
      <View style={[styles.maximum, { borderTopColor: colors.border }]}>
        <Maximum label="可用购买力" value={formatAmount(calculation.availableAmount, 2, 'truncate')} />
        {side === 'Buy' ? (
          <Maximum label="最大可买" value={buyableText(calculation, price)} />
        ) : (
          <Maximum label="持仓可卖" value={atLeastZero(calculation.sellableQuantity)} />
        )}
      </View>
    </View>
  );
}

/**
 * A negative quantity shows as 0. If readDecimal gives no number, the comparison is undefined and
 * the value goes to the formatter as it is.
 */
const atLeastZero = (quantity: DecimalValue) =>
  readDecimal(quantity)?.lt(0) ? '0' : formatThousandSeparator(quantity);

/** The maximum quantity depends on the price, so there is none without one. */
function buyableText({ availableAmount, buyableQuantity }: OrderCalcResult, price: string): string {
  // Checked before the price, so an account with negative purchasing power shows 0 even while no
  // price is entered.
  if (readDecimal(availableAmount)?.lt(0)) return '0';
  return isPositive(price) ? atLeastZero(buyableQuantity) : '--';
}

/**
 * Holds no choice of its own: it shows the side it is given and reports each tap, including one on
 * the side already chosen. Buying is red and selling green, as is usual on Chinese markets.
 */
function SideSwitch({ side, onChange }: { side: OrderSide; onChange: (side: OrderSide) => void }) {
  const colors = useGlobalStore((state) => state.colors);
  const sideColors = { Buy: colors.stockRed, Sell: colors.stockGreen };
  return (
    <View role="radiogroup" style={styles.choices}>
      {(['Buy', 'Sell'] as const).map((one) => {
        const isChosen = one === side;
        return (
          <Pressable
            key={one}
            role="radio"
            aria-checked={isChosen}
            aria-label={SideTextMap[one]}
            style={[styles.side, { backgroundColor: isChosen ? sideColors[one] : colors.componentGrayBg }]}
            onPress={() => onChange(one)}
          >
            <Text style={[styles.sideText, { color: isChosen ? '#fff' : colors.textSecondary }]}>
              {SideTextMap[one]}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * A fixed type is shown as plain text, without a button or sheet. Otherwise a tap opens the sheet,
 * which hands the selected type straight to the form.
 */
function TypeRow({ form: { orderType, isTypeFixed, setOrderType } }: { form: OrderFormState }) {
  const colors = useGlobalStore((state) => state.colors);
  const [isOpen, setOpen] = useState(false);
  const text = <Text style={[styles.type, { color: colors.text }]}>{OrderTypeTextMap[orderType]}</Text>;
  if (isTypeFixed) return <FieldRow label="类型">{text}</FieldRow>;
  return (
    <FieldRow label="类型">
      <Pressable role="button" hitSlop={12} style={styles.typeChoice} onPress={() => setOpen(true)}>
        {text}
        <Icon name="chevron-thin-down" size={14} color={colors.textTertiary} />
      </Pressable>
      <OrderTypeSheet visible={isOpen} value={orderType} onClose={() => setOpen(false)} onSelect={setOrderType} />
    </FieldRow>
  );
}

/**
 * The entered price is in the form, and only the hint is kept here. It disappears when the field
 * gets the focus, when its time is up, or when the row is mounted anew.
 */
function PriceRow({ instrument, form }: Pick<OrderFieldsProps, 'instrument' | 'form'>) {
  const { price, quote, tick, decimals, setPrice } = form;
  const [hint, setHint] = useState('');
  /** Shows that an entered price was corrected, or how far it is from the latest price. */
  const explain = (entered: string) => {
    // With limits of 9 and 11, an entered 12 gives the price 11 and a text about the correction. A
    // price within the limits has no correction, so the hint tells its distance from the latest
    // price instead.
    const kept = keepWithinLimits(entered, quote, instrument);
    setHint(kept.correction ?? distanceText(kept.price, quote?.latestPrice, instrument.instrumentId));
    // Without a correction there is nothing to write, since onChange has already put the entered
    // price into the form.
    if (kept.correction) setPrice(kept.price);
  };
  return (
    <FieldRow label="价格">
      <Bubble text={hint} onEnd={() => setHint('')} />
      <NumberStepper
        label="价格"
        value={price}
        onChange={(entered, isByButton) => {
          // Must come before explain, whose corrected price would otherwise be overwritten by the
          // entered one.
          setPrice(entered);
          // The step buttons change the price without a blur to follow, so the check runs at once.
          // Typed text waits for the blur: the 1 on the way to 10.5 is no price to correct.
          if (isByButton) explain(entered);
        }}
        onFocus={() => setHint('')}
        onBlur={explain}
        min="0"
        step={tick}
        maxDecimalPlaces={decimals}
        needRoundPrice
      />
    </FieldRow>
  );
}

/**
 * Unlike the price, a quantity isn't corrected by the check on leaving the field: the user is told
 * that the order may fail.
 */
function QuantityRow({ instrument, form, calculation }: Pick<OrderFieldsProps, 'instrument' | 'form' | 'calculation'>) {
  const { side, quantity, setQuantity } = form;
  const [hint, setHint] = useState('');
  // A missing or zero lot size counts as 1, so the step below is never zero.
  const lotSize = instrument.lotSize || 1;
  // Depends on the side and on the calculation, so the placeholder and the minimum can change
  // while the row stays mounted.
  const smallest = smallestQuantity(side, instrument, calculation);
  // The minimum has an exception for sales: the whole sellable quantity is passed as the value
  // that may bypass it, or '' while it isn't known. A purchase has no such exception.
  return (
    <FieldRow isRaised label="数量">
      {/* above, it would cover the price field */}
      <Bubble isBelow text={hint} onEnd={() => setHint('')} />
      <NumberStepper
        label="数量"
        value={quantity}
        onChange={setQuantity}
        onFocus={() => setHint('')}
        onBlur={(left) => {
          // An empty field counts as whole, so leaving it without an entry shows no hint. The
          // check gets the side and the calculation as well as the lot size, because whole lots
          // alone don't settle it.
          const isWhole = !left || isWholeLots({ side, quantity: left, lotSize }, calculation);
          setHint(isWhole ? '' : `数量不足最小变动单位${lotSize},可能下单失败`);
        }}
        placeholder={instrument.minTradingUnit ? `最小${SideTextMap[side]}单位${smallest}` : ''}
        min={smallest}
        minBypassValue={side === 'Sell' ? String(calculation.sellableQuantity ?? '') : undefined}
        step={String(lotSize)}
        minStep={String(lotSize)}
        needRoundToStep
        selectTextOnFocus={false}
      />
    </FieldRow>
  );
}

/**
 * Divisors are used because a third has no exact value as a factor. They are also the React keys,
 * so each may occur once.
 */
const SHARES = [
  { text: '1/4', divisor: 4 },
  { text: '1/3', divisor: 3 },
  { text: '1/2', divisor: 2 },
  { text: '全仓', divisor: 1 },
];

/**
 * The buttons are coloured just while pressed. None stays selected, because the quantity can be
 * edited afterwards and would no longer match the fraction.
 */
function Shares({ onPress }: { onPress: (divisor: number) => void }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.choices}>
      {SHARES.map(({ text, divisor }) => (
        <Pressable
          key={divisor}
          role="button"
          aria-label={text}
          style={({ pressed }) => [
            styles.share,
            { backgroundColor: pressed ? colors.primary : colors.componentGrayBg },
          ]}
          onPress={() => onPress(divisor)}
        >
          {({ pressed }) => (
            <Text style={[styles.shareText, { color: pressed ? '#fff' : colors.textSecondary }]}>{text}</Text>
          )}
        </Pressable>
      ))}
    </View>
  );
}

/**
 * The label of the figure repeats the caption, so a screen reader that lands on the number says
 * what it stands for, such as "最大可买: 1,000".
 */
function Maximum({ label, value }: { label: string; value: string }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View style={styles.maximumPart}>
      <Text style={[styles.maximumLabel, { color: quietColor }]}>{label}</Text>
      <FittedText aria-label={`${label}: ${value}`} style={[styles.maximumValue, { color: colors.text }]}>
        {value}
      </FittedText>
    </View>
  );
}

/**
 * `figure` may shrink, so a long amount leaves room for the loading sign next to it.
 */
const styles = StyleSheet.create({
  fields: { gap: 6 },
  choices: { flexDirection: 'row', gap: 8 },
  side: { flex: 1, alignItems: 'center', justifyContent: 'center', height: 34, borderRadius: 6 },
  sideText: { fontSize: 15, fontWeight: '500' },
  type: { fontSize: 14, textAlign: 'right' },
  typeChoice: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 4 },
  share: { flex: 1, alignItems: 'center', justifyContent: 'center', height: 32, borderRadius: 6 },
  shareText: { fontSize: 13 },
  amount: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 6 },
  figure: { ...globalFont.numberMedium, flexShrink: 1, fontSize: 16, textAlign: 'right' },
  maximum: { flexDirection: 'row', gap: 12, paddingTop: 8, borderTopWidth: 1 },
  maximumPart: { flex: 1, gap: 2 },
  maximumLabel: { fontSize: 12 },
  maximumValue: { ...globalFont.numberMedium, fontSize: 15 },
});

/*
 * Collects the size and way of an opening order and shows its estimated cost next to the buying
 * power. Every change of the form or of a loaded figure renders again, which repeats the check and
 * the estimate; `useOrderSending` receives the first mistake and the figures that it depends on.
 * The caller decides where the maximum and the premium come from, such as a broker's quote or an
 * existing order.
 */
import type { BigNumber } from 'bignumber.js';
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Banner } from '@/components/Banner';
import { FormCard } from '@/components/FormCard';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { SendingPage } from '@/components/SendingPage';
import { useSmallestSize } from '@/features/options/minimumSize';
import { checkOpening, emptyOptionForm, type OptionOrderForm } from '@/features/options/rules/orderForm';
import { expectedFee } from '@/features/options/rules/premium';
import { openingHint } from '@/features/options/rules/sizes';
import { useGlobalStore } from '@/stores/global';
import { formatAmount, readDecimal } from '@/utils/number';
import { SizeField, WayFields } from './fields';
import { Figure, type Loaded, LoadedFigure, limitIn } from './figures';
import { type OrderInForm, useOrderSending } from './useOrderSending';

interface OpeningFormProps extends Pick<OrderInForm, 'kind' | 'account' | 'doneText'> {
  /** See `useOrderSending`. */
  subject: string;
  title: string;
  buttonTitle: string;
  testID: string;
  initial?: OptionOrderForm;
  productType: string;
  /** In 万. */
  maximum: Loaded<number>;
  /** The premium. Without it only the server can check whether the buying power is enough. */
  percent: number | null | undefined;
  /** In yuan. */
  buyingPower: Loaded<number>;
  /** Why nothing can be sent. */
  refusal?: string;
  /**
   * Undefined as long as the caller has nothing to order on, such as before the first quote.
   */
  request: OrderInForm['request'];
  /** The terms. */
  children: ReactNode;
}

/** The form of an order that opens a position, with its estimated cost. */
export function OpeningForm({
  subject,
  title,
  buttonTitle,
  testID,
  initial = emptyOptionForm,
  productType,
  maximum,
  percent,
  buyingPower,
  refusal,
  request,
  children,
  ...order
}: OpeningFormProps) {
  // Read at the first render only, so an order that is loaded again doesn't overwrite the
  // customer's input.
  const [form, setForm] = useState(initial);
  const smallest = useSmallestSize(productType);
  // before the quote, the kind of product may be unknown
  const minimum = (maximum.value !== undefined && smallest.value) || 0;
  // Sizes are in 万 but the buying power is in yuan, so these limits can't be compared with each
  // other directly.
  const limits = { minimum, maximum: limitIn(maximum), percent, buyingPower: limitIn(buyingPower) };
  // The refusal replaces the check of the form. All three figures behind the limits are listed,
  // because a limit that is missing or old would make the check meaningless.
  const sending = useOrderSending(subject, {
    mistake: refusal ?? checkOpening(form, limits),
    figures: [maximum, buyingPower, smallest],
  });
  // A premium that can't be read as a number gives no fee, and the cost then appears as "--"
  // instead of as zero.
  return (
    <SendingPage
      title={title}
      buttonTitle={buttonTitle}
      disabled={refusal !== undefined}
      sending={sending}
      onSubmit={() => sending.submit({ ...order, form, request })}
    >
      {refusal && !sending.pending && <Banner text={refusal} />}
      {children}
      <SizeField
        testID={testID}
        label="下单规模"
        placeholder="请输入规模"
        form={form}
        onChange={setForm}
        hintFor={(size) => openingHint(size, minimum)}
        limitLabel="最大可买"
        limit={<LoadedFigure {...maximum} text={(size) => `${formatAmount(size)}万CNY`} />}
      />
      <WayFields title="进场方式" form={form} onChange={setForm} />
      <Cost fee={readDecimal(percent) && expectedFee(form.size, percent)} buyingPower={buyingPower} />
    </SendingPage>
  );
}

/**
 * Only informs. The colours here block nothing: the buying power reaches `checkOpening`
 * separately, through the limits.
 */
function Cost({ fee, buyingPower }: { fee: BigNumber | null; buyingPower: Loaded<number> }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // Both tests are falsy while the fee or the buying power is unknown, so neither colour claims
  // anything then. A fee of exactly the buying power is enough: with 30,000 on both sides `gt`
  // fails and `lte` holds.
  const isTooMuch = buyingPower.value !== undefined && fee?.gt(buyingPower.value);
  const isEnough = buyingPower.value !== undefined && fee?.lte(buyingPower.value);
  // The buying power is cut off after two decimals, not rounded, so that the page doesn't promise
  // more than there is: 999.999 becomes 999.99, not 1,000.00.
  return (
    <FormCard>
      <View style={styles.line}>
        <Text style={{ color: quietColor }}>预计期权费用</Text>
        <Figure text={fee ? `${formatAmount(fee)}元 CNY` : '--'} color={isEnough ? colors.textLink : quietColor} />
      </View>
      <View style={styles.line}>
        <Text style={{ color: quietColor }}>可用购买力</Text>
        <LoadedFigure
          {...buyingPower}
          text={(funds) => `${formatAmount(funds, 2, 'truncate')}元 CNY`}
          color={isTooMuch ? colors.stockRed : undefined}
        />
      </View>
    </FormCard>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12, minHeight: 32 },
});

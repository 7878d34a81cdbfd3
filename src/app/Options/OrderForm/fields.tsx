/*
 * The two input cards that opening and closing orders share: one for the size, one for the way of
 * the order. Neither owns the form: they receive it and report each change as a complete new form,
 * which the parent stores and passes back. Numbers stay text throughout, so half-typed input
 * survives, and checking them is left to the parent's rules, apart from the hint about the size
 * and the limit on decimals.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Input, type InputProps } from '@/components/Input';
import { OptionGrid } from '@/components/OptionGrid';
import { globalFont } from '@/components/styles';
import { Toast } from '@/components/Toast';
import { OFFERED_WAYS, type OptionOrderForm, withWay } from '@/features/options/rules/orderForm';
import { entryWayText } from '@/features/options/rules/orders';
import { useGlobalStore } from '@/stores/global';

interface FieldsProps {
  form: OptionOrderForm;
  /**
   * Receives the whole form, not just the changed field, so a handler has to copy the other
   * fields.
   */
  onChange: (form: OptionOrderForm) => void;
}

interface SizeFieldProps extends FieldsProps {
  /** The beginning of the form's test ids. */
  testID: string;
  label: string;
  placeholder: string;
  /** Why a size breaks a rule that customers can't know. Shown once they have typed it. */
  hintFor: (size: string) => string | undefined;
  /** The maximum size. */
  limitLabel: string;
  /**
   * A node, not a number, because the limit may still be loading or have failed.
   */
  limit: ReactNode;
}

export function SizeField({ form, onChange, testID, label, placeholder, hintFor, limitLabel, limit }: SizeFieldProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const { size } = form;
  // The size at the moment the field last lost focus; undefined before that, which differs even
  // from an empty size.
  const [typed, setTyped] = useState<string>();
  // With a minimum of 50, typing "40" shows nothing until the field is left. Typing on to "400"
  // removes the hint at once, since the text no longer equals the one on blur, and deleting back
  // to "40" brings it back.
  const mistake = typed === size ? hintFor(size) : undefined;
  // The suffix `1a` is the alpha part of a hex colour, about 10%, so `colors.primary` has to be in
  // the form #rrggbb.
  return (
    <FormCard>
      <FormRow label={label}>
        <NumberWithUnit
          testID={`${testID}.field.notional`}
          accessibilityLabel={label}
          placeholder={placeholder}
          unit="万"
          value={size}
          hasMistake={mistake !== undefined}
          onChange={(text) => onChange({ ...form, size: text })}
          onBlur={() => setTyped(size)}
        />
      </FormRow>
      {/* always takes up space: a hint that appears on blur must not move the button that is being pressed */}
      <Text role="alert" testID={`${testID}.alert.minscale`} style={[styles.hint, { color: colors.error }]}>
        {mistake}
      </Text>
      <View style={[styles.limit, { backgroundColor: `${colors.primary}1a` }]}>
        <Text style={[styles.limitLabel, { color: quietColor }]}>{limitLabel}</Text>
        {limit}
      </View>
    </FormCard>
  );
}

/** The order type, with the price or duration that it needs. */
export function WayFields({ title, form, onChange }: FieldsProps & { title: string }) {
  const quietColor = useQuietColor();
  const { way, limitPrice, minutes } = form;
  // An existing order can have a way that isn't offered for new ones. No option is chosen then,
  // and a line below the grid names the current way.
  const isOffered = OFFERED_WAYS.some((offered) => offered === way);
  // From "1.23" to "1.234" is refused with a toast, and since the form doesn't change, the field
  // keeps "1.23". An existing "1.2345" may become "1.234", which still has three decimals but is
  // shorter.
  const changePrice = (typed: string) => {
    // an existing order may have more decimals, which can still be deleted one by one
    if (/\.\d{3}/.test(typed) && typed.length > limitPrice.length) Toast.info('小数位不能超过2位');
    else onChange({ ...form, limitPrice: typed });
  };
  // A choice goes through `withWay` instead of setting `way` directly. Only a limited order shows
  // the price field and only TWAP the duration; other ways need no further input.
  return (
    <FormCard title={title}>
      <OptionGrid
        options={OFFERED_WAYS.map((value) => ({ value, label: entryWayText(value) }))}
        isChosen={(value) => value === way}
        onPress={(value) => onChange(withWay(form, value))}
        columns={3}
        fontSize={14}
      />
      {way && !isOffered && (
        <Text style={[styles.otherWay, { color: quietColor }]}>
          当前{title}：{entryWayText(way)}
        </Text>
      )}
      {way === 'LIMITED_ORDER' && (
        <FormRow label="限制价格">
          <NumberWithUnit placeholder="请输入限制价格" unit="元" value={limitPrice} onChange={changePrice} />
        </FormRow>
      )}
      {way === 'TWAP' && (
        <FormRow label="相对时间">
          <NumberWithUnit
            placeholder="请输入TWAP相对时间"
            unit="分钟"
            value={minutes}
            onChange={(typed) => onChange({ ...form, minutes: typed })}
          />
        </FormRow>
      )}
    </FormCard>
  );
}

interface NumberWithUnitProps extends Pick<InputProps, 'testID' | 'accessibilityLabel' | 'placeholder' | 'onBlur'> {
  unit: string;
  value: string;
  hasMistake?: boolean;
  /**
   * Isn't called for a lone decimal point.
   */
  onChange: (value: string) => void;
}

/** A field for a number with its unit. */
function NumberWithUnit({ unit, value, hasMistake = false, onChange, ...input }: NumberWithUnitProps) {
  const colors = useGlobalStore((state) => state.colors);
  // A single "." is not yet a number and is dropped, so a decimal has to start with a digit. The
  // remaining props are spread last, but their type admits only four names, none of which replaces
  // the value or the handler above.
  return (
    <Input
      type="number"
      value={value}
      onChange={(typed) => typed !== '.' && onChange(typed)}
      inputStyle={value === '' ? styles.empty : styles.figure}
      style={[styles.field, { borderColor: hasMistake ? colors.error : colors.border }]}
      suffix={<Text style={{ color: colors.text }}>{unit}</Text>}
      {...input}
    />
  );
}

/**
 * `empty` sets no number font or size, so the placeholder keeps the field's normal text style
 * until something is typed. `hint` has a fixed height, which reserves its space even without a
 * text.
 */
const styles = StyleSheet.create({
  field: { height: 40, borderBottomWidth: StyleSheet.hairlineWidth },
  empty: { textAlign: 'right' },
  figure: { ...globalFont.numberMedium, fontSize: 18, textAlign: 'right' },
  hint: { height: 26, fontSize: 12, lineHeight: 18, textAlign: 'right' },
  limit: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    minHeight: 36,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 6,
  },
  limitLabel: { flexShrink: 0 },
  otherWay: { marginTop: 12 },
});

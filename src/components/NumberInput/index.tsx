/*
 * Filters typed text down to a number and keeps it within min and max. The parent holds the value:
 * a change goes through cleanNumber and comes back as value, which the blur then checks against
 * min.
 */
import { Input, type InputProps } from '@/components/Input';
import { cleanNumber } from '@/components/NumberStepper/stepperRules';
import { readDecimal } from '@/utils/number';

export interface NumberInputProps extends Omit<InputProps, 'type' | 'inputMode' | 'value' | 'onChange'> {
  value: string;
  onChange: (number: string) => void;
  allowDecimal?: boolean;
  min?: string;
  max?: string;
}

/** A field for a number without separators, such as a number of years. */
export function NumberInput({ value, onChange, onBlur, allowDecimal = true, min, max, ...rest }: NumberInputProps) {
  const change = (typed: string) => {
    const entry = cleanNumber(typed, { maxDecimalPlaces: allowDecimal ? Number.POSITIVE_INFINITY : 0 });
    // A number over max becomes max at once. Otherwise leading zeros go while a digit follows:
    // '007' gives '7', '00.5' gives '0.5', and '0' stays.
    onChange(max && readDecimal(entry)?.gt(max) ? max : entry.replace(/^0+(?=\d)/, ''));
  };
  return (
    <Input
      placeholder="请输入"
      {...rest}
      inputMode={allowDecimal ? 'decimal' : 'numeric'}
      value={value}
      onChange={change}
      onBlur={(event) => {
        // not while typing: "15" begins with a 1
        if (min && readDecimal(value)?.lt(min)) onChange(min);
        onBlur?.(event);
      }}
    />
  );
}

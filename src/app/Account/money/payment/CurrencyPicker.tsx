import { SelectModal } from '@/components/SelectModal';
import { Currency, CurrencyText } from '@/config/currencies';

interface CurrencyPickerProps {
  value: Currency;
  onChange: (currency: Currency) => void;
  /** All by default. */
  currencies?: readonly Currency[];
  /** The label of a currency: name and code by default. */
  labelOf?: (currency: Currency) => string;
}

const ALL = Object.values(Currency);

/** Chooses the currency of a payment. */
export const CurrencyPicker = ({
  value,
  onChange,
  currencies = ALL,
  labelOf = (currency) => `${CurrencyText[currency]} (${currency})`,
}: CurrencyPickerProps) => (
  <SelectModal
    direction="row-reverse"
    textSize={16}
    option={currencies.map((currency) => ({ value: currency, label: labelOf(currency) }))}
    value={value}
    onChange={onChange}
  />
);

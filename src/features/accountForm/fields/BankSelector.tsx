import { useNavigation } from '@react-navigation/native';
import { SelectField } from '@/components/SelectModal';
import { goToBankSelectorScreen } from '@/navigation/goTo';
import { useAppStore } from '@/stores/app';
import type { FieldProps } from '../types';

/** A bank of the dictionary, by its English name. Its code goes into a field of its own. */
export function BankSelector({ field, value, onChange, testID }: FieldProps) {
  const navigation = useNavigation();
  const bank = useAppStore((state) => state.bankMap[String(value)]);
  const choose = () =>
    goToBankSelectorScreen(navigation, {
      onSelect: ({ bankEnName, strBankCode }) => onChange(bankEnName, { bankCode: strBankCode }),
    });
  return (
    <SelectField
      testID={testID}
      isSimple={false}
      value={bank !== undefined}
      extra={bank?.bankSimplifiedName ?? `请选择${field.name}`}
      onPress={choose}
    />
  );
}

import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { SelectField } from '@/components/SelectModal';
import { goToBankSelectorScreen } from '@/navigation/goTo';
import { bankKeyOf, bankNameOf, useAppStore } from '@/stores/app';
import { isEmpty } from '../fieldValues';
import type { FieldProps } from '../types';

/** A bank of the dictionary, by its English name. Its code goes into a field of its own. */
export function BankSelector({ field, value, onChange, testID }: FieldProps) {
  const navigation = useNavigation();
  const bankMap = useAppStore((state) => state.bankMap);
  const bank = bankMap[String(value)];
  const choose = () =>
    goToBankSelectorScreen(navigation, {
      onSelect: (bank) => onChange(bankKeyOf(bank), { bankCode: bank.strBankCode }),
    });

  // A bank that the dictionary no longer has would be sent without being shown.
  const isGone = Object.keys(bankMap).length > 0 && !isEmpty(value) && !bank;
  const clear = useEffectEvent(() => onChange('', { bankCode: '' }));
  useEffect(() => {
    if (isGone) clear();
  }, [isGone]);
  return (
    <SelectField
      testID={testID}
      isSimple={false}
      value={bank !== undefined}
      extra={bank ? bankNameOf(bank) : `请选择${field.name}`}
      onPress={choose}
    />
  );
}

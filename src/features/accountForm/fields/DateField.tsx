import { useState } from 'react';
import { DateSheet } from '@/components/DateSheet';
import { yearsLater } from '@/components/DateSheet/days';
import { SelectField } from '@/components/SelectModal';
import { chinaNow } from '@/utils/chinaTime';
import { isEmpty } from '../fieldValues';
import type { FieldProps } from '../types';

export function DateField({ field, value, onChange, testID }: FieldProps) {
  const [isOpen, setOpen] = useState(false);
  // A time of day may follow the date. Documents that never expire have a text instead.
  const day = String(value ?? '').match(/^\d{4}-\d{2}-\d{2}/)?.[0];
  const today = chinaNow().date;
  return (
    <>
      <SelectField
        testID={testID}
        isSimple={false}
        value={!isEmpty(value)}
        extra={isEmpty(value) ? `请选择${field.name}` : (day ?? String(value))}
        disabled={field.readonly}
        onPress={() => setOpen(true)}
      />
      <DateSheet
        visible={isOpen}
        title={field.name}
        value={day ?? today}
        min={yearsLater(today, -100)}
        max={yearsLater(today, 50)}
        onPick={(picked) => onChange(picked)}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

/*
 * Shows the chosen day in a field and opens a date sheet to change it. The only state kept here is
 * whether the sheet is open; the day itself comes from the form's value and goes back through
 * onChange.
 */
import { useState } from 'react';
import { DateSheet } from '@/components/DateSheet';
import { yearsLater } from '@/components/DateSheet/days';
import { SelectField } from '@/components/SelectModal';
import { chinaNow } from '@/utils/chinaTime';
import { dayOf, isEmpty } from '../fieldValues';
import type { FieldProps } from '../types';

export function DateField({ field, value, onChange, testID }: FieldProps) {
  const [isOpen, setOpen] = useState(false);
  // A value that gives no day is still shown as its own text, while the sheet then starts at
  // today.
  const day = dayOf(value);
  // Today is taken from the time in China, not from the phone's time zone. It also anchors the
  // range, from 100 years back to 50 years ahead.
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

/*
 * Adapts the shared text input to the props that form fields get.
 */
import { Input as TextInput } from '@/components/Input';
import type { FieldProps } from '../types';

/** A line of text. */
export function Input({ field, value, onChange, onBlur, testID }: FieldProps) {
  // A number is passed on as it is; null and undefined become an empty text.
  return (
    <TextInput
      isSimple={false}
      placeholder={`请输入${field.name}`}
      accessibilityLabel={field.name}
      disabled={field.readonly}
      value={typeof value === 'number' ? value : String(value ?? '')}
      onChange={(text) => onChange(text)}
      onBlur={onBlur}
      autoCorrect={false}
      autoCapitalize="none"
      autoComplete="off"
      testID={testID}
    />
  );
}

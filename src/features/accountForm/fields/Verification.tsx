import { SmsVerification } from '@/features/SmsVerification';
import type { FieldProps } from '../types';

/** The value is the second-factor token that is sent with the form. */
export function Verification({ value, onChange }: FieldProps) {
  return (
    <SmsVerification
      type="TRS_CREATE_ACCOUNT"
      simple
      token={String(value ?? '')}
      onChange={(token) => onChange(token)}
    />
  );
}

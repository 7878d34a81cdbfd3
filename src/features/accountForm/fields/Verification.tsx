import { SmsVerification } from '@/features/SmsVerification';
import type { FieldProps } from '../types';

/** The value is the second-factor token with which the form is sent in. */
export function Verification({ onChange }: FieldProps) {
  return <SmsVerification type="TRS_CREATE_ACCOUNT" simple onChange={(token) => onChange(token)} />;
}

import type { ContactKind } from '@/services/credentials/contactKind';
import { fullNumber, type PhoneNumber } from '@/services/credentials/phoneNumber';

/** A typed verification code and the id of the one that was sent; requests carry both. */
export interface CodeValue {
  code: string;
  /** Empty until a code was sent. */
  codeId: string;
  /** The phone number or address that it was sent to. */
  sentTo: string;
  /** From the press that requests a code until that press has ended. */
  isRequesting: boolean;
}

export const noCode: CodeValue = { code: '', codeId: '', sentTo: '', isRequesting: false };

/** The code as far as it counts for this phone number or address: one that was sent to another doesn't. */
export const codeFor = (contact: string, value: CodeValue): CodeValue =>
  value.sentTo === contact ? value : { ...noCode, isRequesting: value.isRequesting };

export type PhoneCodeValue = PhoneNumber & CodeValue;
export type EmailCodeValue = { email: string } & CodeValue;

export const emptyPhone: PhoneCodeValue = { countryCode: '+86', phoneNumber: '', ...noCode };
export const emptyEmail: EmailCodeValue = { email: '', ...noCode };

/** The login name as the server knows it, from what is typed on the tab in use. */
export const loginNameOf = (kind: ContactKind, typed: { phone: PhoneNumber; email: { email: string } }): string =>
  kind === 'phone' ? fullNumber(typed.phone) : typed.email.email;

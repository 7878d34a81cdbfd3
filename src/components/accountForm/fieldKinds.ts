import type { ComponentType } from 'react';
import { Input } from './fields/Input';
import type { FieldProps } from './types';

/** Every kind of field that the server describes, by its `showType`. "nextRadio" is none: it stands above the button. */
type FieldKind =
  | 'input'
  | 'englishInput'
  | 'textarea'
  | 'numberInputWithSuffix'
  | 'number'
  | 'numberInput'
  | 'checkbox'
  | 'singleCheckbox'
  | 'select'
  | 'radio'
  | 'tagPicker'
  | 'typeTagPicker'
  | 'certifiedType'
  | 'agreeControl'
  | 'date'
  | 'intradayTimePeriod'
  | 'bankSelector'
  | 'bankAccountList'
  | 'paymentAccountList'
  | 'text'
  | 'linkedText'
  | 'titleText'
  | 'fieldShow'
  | 'fieldsShow'
  | 'remittanceOperationGuide'
  | 'hiddenTag'
  | 'smsVerification'
  | 'idCards'
  | 'faceIdCard'
  | 'backIdCard'
  | 'twoWayPermitFace'
  | 'twoWayPermitBack'
  | 'passport'
  | 'proofUpload'
  | 'signature'
  | 'faceVerify'
  | 'audio';

/** Kinds without a widget yet. Whoever builds one takes it off this list, and the compiler asks for its line below. */
type MissingKind =
  | 'englishInput'
  | 'textarea'
  | 'numberInputWithSuffix'
  | 'number'
  | 'numberInput'
  | 'checkbox'
  | 'singleCheckbox'
  | 'select'
  | 'radio'
  | 'tagPicker'
  | 'typeTagPicker'
  | 'certifiedType'
  | 'agreeControl'
  | 'date'
  | 'intradayTimePeriod'
  | 'bankSelector'
  | 'bankAccountList'
  | 'paymentAccountList'
  | 'text'
  | 'linkedText'
  | 'titleText'
  | 'fieldShow'
  | 'fieldsShow'
  | 'remittanceOperationGuide'
  | 'hiddenTag'
  | 'smsVerification'
  | 'idCards'
  | 'faceIdCard'
  | 'backIdCard'
  | 'twoWayPermitFace'
  | 'twoWayPermitBack'
  | 'passport'
  | 'proofUpload'
  | 'signature'
  | 'faceVerify'
  | 'audio';

const widgets: Record<Exclude<FieldKind, MissingKind>, ComponentType<FieldProps>> = {
  input: Input,
};

/** A kind that this version of the app doesn't know is a plain text field. */
export const widgetOf = (showType: string): ComponentType<FieldProps> =>
  (widgets as Record<string, ComponentType<FieldProps>>)[showType] ?? Input;

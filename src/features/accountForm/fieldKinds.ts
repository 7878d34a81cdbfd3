/*
 * Maps the `showType` of a form field to the widget that draws it and to the frame that the page
 * puts around it. The table is built once, when the module loads, with two small builders that set
 * the frame. It isn't exported, so other modules get a kind through `kindOf`, which looks at the
 * whole field, not just at its `showType`. Several kinds share a widget, as `input` and
 * `englinshInput` do, so a widget that has to treat them differently must look at the field it
 * receives.
 */
import type { ComponentType } from 'react';
import type { FormField } from '@/services/http/api/applications';
import { Appointment } from './fields/Appointment';
import { BankSelector } from './fields/BankSelector';
import { CertifiedType } from './fields/CertifiedType';
import { AgreeControl, Checkbox, Radio, Select, Tags, TickBox, TypeTags } from './fields/Choices';
import { DateField } from './fields/DateField';
import { FaceVerify } from './fields/FaceVerify';
import { BackIdCard, FrontIdCard, IdCards } from './fields/IdCards';
import { Passport, Proof } from './fields/Proof';
import { ReceivingAccount, ReceivingAccountWithDetails } from './fields/ReceivingAccounts';
import { RiskAudio } from './fields/RiskAudio';
import { SignatureField } from './fields/SignatureField';
import { AmountInput, NumberText, Textarea, TextInput, WholeNumberInput } from './fields/TextFields';
import { Note, OperationGuide, Paragraph, ShownValue, ShownValues, TitleText } from './fields/Texts';
import { Verification } from './fields/Verification';
import { isTickBox } from './fieldValues';
import type { FieldProps } from './types';

/**
 * How the page renders a field: "labelled" with label, required mark and validation message; "bare" with only the
 * message, for widgets with a label of their own.
 */
type Frame = 'labelled' | 'bare';

interface Kind {
  /**
   * A widget may declare further props only if they are optional, as `Appointment` does: one that
   * requires more than `FieldProps` doesn't fit this type.
   */
  Widget: ComponentType<FieldProps>;
  frame: Frame;
}

const labelled = (Widget: Kind['Widget']): Kind => ({ Widget, frame: 'labelled' });
const bare = (Widget: Kind['Widget']): Kind => ({ Widget, frame: 'bare' });

/** The widgets for all kinds of fields, by `showType`. Those that `fieldsOf` leaves out have none. */
const kinds = {
  input: labelled(TextInput),
  englishInput: labelled(TextInput),
  textarea: labelled(Textarea),
  number: labelled(NumberText),
  numberInput: labelled(WholeNumberInput),
  numberInputWithSuffix: labelled(AmountInput),
  date: labelled(DateField),
  intradayTimePeriod: labelled(Appointment),

  select: labelled(Select),
  radio: labelled(Radio),
  checkbox: labelled(Checkbox),
  singleCheckbox: bare(TickBox),
  tagPicker: labelled(Tags),
  typeTagPicker: bare(TypeTags),
  certifiedType: bare(CertifiedType),
  agreeControl: labelled(AgreeControl),
  bankSelector: labelled(BankSelector),
  bankAccountList: labelled(ReceivingAccountWithDetails),
  paymentAccountList: labelled(ReceivingAccount),

  text: bare(Paragraph),
  linkedText: bare(Note),
  titleText: bare(TitleText),
  fieldShow: bare(ShownValue),
  fieldsShow: bare(ShownValues),
  remittanceOperationGuide: bare(OperationGuide),

  idCards: labelled(IdCards),
  faceIdCard: labelled(FrontIdCard),
  backIdCard: labelled(BackIdCard),
  twoWayPermitFace: labelled(FrontIdCard),
  twoWayPermitBack: labelled(BackIdCard),
  passport: labelled(Passport),
  proofUpload: labelled(Proof),

  signature: bare(SignatureField),
  faceVerify: bare(FaceVerify),
  audio: bare(RiskAudio),
  smsVerification: bare(Verification),
} satisfies Record<string, Kind>;

/** A kind that this version of the app doesn't know is rendered as a text input. */
export function kindOf(field: FormField): Kind {
  // Has to come before the lookup: a `checkbox` whose `allowableValueMap` is missing or empty is a
  // single box, but the table would give it the labelled list of choices.
  if (isTickBox(field)) return kinds.singleCheckbox;
  // `Object.hasOwn` keeps inherited names out: with a plain lookup, a `showType` such as
  // "constructor" would find a function instead of a kind. It also justifies the cast.
  return Object.hasOwn(kinds, field.showType) ? kinds[field.showType as keyof typeof kinds] : labelled(TextInput);
}

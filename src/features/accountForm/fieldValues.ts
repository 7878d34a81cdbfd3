import type { CalcForwardResult, FormField, FormValues } from '@/services/http/api/applications';
import { toLatinName } from '@/utils/latinName';
import { readDecimal } from '@/utils/number';
import { parseBoolean } from '@/utils/options';
import { withoutNulls } from '@/utils/withoutNulls';
import { readAppointmentTime, withReadAppointment } from './fields/appointmentSlots';

/** A page from the server. */
export type PageRecord = Partial<CalcForwardResult>;

export interface NumberedPage {
  record: PageRecord;
  /** From 1. */
  number: number;
}

/** Parses a page from the server. Null means "missing" there, except among the values. */
export const readFormPage = (page: PageRecord): PageRecord => ({
  ...withoutNulls(page),
  ...(page.data && { data: withReadAppointment(page.data) }),
  attributes: page.attributes?.map((field, index) => ({
    ...withoutNulls(field),
    name: field.name ?? '',
    code: field.code || ownCode(page, index),
  })),
});

const OWN_CODE = 'without code: ';

/**
 * A code for a field that comes without one, such as a mere text. It is unique in the whole form, and the same when the
 * page is recalculated.
 */
function ownCode({ nextPageName, nextPageNum, attributes = [] }: PageRecord, index: number): string {
  const showType = attributes[index]?.showType;
  const before = attributes.slice(0, index).filter((field) => !field.code && field.showType === showType);
  return OWN_CODE + [nextPageName, nextPageNum, showType, before.length].join(' ');
}

/** Whether the server knows a field by this code. */
export const isServerCode = (code: string): boolean => !code.startsWith(OWN_CODE);

export const filterValues = (values: FormValues, isKept: (code: string) => boolean): FormValues =>
  Object.fromEntries(Object.entries(values).filter(([code]) => isKept(code)));

/** The values for a request. */
export const sendable = (values: FormValues): FormValues => filterValues(values, isServerCode);

/** Display-only kinds. The server's values for their codes are sent back unchanged. */
const SHOWN_ONLY = ['text', 'linkedText', 'titleText', 'fieldShow', 'fieldsShow', 'remittanceOperationGuide'];
const TYPED = ['input', 'englishInput', 'textarea', 'number', 'numberInputWithSuffix'];

/** For text fields the page is recalculated on blur, not after every key. */
export const isTyped = ({ showType }: FormField): boolean => TYPED.includes(showType);

/** The checkbox above the button that confirms the whole page. */
export const confirmationOf = ({ attributes = [] }: PageRecord) =>
  attributes.find(({ showType }) => showType === 'nextRadio');

/** "nextRadio" stands above the button, and a "hiddenTag" gets its value from another widget. */
const NOT_AMONG_FIELDS = ['nextRadio', 'hiddenTag'];

/** The fields of the page, from top to bottom. */
export const fieldsOf = ({ attributes = [] }: PageRecord): FormField[] =>
  attributes.filter(({ showType }) => !NOT_AMONG_FIELDS.includes(showType));

/** The label without the links that those of some kinds have. */
export const plainName = ({ name }: FormField): string => name.replaceAll(/<\/?[a-z][^<>]*>/gi, '');

/** What the customer can enter, unlike texts, calculated and hidden values. */
export const isEntry = ({ code, showType, readonly }: FormField): boolean =>
  !readonly && showType !== 'hiddenTag' && !SHOWN_ONLY.includes(showType) && isServerCode(code);

/** Pictures and numbers of identity documents, by the names that the server gives them. */
export const isOfDocument = (code: string): boolean => /idCard|passport|permit/i.test(code) && code !== 'idCardType';

/** What is agreed to, signed or heard: it applies only to the terms that the customer saw. */
const GIVEN_FOR_TERMS = ['signature', 'audio', 'agreeControl', 'nextRadio'];
/** They prove who the customer is, whatever the terms are. */
const PROOFS_OF_IDENTITY = ['signature', 'faceVerify', 'smsVerification'];

export const isGivenForTerms = (field: FormField) => isTickBox(field) || GIVEN_FOR_TERMS.includes(field.showType);
export const provesIdentity = ({ showType }: FormField) => PROOFS_OF_IDENTITY.includes(showType);
/** What only the customer in person can give. */
export const isPersonalAct = (field: FormField) => isGivenForTerms(field) || provesIdentity(field);

/** The field for a verification code. Its value is the second-factor token. */
export const isVerification = ({ showType }: FormField): boolean => showType === 'smsVerification';

export const fieldOf = ({ attributes }: PageRecord, code: string): FormField | undefined =>
  attributes?.find((field) => field.code === code);

/** A single checkbox, not a list of them. Some services send an empty map of options with it. */
export const isTickBox = ({ showType, allowableValueMap }: FormField): boolean =>
  showType === 'singleCheckbox' || (showType === 'checkbox' && Object.keys(allowableValueMap ?? {}).length === 0);

/**
 * The entries of a page, as its widgets need them: the form's values, or else the fields' defaults. Some services send
 * null for whatever nobody has filled in, so that is a missing value, too, unless the entry `isEmptied`.
 */
export function entriesOf(
  { attributes = [] }: PageRecord,
  values: FormValues,
  isEmptied: (field: FormField) => boolean = () => false,
): FormValues {
  const fields = attributes.filter((field) => !SHOWN_ONLY.includes(field.showType) && !isVerification(field));
  const isUnfilled = (field: FormField) =>
    values[field.code] === null && !isEmpty(field.defaultValue) && !isEmptied(field);
  const entry = (field: FormField) => entryOf(field, isUnfilled(field) ? undefined : values[field.code]);
  return Object.fromEntries(fields.map((field) => [field.code, entry(field)]));
}

function entryOf(field: FormField, known: unknown) {
  const value = withOfferedOptions(field, known === undefined ? field.defaultValue : known);
  if (field.showType === 'input') return value ?? '';
  if (field.showType === 'nextRadio') return parseBoolean(value) === true;
  const isYesOrNo = field.dataType === 'BOOLEAN' || field.showType === 'agreeControl' || isTickBox(field);
  return isYesOrNo && !isTyped(field) ? parseBoolean(value) : value;
}

const CHOICES = ['select', 'radio', 'checkbox', 'tagPicker', 'typeTagPicker', 'certifiedType'];

/** Options that aren't offered any more count as not chosen. A tag then has its default again. */
function withOfferedOptions({ showType, allowableValueMap: options, defaultValue }: FormField, value: unknown) {
  if (!options || !CHOICES.includes(showType) || isEmpty(value)) return value;
  const isOffered = (option: unknown) => Object.hasOwn(options, String(option));
  if (Array.isArray(value)) return value.filter(isOffered);
  if (isOffered(value) || showType === 'checkbox') return value;
  return showType === 'tagPicker' && isOffered(defaultValue) ? defaultValue : null;
}

export const isEmpty = (value: unknown): boolean => value === undefined || value === null || value === '';

export const isSameText = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '');

/** Compares amounts by value, since the server may change their format: "50000" comes back as "50000.00". */
export function isSameAmount(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  const amount = readDecimal(one);
  const otherAmount = readDecimal(other);
  return amount !== null && otherAmount !== null && amount.eq(otherAmount);
}

/** The day of a date, to which the server may add a time. Documents that never expire have a text instead. */
export const dayOf = (value: unknown) => String(value ?? '').match(/^\d{4}-\d{2}-\d{2}/)?.[0];

const lettersOf = (text: unknown) =>
  String(text ?? '')
    .replaceAll(/\s/g, '')
    .toUpperCase();

/** Without zeros at the end of a fraction. Those at the beginning count, since it may be the number of an account. */
const shortNumber = (value: unknown) =>
  lettersOf(value)
    .replace(/(\.\d*?)0*$/, '$1')
    .replace(/\.$/, '');

/** Whether two values of a field mean the same entry, whatever format the server returns. */
export function isSameEntry(field: FormField, one: unknown, other: unknown): boolean {
  const { showType } = field;
  if (isTickBox(field)) return isSameText(one || false, other || false);
  if (showType === 'numberInputWithSuffix' && isSameAmount(one, other)) return true;
  if (showType === 'number' || showType === 'numberInput') return shortNumber(one) === shortNumber(other);
  if (showType === 'date' && dayOf(one)) return dayOf(one) === dayOf(other);
  if (showType === 'intradayTimePeriod') return isSameText(readAppointmentTime(one), readAppointmentTime(other));
  if (isTyped(field)) return lettersOf(one) === lettersOf(other);
  // the order matters only for the two sides of a card
  const shown = (value: unknown) => (Array.isArray(value) && showType !== 'idCards' ? value.map(String).sort() : value);
  return isSameText(shown(one), shown(other));
}

/** Removes an unfinished fraction and leading zeros: "600000." becomes "600000". */
function tidiedAmount(text: string): string {
  const [whole = '', fraction] = text.split('.');
  const digits = whole.replace(/^0+(?=\d)/, '');
  return fraction ? `${digits || '0'}.${fraction}` : digits;
}

/** Normalizes a typed text when the field is blurred. Rejects when the dictionary for Latin names can't be loaded. */
export async function tidied({ showType, additionalInfo = {} }: FormField, value: unknown): Promise<unknown> {
  if (showType === 'numberInputWithSuffix') return tidiedAmount(String(value ?? ''));
  if (showType !== 'input' && showType !== 'englishInput') return value;
  const text = String(value ?? '');
  if (showType === 'englishInput') return toLatinName(text);
  const { toUpperCase, trimType } = additionalInfo;
  const cased = toUpperCase ? text.toUpperCase() : text;
  if (trimType === 'between') return cased.trim();
  return trimType === 'all' ? cased.replaceAll(' ', '') : cased;
}

/** Whether the button is enabled. Other missing fields are reported by the server. */
export function isReady({ attributes = [] }: PageRecord, values: FormValues): boolean {
  const isDone = ({ code, showType }: FormField) => {
    if (showType === 'nextRadio') return values[code] === true;
    return showType === 'agreeControl' ? typeof values[code] === 'boolean' : !isEmpty(values[code]);
  };
  return (
    attributes.length > 0 && attributes.every((field) => !isPersonalAct(field) || isTickBox(field) || isDone(field))
  );
}

import type { CalcForwardResult, FormField, FormValues } from '@/services/http/api/applications';
import { toLatinName } from '@/utils/latinName';
import { readDecimal } from '@/utils/number';
import { parseBoolean } from '@/utils/options';
import { withoutNulls } from '@/utils/withoutNulls';

/** A page from the server, with what the app adds. */
export interface PageRecord extends Partial<CalcForwardResult> {
  /** The entries on the pages before it. */
  terms?: FormField[];
  /** The whole form as it was when the customer went back from each page, by the page's number. */
  formerForms?: Readonly<Record<number, FormValues>>;
}

/** Parses a page from the server. Null means "missing" there, except among the values. */
export const readFormPage = (page: PageRecord): PageRecord => ({
  ...withoutNulls(page),
  attributes: page.attributes?.map((field) => ({ ...withoutNulls(field), name: field.name ?? '' })),
});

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

/** A single checkbox, not a list of them. */
export const isTickBox = ({ showType, allowableValueMap }: FormField): boolean =>
  showType === 'singleCheckbox' || (showType === 'checkbox' && !allowableValueMap);

/** The initial values of a page: those from the server, or else the fields' defaults. */
export function initialValues(record: PageRecord): FormValues {
  const data = record.data ?? {};
  const fields = (record.attributes ?? []).filter(({ showType }) => !SHOWN_ONLY.includes(showType));
  return Object.fromEntries(fields.map((field) => [field.code, initialValue(field, data)]));
}

function initialValue(field: FormField, data: FormValues) {
  // The server sends back the token of an earlier code, which doesn't prove the present user's identity.
  if (field.showType === 'smsVerification') return '';
  const value = Object.hasOwn(data, field.code) ? data[field.code] : field.defaultValue;
  if (field.showType === 'nextRadio') return value === true;
  if (field.showType === 'input') return value ?? '';
  return field.dataType === 'BOOLEAN' ? parseBoolean(value) : value;
}

/** Replaces a tag that the server no longer offers by the field's initial value. */
export function withOfferedTags(record: PageRecord, values: FormValues): FormValues {
  const start = initialValues(record);
  const isOffered = ({ code, showType, allowableValueMap = {} }: FormField) => {
    const value = values[code];
    return showType !== 'tagPicker' || isEmpty(value) || Array.isArray(value) || String(value) in allowableValueMap;
  };
  const outdated = fieldsOf(record).filter((field) => !isOffered(field));
  return { ...values, ...Object.fromEntries(outdated.map(({ code }) => [code, start[code]])) };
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

/** Whether two values of a field mean the same entry, whatever format the server returns. */
export function isSameEntry(field: FormField, one: unknown, other: unknown): boolean {
  const { showType } = field;
  if (isTickBox(field)) return isSameText(one || false, other || false);
  if (showType === 'numberInputWithSuffix' && isSameAmount(one, other)) return true;
  if (showType === 'date' && dayOf(one)) return dayOf(one) === dayOf(other);
  return isSameText(one, other);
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

const MUST_BE_DONE = ['audio', 'faceVerify', 'signature', 'smsVerification'];

/** Whether the button is enabled. Other missing fields are reported by the server. */
export function isReady(record: PageRecord, values: FormValues): boolean {
  const { attributes = [] } = record;
  return (
    attributes.length > 0 &&
    attributes.every(({ code, showType }) => {
      if (showType === 'nextRadio') return values[code] === true;
      if (showType === 'agreeControl') return typeof values[code] === 'boolean';
      return !MUST_BE_DONE.includes(showType) || !isEmpty(values[code]);
    })
  );
}

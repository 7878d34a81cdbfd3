import type { CalcForwardResult, FormField, FormValues } from '@/services/http/api/applications';
import { toLatinName } from '@/utils/latinName';
import { readDecimal } from '@/utils/number';
import { parseBoolean } from '@/utils/options';
import { withoutNulls } from '@/utils/withoutNulls';

export type PageRecord = Partial<CalcForwardResult>;

/** The page as the server has sent it, whose gaps may be null. A null among the values means something. */
export const readFormPage = (page: PageRecord): PageRecord => ({
  ...withoutNulls(page),
  attributes: page.attributes?.map((field) => ({ ...withoutNulls(field), name: field.name ?? '' })),
});

/** Kinds that only show something; what the server has sent for their codes goes back as it came. */
const SHOWN_ONLY = ['text', 'linkedText', 'titleText', 'fieldShow', 'fieldsShow', 'remittanceOperationGuide'];
const TYPED = ['input', 'englishInput', 'textarea', 'number', 'numberInputWithSuffix'];

/** Typed texts change with every key, so the page is recalculated when the customer leaves the field. */
export const isTyped = ({ showType }: FormField): boolean => TYPED.includes(showType);

/** The box above the button that confirms the whole page. */
export const confirmationOf = ({ attributes = [] }: PageRecord) =>
  attributes.find(({ showType }) => showType === 'nextRadio');

/** "nextRadio" stands above the button, and a "hiddenTag" gets its value from another widget. */
const NOT_AMONG_FIELDS = ['nextRadio', 'hiddenTag'];

/** What the page draws one under the other. */
export const fieldsOf = ({ attributes = [] }: PageRecord): FormField[] =>
  attributes.filter(({ showType }) => !NOT_AMONG_FIELDS.includes(showType));

/** A tick box of its own, not a list of them. */
export const isTickBox = ({ showType, allowableValueMap }: FormField): boolean =>
  showType === 'singleCheckbox' || (showType === 'checkbox' && !allowableValueMap);

/** The values with which a page opens: what the server knows, else each field's own. */
export function initialValues(record: PageRecord): FormValues {
  const data = record.data ?? {};
  const fields = (record.attributes ?? []).filter(({ showType }) => !SHOWN_ONLY.includes(showType));
  return Object.fromEntries(fields.map((field) => [field.code, initialValue(field, data)]));
}

function initialValue(field: FormField, data: FormValues) {
  // The server sends back the token of an earlier code, which doesn't prove who is here now.
  if (field.showType === 'smsVerification') return '';
  const value = Object.hasOwn(data, field.code) ? data[field.code] : field.defaultValue;
  if (field.showType === 'nextRadio') return value === true;
  if (field.showType === 'input') return value ?? '';
  return field.dataType === 'BOOLEAN' ? parseBoolean(value) : value;
}

/** A tag that the server no longer offers gives way to the value with which the field starts. */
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

/** The server may write an amount in its own way: "50000" comes back as "50000.00". */
export function isSameAmount(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  const amount = readDecimal(one);
  const otherAmount = readDecimal(other);
  return amount !== null && otherAmount !== null && amount.eq(otherAmount);
}

/** "600000." is an amount that somebody has begun to type. */
function tidiedAmount(text: string): string {
  const [whole = '', fraction] = text.split('.');
  const digits = whole.replace(/^0+(?=\d)/, '');
  return fraction ? `${digits || '0'}.${fraction}` : digits;
}

/** How a typed text counts once the customer has left the field. Rejects when the dictionary of names doesn't load. */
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

/** Whether the button works. Of other fields the server tells what is missing. */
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

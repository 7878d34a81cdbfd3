import type {
  CalcForwardResult,
  CalcForwardStep,
  FormField,
  FormMessage,
  FormValues,
} from '@/services/http/api/applications';
import { refuse } from '../refusal';

export interface FormPage {
  name: string;
  /** The fields of the page, which may depend on earlier values. */
  fields(values: FormValues): FormField[];
  /** Checks other than required fields. Also called while values are missing. */
  check?(values: FormValues): FormMessage[];
}

export interface Form {
  pages: [FormPage, ...FormPage[]];
  showProgressBar: boolean;
  /** Calculates the values that depend on others. */
  compute?(values: FormValues): FormValues;
}

/** Handles one step: validates the present page and returns the next one. */
export function takeStep(form: Form, step: CalcForwardStep, stored: FormValues = {}): CalcForwardResult {
  const values = completed(form, { ...stored, ...step.data });
  const index = pageIndex(form, step.currentPageName);
  const page = pageAt(form, index);
  const isLast = index === form.pages.length - 1;

  if (step.currentPageName === 'start') return describe(form, 0, values);
  // While the customer is still filling in the page, required fields may be empty.
  if (step.onlyCalc) return describe(form, index, values, page.check?.(values));
  if (step.direction === 'PREVIOUS') return describe(form, Math.max(0, index - 1), values);

  const messages = step.requiredValid === 'FORMAL' ? checkPage(page, values) : [];
  if (isLast || messages.some(({ level }) => level === 'ERROR')) return describe(form, index, values, messages);
  // Warnings are sent with the next page. The app asks the customer to confirm them before it shows that page.
  return describe(form, index + 1, values, messages);
}

/** All errors that prevent the form from being accepted. */
export function checkForm(form: Form, data: FormValues): FormMessage[] {
  const values = completed(form, data);
  return form.pages.flatMap((page) => checkPage(page, values)).filter(({ level }) => level === 'ERROR');
}

const completed = (form: Form, values: FormValues): FormValues => ({ ...values, ...form.compute?.(values) });

/**
 * Finds the page by its name, since the number in the request can't be relied on: it is this page's when resuming or
 * going back, and otherwise the next one's.
 */
function pageIndex({ pages }: Form, name: string) {
  if (name === 'start') return 0;
  const index = pages.findIndex((page) => page.name === name);
  return index < 0 ? refuse(400, '页面已更新，请重新进入') : index;
}

const pageAt = ({ pages }: Form, index: number) => pages[index] ?? pages[0];

function describe(form: Form, index: number, values: FormValues, messages: FormMessage[] = []): CalcForwardResult {
  const page = pageAt(form, index);
  const finalPage = index === form.pages.length - 1;
  return {
    data: values,
    attributes: page.fields(values),
    dynamicAttributes: messages,
    nextPageName: page.name,
    nextPageNum: index + 2,
    nextProgress: Number(((index + 1) / form.pages.length).toFixed(2)),
    showProgressBar: form.showProgressBar,
    showNextButton: !finalPage,
    finalPage,
  };
}

function checkPage(page: FormPage, values: FormValues): FormMessage[] {
  const missing = page
    .fields(values)
    .filter((field) => field.required && isMissing(field, values[field.code]))
    .map((field) => ({ code: field.code, level: 'ERROR', message: missingText(field) }) as const);
  return [...missing, ...(page.check?.(values) ?? [])];
}

/** Boxes that must be ticked to count as filled in. */
const TICK_BOXES = ['singleCheckbox', 'nextRadio'];
const CHOICES = [
  'select',
  'radio',
  'tagPicker',
  'typeTagPicker',
  'certifiedType',
  'date',
  'bankSelector',
  'agreeControl',
  'intradayTimePeriod',
];

const isTickBox = ({ showType, allowableValueMap }: FormField) =>
  TICK_BOXES.includes(showType) || (showType === 'checkbox' && !allowableValueMap);

function isMissing(field: FormField, value: unknown) {
  if (isTickBox(field)) return value !== true;
  return value === undefined || value === null || value === '' || (Array.isArray(value) && value.length === 0);
}

function missingText(field: FormField) {
  if (isTickBox(field)) return '请阅读并确认';
  return `${CHOICES.includes(field.showType) ? '请选择' : '请完成'}${field.name}`;
}

/** `field('input', 'address', '联系地址', { required: true })` */
export const field = (showType: string, code: string, name: string, more: Partial<FormField> = {}): FormField => ({
  code,
  name,
  showType,
  ...more,
});

/** A field that must be filled in. */
export const needed = (showType: string, code: string, name: string, more: Partial<FormField> = {}): FormField =>
  field(showType, code, name, { required: true, ...more });

export const error = (code: string, message: string): FormMessage => ({ code, level: 'ERROR', message });
export const warning = (code: string, message: string): FormMessage => ({ code, level: 'WARNING', message });

import { isValidElement, type ReactElement } from 'react';
import { Text, type TextProps } from 'react-native';

/** How a form reports a refused submission: the failed fields in their order, each with its messages. */
export interface FormValidationError {
  errorFields: { name?: string | string[]; errors: unknown[] }[];
}

/** A form rule for amounts: up to 12 digits and 2 decimals, without a sign. An empty field passes. */
export async function validateNumber(
  _rule: unknown,
  value: unknown,
  { hasPaddingLeft = true }: { hasPaddingLeft?: boolean } = {},
): Promise<void> {
  const text = String(value ?? '');
  if (text === '' || /^\d{1,12}(\.\d{1,2})?$/.test(text)) return;
  const message = /^[+-]?\d*\.?\d+$/.test(text) ? '整数位应小于等于 12 位，小数位应小于等于 2 位' : '请输入有效的数字';
  throw <Text style={{ fontSize: 12, paddingLeft: hasPaddingLeft ? 8 : 0 }}>{message}</Text>;
}

/** The first message of a refused form as a text for a toast; nothing when the failure is of another kind. */
export function getFormErrorToastMessage(error: unknown): string | undefined {
  const message = (error as Partial<FormValidationError> | null | undefined)?.errorFields?.[0]?.errors?.[0];
  if (message === null || message === undefined) return undefined;
  return String(isValidElement(message) ? (message as ReactElement<TextProps>).props.children : message);
}

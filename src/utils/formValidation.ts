/** The validation message for an amount: at most 12 digits and 2 decimals, and no sign. */
export function validateNumber(value: string | number): string | undefined {
  const text = String(value);
  if (text === '' || /^\d{1,12}(\.\d{1,2})?$/.test(text)) return undefined;
  return /^[+-]?\d*\.?\d+$/.test(text) ? '整数位应小于等于 12 位，小数位应小于等于 2 位' : '请输入有效的数字';
}

/** What a form tells when it is submitted with mistakes: the message of the first field that has one. */
export const getFormErrorToastMessage = (mistakes: { [field: string]: string | undefined }): string | undefined =>
  Object.values(mistakes).find(Boolean);

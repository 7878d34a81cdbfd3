/** The validation message for an amount: at most 12 digits and 2 decimals, and no sign. */
export function validateNumber(value: string | number): string | undefined {
  const text = String(value);
  if (text === '' || /^\d{1,12}(\.\d{1,2})?$/.test(text)) return undefined;
  return /^[+-]?\d*\.?\d+$/.test(text) ? '整数位应小于等于 12 位，小数位应小于等于 2 位' : '请输入有效的数字';
}

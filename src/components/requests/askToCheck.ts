import { customAlert } from '@/components/CustomAlert';

/**
 * An order or a payment without an answer may have been taken. The alert stays until it has been read, or the customer
 * would send it once more.
 */
export const askToCheck = (content: string, { title = '下单结果未知' } = {}): void =>
  void customAlert({ title, content, buttons: [{ text: '我知道了', style: 'primary' }] });

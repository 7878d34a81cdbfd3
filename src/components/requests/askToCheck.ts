import { customAlert } from '@/components/CustomAlert';

/**
 * After an order or payment without a response, asks the customer to check whether it was accepted. An alert, not a
 * toast, since they might otherwise send it again.
 */
export const askToCheck = (content: string, { title = '下单结果未知' } = {}): void =>
  void customAlert({ title, content, buttons: [{ text: '我知道了', style: 'primary' }] });

import { customAlert } from '@/components/CustomAlert';

/** An order without an answer may be in the market. The alert stays until it has been read, or the customer would order once more. */
export const askToCheck = (content: string): void =>
  void customAlert({ title: '下单结果未知', content, buttons: [{ text: '我知道了', style: 'primary' }] });

import { Toast } from '@/components/Toast';
import { copy } from '@/platform/clipboard';

/** Copies a text that may first have to be loaded, and shows the result in a toast. */
export async function copyToClipboard(text: string | Promise<string>, success = '已复制到剪贴板'): Promise<void> {
  try {
    await copy(await text);
    Toast.success(success);
  } catch (error) {
    console.warn('The clipboard stayed as it was:', error);
    Toast.fail('复制失败');
  }
}

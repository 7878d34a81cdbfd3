import { Toast } from '@/components/Toast';
import { copy } from '@/platform/clipboard';

/** Puts a text on the clipboard that may take a while to write, and says how that went. */
export async function copyToClipboard(text: string | Promise<string>, success = '已复制到剪贴板'): Promise<void> {
  try {
    await copy(await text);
    Toast.success(success);
  } catch (error) {
    console.warn('The clipboard stayed as it was:', error);
    Toast.fail('复制失败');
  }
}

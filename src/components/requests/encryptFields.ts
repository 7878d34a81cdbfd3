import { Toast } from '@/components/Toast';
import { encryptValue, fetchEncryptionPubkey } from '@/services/http/encryption';

/**
 * Encrypts what a form is about to send. Resolves to null when that can't be done, after telling the user: then nothing
 * may be sent.
 */
export async function encryptFields<Name extends string>(
  fields: Readonly<Record<Name, string>>,
): Promise<Record<Name, string> | null> {
  const config = await fetchEncryptionPubkey();
  const names = Object.keys(fields) as Name[];
  const texts = await Promise.all(names.map((name) => encryptValue(fields[name], config)));
  if (!texts.includes(null)) {
    return Object.fromEntries(names.map((name, index) => [name, texts[index]])) as Record<Name, string>;
  }
  Toast.fail('获取加密配置失败，请稍后重试');
  return null;
}

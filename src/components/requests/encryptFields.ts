import { Toast } from '@/components/Toast';
import { encryptValue, fetchEncryptionPubkey } from '@/services/http/encryption';

/**
 * Encrypts fields of a form before it is sent. Resolves to null after an error toast when that fails: then nothing may
 * be sent.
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

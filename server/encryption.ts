import { generateKeyPairSync } from 'node:crypto';
import forge from 'node-forge';

/**
 * Created on first use, since it takes a moment. One key pair per process, so that the app's stored key stays valid
 * after a reset.
 */
let keys: { publicKey: string; privateKey: forge.pki.rsa.PrivateKey } | undefined;

function keyPair() {
  if (!keys) {
    const { publicKey, privateKey } = generateKeyPairSync('rsa', {
      modulusLength: 2048,
      publicKeyEncoding: { type: 'spki', format: 'der' },
      privateKeyEncoding: { type: 'pkcs1', format: 'pem' },
    });
    keys = { publicKey: publicKey.toString('base64'), privateKey: forge.pki.privateKeyFromPem(privateKey) };
  }
  return keys;
}

/** Base64 of the public key, without armour lines. */
export const publicKey = () => keyPair().publicKey;

/**
 * Undefined when the text wasn't encrypted with our key. Uses a library, since Node's own decryption refuses this
 * padding.
 */
export function decrypt(text: string): string | undefined {
  try {
    return forge.util.decodeUtf8(keyPair().privateKey.decrypt(forge.util.decode64(text), 'RSAES-PKCS1-V1_5'));
  } catch {
    return undefined;
  }
}

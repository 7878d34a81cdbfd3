/** How the server wants credentials sent. */
export interface EncryptionConfig {
  method: 'rsa' | 'none';
  /** The base64 body of the server's public key; empty with the method "none". */
  pubkey: string;
}

/** The server's settings, or null when they can't be had: then nothing may be sent. */
export async function fetchEncryptionPubkey(
  _options: { forceRefresh?: boolean } = {},
): Promise<EncryptionConfig | null> {
  return null;
}

/** Starts the fetch early, so that the key is there when the user submits. */
export const prefetchEncryptionPubkey = (): void => void fetchEncryptionPubkey();

/** The text to send in place of the value, or null when it can't be encrypted: then nothing may be sent. */
export async function encryptValue(_value: string, _config: EncryptionConfig | null): Promise<string | null> {
  return null;
}

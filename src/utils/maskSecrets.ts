const SECRET_NAME = /token|password|^authorization$|^other-?info$/i;

/** Whether a value of this name may tell a login, a second factor or where the phone is. */
export const isSecretName = (name: string): boolean => SECRET_NAME.test(name);

/** Replaces a secret. */
export const MASK = '****';

/** `JSON.stringify` with it as second argument masks secret members at any depth; flags stay readable. */
export function maskSecrets(name: string, value: unknown): unknown {
  const tellsNothing = value === null || value === undefined || value === '' || typeof value === 'boolean';
  return isSecretName(name) && !tellsNothing ? MASK : value;
}

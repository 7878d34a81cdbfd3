import forge from 'node-forge/lib/forge';
import 'node-forge/lib/pbkdf2'; // these imports register themselves on `forge`
import 'node-forge/lib/sha256';

/** A slow hash (PBKDF2) against brute force, since there are few patterns. */
export function digestPattern({ pattern, salt, rounds }: { pattern: string; salt: string; rounds: number }): string {
  const { md, pkcs5, util } = forge;
  return util.encode64(pkcs5.pbkdf2(pattern, util.decode64(salt), rounds, 32, md.sha256.create()));
}

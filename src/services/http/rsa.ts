import forge from 'node-forge/lib/forge';
import 'node-forge/lib/rsa'; // adds RSA to `forge`; the whole library would bring certificates and TLS along

/** Base64 text under PKCS#1 v1.5, with fresh random padding each time. The key is a base64 public key without armour. */
export function encryptWithRsa(value: string, pubkey: string): string {
  const { asn1, pki, util } = forge;
  const key = pki.publicKeyFromAsn1(asn1.fromDer(util.decode64(pubkey))) as forge.pki.rsa.PublicKey;
  return util.encode64(key.encrypt(util.encodeUtf8(value), 'RSAES-PKCS1-V1_5'));
}

import { base64, base64url } from './base64';
import { loadForge, loadForgeWithRsa } from './forge';

export { base64 } from './base64';

/** An RSA public key: modulus and exponent in Base64url. */
export type RsaKey = { n: string; e: string };
export type RandomBytes = (count: number) => Uint8Array;

const encodeUtf8 = (text: string): string => loadForge().util.encodeUtf8(text);
const getDigestBytes = (md: { digest(): { getBytes(): string } }) => md.digest().getBytes();

/** Hashes the text's UTF-8 bytes. Returns 32 lower-case hexadecimal digits. */
export const md5 = (text: string): string => loadForge().md.md5.create().update(text, 'utf8').digest().toHex();

/** Signs the claims with HS256 and returns a JSON Web Signature in its compact form. */
export function signJws(claims: object, key: string, header?: { typ: 'JWT' }): string {
  const parts = [{ alg: 'HS256', ...header }, claims].map((part) => base64url.encode(encodeUtf8(JSON.stringify(part))));
  const hmac = loadForge().hmac.create();
  hmac.start('sha256', encodeUtf8(key));
  hmac.update(parts.join('.'));
  return [...parts, base64url.encode(getDigestBytes(hmac))].join('.');
}

/** Decrypts the output of `openssl enc -aes-256-cbc -md md5 -base64`. */
export function decryptWithPassphrase(cipherText: string, passphrase: string): string {
  const { cipher, md, util } = loadForge();
  const bytes = base64.decode(cipherText);
  if (!bytes.startsWith('Salted__')) throw new Error('The text was not enciphered with a passphrase.');
  const salt = bytes.slice(8, 16);
  const blocks = [''];
  for (let at = 0; at < 3; at++) {
    blocks.push(getDigestBytes(md.md5.create().update(blocks[at] + encodeUtf8(passphrase) + salt)));
  }
  const derived = blocks.join('');
  const decipher = cipher.createDecipher('AES-CBC', util.createBuffer(derived.slice(0, 32)));
  decipher.start({ iv: derived.slice(32) });
  decipher.update(util.createBuffer(bytes.slice(16)));
  if (!decipher.finish()) throw new Error('The passphrase does not fit.');
  return util.decodeUtf8(decipher.output.getBytes());
}

const toHex = (bytes: Uint8Array): string => Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');

/** Turns four random digits into the fourth group of a UUID, whose first two bits are always 1 and 0. */
const makeVariantGroup = (digits: string): string => ((Number.parseInt(digits, 16) & 0x3fff) | 0x8000).toString(16);

/** Milliseconds from 15 October 1582, when the time in UUIDs starts, to 1 January 1970, when `Date.now()` starts. */
const uuidClockOffset = 12219292800000;

/**
 * Returns the functions that need random bytes. Phones and browsers create these bytes in different ways, so the caller
 * passes `randomBytes`.
 */
export function createRandomFunctions(randomBytes: RandomBytes) {
  let lastTick = 0n;
  let origin: string | undefined;

  /**
   * Returns the last two groups of a time-based UUID, which identify the device. In the last group, an odd second digit
   * means that the group is random and not the address of a network card.
   */
  function makeOrigin(): string {
    const digits = toHex(randomBytes(8));
    return `${makeVariantGroup(digits.slice(0, 4))}-${digits[4]}1${digits.slice(6)}`;
  }

  return {
    /** Encrypts with RSA-OAEP-256. Returns Base64. */
    rsaOaep256(key: RsaKey, text: string): string {
      const { jsbn, md, pki, util } = loadForgeWithRsa();
      const number = (part: string) => new jsbn.BigInteger(util.bytesToHex(base64url.decode(part)), 16);
      const sha256 = md.sha256.create();
      const seed = String.fromCharCode(...randomBytes(sha256.digestLength));
      const publicKey = pki.setRsaPublicKey(number(key.n), number(key.e));
      return base64.encode(publicKey.encrypt(encodeUtf8(text), 'RSA-OAEP', { md: sha256, seed }));
    },

    /** Returns an id that contains the time. Ids from the same millisecond get slightly different times. */
    uuid1(): string {
      const now = BigInt(Date.now() + uuidClockOffset) * 10000n;
      lastTick = now > lastTick ? now : lastTick + 1n;
      origin ??= makeOrigin();
      const time = lastTick.toString(16).padStart(15, '0');
      return `${time.slice(7)}-${time.slice(3, 7)}-1${time.slice(0, 3)}-${origin}`;
    },

    uuid4(): string {
      const digits = toHex(randomBytes(16));
      const groups = [digits.slice(0, 8), digits.slice(8, 12), `4${digits.slice(13, 16)}`];
      return [...groups, makeVariantGroup(digits.slice(16, 20)), digits.slice(20)].join('-');
    },
  };
}

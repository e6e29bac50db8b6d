import { base64, base64url } from './base64';
import { forge, forgeWithKeys } from './forge';

export { base64 } from './base64';

/** An RSA public key: modulus and exponent in Base64url. */
export type RsaKey = { n: string; e: string };
export type RandomBytes = (count: number) => Uint8Array;

const utf8 = (text: string): string => forge().util.encodeUtf8(text);
const digest = (md: { digest(): { getBytes(): string } }) => md.digest().getBytes();

/** Of the text's UTF-8 bytes, as 32 lower-case hexadecimal digits. */
export const md5 = (text: string): string => forge().md.md5.create().update(text, 'utf8').digest().toHex();

/** The claims signed with HS256, in compact form. Some readers want `typ` in the header, others want it bare. */
export function jws(claims: object, key: string, header?: { typ: 'JWT' }): string {
  const parts = [{ alg: 'HS256', ...header }, claims].map((part) => base64url.encode(utf8(JSON.stringify(part))));
  const hmac = forge().hmac.create();
  hmac.start('sha256', utf8(key));
  hmac.update(parts.join('.'));
  return [...parts, base64url.encode(digest(hmac))].join('.');
}

/** Deciphers what `openssl enc -aes-256-cbc -md md5 -base64` wrote. */
export function aesPassphrase(cipherText: string, passphrase: string): string {
  const { cipher, md, util } = forge();
  const bytes = base64.decode(cipherText);
  if (!bytes.startsWith('Salted__')) throw new Error('The text was not enciphered with a passphrase.');
  const salt = bytes.slice(8, 16);
  const blocks = [''];
  for (let at = 0; at < 3; at++) {
    blocks.push(digest(md.md5.create().update(blocks[at] + utf8(passphrase) + salt)));
  }
  const derived = blocks.join('');
  const decipher = cipher.createDecipher('AES-CBC', util.createBuffer(derived.slice(0, 32)));
  decipher.start({ iv: derived.slice(32) });
  decipher.update(util.createBuffer(bytes.slice(16)));
  if (!decipher.finish()) throw new Error('The passphrase does not fit.');
  return util.decodeUtf8(decipher.output.getBytes());
}

const hex = (bytes: Uint8Array): string => Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');

/** The fourth group of an id: its first digit names the kind of id and keeps only two bits of chance. */
const variant = (digits: string): string => ((Number.parseInt(digits, 16) & 0x3fff) | 0x8000).toString(16);

/** From 15 October 1582, where the clock of time-based ids starts, to 1970. */
const clockStart = 12219292800000;

/** What needs chance, which every platform takes from a source of its own. */
export function withRandom(randomBytes: RandomBytes) {
  let lastTick = 0n;
  let origin: string | undefined;

  /** Stands for the device; the odd second digit marks an address that no network card has. */
  function makeOrigin(): string {
    const digits = hex(randomBytes(8));
    return `${variant(digits.slice(0, 4))}-${digits[4]}1${digits.slice(6)}`;
  }

  return {
    /** RSA-OAEP-256, written in Base64. */
    rsaOaep256(key: RsaKey, text: string): string {
      const { jsbn, md, pki, util } = forgeWithKeys();
      const number = (part: string) => new jsbn.BigInteger(util.bytesToHex(base64url.decode(part)), 16);
      const sha256 = md.sha256.create();
      const seed = String.fromCharCode(...randomBytes(sha256.digestLength));
      const publicKey = pki.setRsaPublicKey(number(key.n), number(key.e));
      return base64.encode(publicKey.encrypt(utf8(text), 'RSA-OAEP', { md: sha256, seed }));
    },

    /** Time-based: each id has a later time than the one before. */
    uuid1(): string {
      const now = BigInt(Date.now() + clockStart) * 10000n;
      lastTick = now > lastTick ? now : lastTick + 1n;
      origin ??= makeOrigin();
      const time = lastTick.toString(16).padStart(15, '0');
      return `${time.slice(7)}-${time.slice(3, 7)}-1${time.slice(0, 3)}-${origin}`;
    },

    /** Random. */
    uuid4(): string {
      const digits = hex(randomBytes(16));
      const groups = [digits.slice(0, 8), digits.slice(8, 12), `4${digits.slice(13, 16)}`];
      return [...groups, variant(digits.slice(16, 20)), digits.slice(20)].join('-');
    },
  };
}

import { constants, createHash, createHmac, generateKeyPairSync, privateDecrypt } from 'node:crypto';
import { base64, decryptWithPassphrase, md5, rsaOaep256, signJws, uuid1, uuid4 } from '@/platform/crypto';

const sampleTexts = ['', 'jane.doe@example.com', 'Zoë Müller – 東京 🏄'];

test.each(sampleTexts)('the MD5 hash of %j is the same as in Node', (text) => {
  expect(md5(text)).toBe(createHash('md5').update(text).digest('hex'));
});

test.each([
  { header: undefined, bareHeader: '{"alg":"HS256"}' },
  { header: { typ: 'JWT' } as const, bareHeader: '{"alg":"HS256","typ":"JWT"}' },
])('signs claims as a JSON Web Signature with the header $bareHeader', ({ header, bareHeader }) => {
  const claims = { uid: 'zoë@example.com', iat: 1, nested: { a: [true, null] } };
  const [head = '', body = '', signature] = signJws(claims, 'schlüssel', header).split('.');
  expect(Buffer.from(head, 'base64url').toString()).toBe(bareHeader);
  expect(Buffer.from(body, 'base64url').toString()).toBe(JSON.stringify(claims));
  expect(signature).toBe(createHmac('sha256', 'schlüssel').update(`${head}.${body}`).digest('base64url'));
});

test('the private key decrypts the text, and encrypting the text again gives a different result', () => {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const { n = '', e = '' } = publicKey.export({ format: 'jwk' });
  const [first = '', second] = [rsaOaep256({ n, e }, '4111111111111111'), rsaOaep256({ n, e }, '4111111111111111')];
  const padding = { padding: constants.RSA_PKCS1_OAEP_PADDING, oaepHash: 'sha256' };
  const decrypted = privateDecrypt({ key: privateKey, ...padding }, Buffer.from(first, 'base64'));
  expect(decrypted.toString()).toBe('4111111111111111');
  expect(second).not.toBe(first);
});

// Created by: printf ... | openssl enc -aes-256-cbc -md md5 -base64 -A -pass pass:päss
const opensslOutput =
  'U2FsdGVkX186bSF+un0hByQz4SPDQ1WVDFtTuEEEYM90i/OWRisDgCCHJAjAmk1Ry2lkiGCGpyDJo7IJ7JhZQl7KCwu2nq4mq7p6YcUPmgk=';

test('decrypts with the right passphrase and throws with any other', () => {
  expect(decryptWithPassphrase(opensslOutput, 'päss')).toBe('Grüße an alle, die länger als ein Block schreiben');
  expect(() => decryptWithPassphrase(opensslOutput, 'pass')).toThrow();
  expect(() => decryptWithPassphrase(btoa('not salted at all'), 'päss')).toThrow();
});

test.each(['', 'a', 'ab', 'abc', '\0\xff\x80'])('encodes and decodes %j in Base64 like btoa and atob', (bytes) => {
  expect(base64.encode(bytes)).toBe(btoa(bytes));
  expect(base64.decode(btoa(bytes))).toBe(bytes);
});

test('the Base64 functions refuse invalid texts and ignore white space', () => {
  expect(() => base64.encode('東京')).toThrow();
  for (const text of ['a', 'ab*=', 'a=bc']) expect(() => base64.decode(text)).toThrow();
  expect(base64.decode(' YW\nI')).toBe('ab');
});

test('time-based ids contain the time, increase within a millisecond, and end with the same device part', () => {
  const ids = Array.from({ length: 100 }, uuid1);
  const parts = ids.map((id) => id.match(/^(.{8})-(.{4})-1(.{3})-([89ab].{3}-.[13579bdf].{10})$/) ?? []);
  const ticks = parts.map(([, low, middle, high]) => BigInt(`0x${high}${middle}${low}`));
  expect(new Set(parts.map(([, , , , device]) => device)).size).toBe(1);
  expect(ticks).toEqual([...new Set(ticks)].sort((a, b) => (a < b ? -1 : 1)));
  const written = Number(ticks[0] as bigint) / 10000 - 12219292800000;
  expect(Math.abs(written - Date.now())).toBeLessThan(1000);
});

test('random ids have the right format and do not repeat', () => {
  const ids = Array.from({ length: 100 }, uuid4);
  for (const id of ids) expect(id).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
  expect(new Set(ids).size).toBe(100);
});

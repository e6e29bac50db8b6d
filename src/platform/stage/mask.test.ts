import { mask } from './mask';

const card = '4111 1111 1111 1111';

test.each<[string, unknown, unknown]>([
  [
    'secrets by their names',
    {
      password: 'a',
      newPassword: 'b',
      checkPwd: 'c',
      giftCardPin: 1234,
      cvNumber: '123',
      access_token: 't',
      sku: '501',
    },
    {
      password: '***',
      newPassword: '***',
      checkPwd: '***',
      giftCardPin: '***',
      cvNumber: '***',
      access_token: '***',
      sku: '501',
    },
  ],
  [
    'names that only look similar',
    { shopping: 'x', tokenType: 'bearer', spin: 'y' },
    { shopping: 'x', tokenType: 'bearer', spin: 'y' },
  ],
  ['an empty secret', { pin: '', password: null, hasPassword: true }, { pin: '', password: null, hasPassword: true }],
  ['a whole record under a secret name', { token: { value: 't' } }, { token: '***' }],
  [
    'headers',
    { headers: { Authorization: 'Bearer abc.def', Accept: '*/*' } },
    { headers: { Authorization: '***', Accept: '*/*' } },
  ],
  ['a name followed by its value', ['refresh_token', 'abc', 'store'], ['refresh_token', '***', 'store']],
  ['JSON text', '{"cart":{"cvNumber":"123"},"sku":"501"}', '{"cart":{"cvNumber":"***"},"sku":"501"}'],
  ['JSON text without secrets, unchanged', '{ "sku": "501" }', '{ "sku": "501" }'],
  ['JSON text that was cut off', 'Body: {"password":"a b","sku":"50', 'Body: {"password":"***","sku":"50'],
  ['JSON text in JSON text', { body: '{"data":"{\\"pin\\":\\"1\\"}"}' }, { body: '{"data":"{\\"pin\\":\\"***\\"}"}' }],
  ['a form', 'grant_type=password&username=joe&password=x%20y', 'grant_type=password&username=joe&password=***'],
  [
    'an address',
    'GET https://shop.test/users/joe%40mail.com/carts?oldPassword=a&user%5Btoken%5D=b&lang=en#access_token=c failed',
    'GET https://shop.test/users/***/carts?oldPassword=***&user%5Btoken%5D=***&lang=en#access_token=*** failed',
  ],
  [
    'an address in an address',
    'vell://app?next=https%3A%2F%2Fshop.test%2Fpwreset%3Ftoken%3Dabc',
    'vell://app?next=https%3A%2F%2Fshop.test%2Fpwreset%3Ftoken%3D***',
  ],
  [
    'an address in an address, not encoded',
    'https://links.test/?$deeplink_path=vell://app/pwreset?token=a+b/c==&lang=en',
    'https://links.test/?$deeplink_path=vell://app/pwreset?token=***',
  ],
  [
    'a token with any character in a link for a new password',
    'Failed: vell://app/pwreset?token=a&b=c#d/e, again',
    'Failed: vell://app/pwreset?token=*** again',
  ],
  [
    'an address in a path',
    'vell://app/webview/https%3A%2F%2Fshop.test%2F%3Ftoken%3Da%252Bb%26lang%3Den',
    'vell://app/webview/https%3A%2F%2Fshop.test%2F%3Ftoken%3D***%26lang%3Den',
  ],
  ['a picture for high-resolution screens', 'https://shop.test/logo@2x.png', 'https://shop.test/logo@2x.png'],
  ['an e-mail address outside addresses', { email: 'joe@mail.com' }, { email: 'joe@mail.com' }],
  [
    'a card number anywhere',
    { note: `Paid with ${card}.`, number: 4111111111111111, diners: '30569309025904' },
    { note: 'Paid with ***.', number: '***', diners: '***' },
  ],
  [
    'other long numbers',
    { ean: '5400599781234', at: 1767225600000, order: '4111111111111112', size: '20037000602803' },
    { ean: '5400599781234', at: 1767225600000, order: '4111111111111112', size: '20037000602803' },
  ],
])('%s', (_, value, masked) => {
  const before = structuredClone(value);
  expect(mask(value)).toEqual(masked);
  expect(value).toEqual(before);
});

const repeatToLength = (text: string) => text.repeat(200_000 / text.length);

test.each([
  ['letters', `vell://app/${repeatToLength('a')}`],
  ['e-mail signs', `vell://app/${repeatToLength('@2x.')}`],
  ['brackets in a name', `vell://app?${repeatToLength('[')}a=b`],
  ['encoded signs in a path', `vell://app/${repeatToLength('%3D/%3')}`],
  ['an address in an address in an address', `vell://app?${repeatToLength('a=')}%${repeatToLength('25')}`],
])('even a very long link is masked quickly: %s', (_, link) => {
  const start = performance.now();
  mask(link);
  expect(performance.now() - start).toBeLessThan(2000);
});

test('a masked error is still an error, and a circular reference does not cause an endless loop', () => {
  const error = Object.assign(new TypeError('Failed: /login?password=x'), { requestUrl: '/a?token=b', cause: {} });
  error.cause = error;
  const masked = mask(error);
  expect(masked).toBeInstanceOf(TypeError);
  expect(masked.message).toBe('Failed: /login?password=***');
  expect(masked.stack).not.toContain('password=x');
  expect(masked).toMatchObject({ requestUrl: '/a?token=***' });
  expect(masked.cause).toBe(masked);
  expect(error.requestUrl).toBe('/a?token=b');
});

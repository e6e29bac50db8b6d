import { emailRegex } from './email';

test.each([
  ['jo@example.com', true],
  ['JO.Miller+shop@Example.CO.uk', true],
  ['"jo miller.@home"@example.com', true],
  ['jo@[999.999.999.999]', true],
  ['jo@-mail-.example.com', true],
  ['jo miller@example.com', false],
  ['jo..miller@example.com', false],
  ['.jo@example.com', false],
  ['jo.@example.com', false],
  ['jo@example', false],
  ['jo@example.c', false],
  ['jo@example.c0m', false],
  ['jo@[1.2.3]', false],
  [' jo@example.com', false],
  ['jo@example.com\n', false],
])('%j is an e-mail address: %s', (text, isAddress) => expect(emailRegex.test(text)).toBe(isAddress));

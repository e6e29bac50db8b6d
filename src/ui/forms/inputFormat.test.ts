import { env, setEnvironment } from '@/env';
import { formatInput, getMaxLength } from './inputFormat';

const originalEnv = env;
afterEach(() => setEnvironment(originalEnv));

const cardFormat = { isCreditCard: true };

/** Types the keys one by one. Each key is added to the text that the input shows. */
const typeKeys = (keys: string, look: Parameters<typeof formatInput>[1]) =>
  [...keys].reduce((text, key) => formatInput(text + key, look), '');

test.each([
  ['4111111111111111', cardFormat, '4111 1111 1111 1111'],
  ['378282246310005', cardFormat, '3782 822463 10005'],
  ['4111-1111-1111-1111', cardFormat, '4111 1111 1111 1111'],
  ['9911223344', cardFormat, '9911223344'],
  ['123', { format: 'mm/yy' }, '12/3'],
  ['12/30', { format: 'mm/yy' }, '12/30'],
  ['01/2028', { format: 'mm/yy' }, '01/28'],
  ['012028', { format: 'mm/yy' }, '01/28'],
  ['01 / 28', { format: 'mm/yy' }, '01/28'],
  ['01012000', { format: 'dd/mm/yyyy' }, '01/01/2000'],
  ['05.07.1999', { format: 'dd/mm/yyyy' }, '05/07/1999'],
])('%s looks the same whether it is typed or filled in at once', (keys, look, expected) => {
  expect(typeKeys(keys, look)).toBe(expected);
  expect(formatInput(keys, look)).toBe(expected);
});

test.each([
  ['5/7/1999', 'dd/mm/yyyy', '05/07/1999'],
  ['7/1999', 'mm/yyyy', '07/1999'],
  ['1/28', 'mm/yy', '01/28'],
])('%s is accepted as a date, although its day or month has only one digit', (keys, format, expected) => {
  expect(typeKeys(keys, { format })).toBe(expected);
});

test('deleting a digit of a card number also deletes the space before it', () => {
  expect(formatInput('4111 ', cardFormat)).toBe('4111');
  expect(formatInput('', cardFormat)).toBe('');
});

test.each([
  ['\u202d+44 7700 900123\u202c', '+44 7700 900123'],
  ['\u202a(415) 555\u20110142\u202c', '(415) 555-0142'],
  ['\u200bann@example.com\ufeff', 'ann@example.com'],
  ['H2Y\u00a01Z5', 'H2Y 1Z5'],
  // This emoji of a family consists of four emojis, joined by invisible characters.
  ['For 👨‍👩‍👧‍👦', 'For 👨‍👩‍👧‍👦'],
])('the copied text %j is stored as it looks', (copied, expected) => {
  expect(formatInput(copied, {})).toBe(expected);
});

test('in India, card numbers that begin with 35 are longer and grouped differently', () => {
  const number = '3530111333300000';
  expect([formatInput(number, cardFormat), getMaxLength(number, cardFormat)]).toEqual(['3530 111333 300000', 17]);
  setEnvironment({ ...originalEnv, app: { ...originalEnv.app, regionCode: 'merak' } });
  expect([formatInput(number, cardFormat), getMaxLength(number, cardFormat)]).toEqual(['3530 1113 3330 0000', 19]);
});

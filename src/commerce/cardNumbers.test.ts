import { checkCardNumber, determineCardType, validate } from './cardNumbers';
import { isExpired } from './cards';
import { applyInputMask } from './inputMask';

// Test numbers that the card networks and payment services publish.
test.each([
  ['4111 1111 1111 1111', 'visa', 'VISA'],
  ['5555555555554444', 'mastercard', 'MASTERCARD'],
  ['2223003122003222', 'mastercard', 'MASTERCARD'],
  ['378282246310005', 'american-express', 'AMERICANEXPRESS'],
  ['6011111111111117', 'discover', 'DISCOVER'],
  ['30569309025904', 'diners-club', 'DINERSCLUB'],
  ['3530111333300000', 'jcb', 'JCB'],
  ['6759649826438453', 'maestro', 'MAESTRO'],
  ['5018000000000009', 'maestro', 'MAESTRO'],
  ['6073849700004947', 'rupay', 'RUPAY'],
  ['6074825972083818', 'rupay', 'RUPAY'],
])('%s is a %s card', (number, type, code) => {
  expect(checkCardNumber(number)).toEqual({ type, isValid: true });
  expect(determineCardType(number)).toBe(code);
});

test.each([
  ['a wrong check digit', '4111111111111112', 'visa'],
  ['a missing digit', '411111111111111', 'visa'],
  ['an unknown network', '9999999999999995', undefined],
  ['a letter', '4111 1111 1111 111a', undefined],
  ['no digits', '', undefined],
])('a card number with %s is invalid', (_name, number, type) => {
  expect(checkCardNumber(number)).toEqual({ type, isValid: false });
});

test.each([
  ['3', undefined],
  ['37', 'AMERICANEXPRESS'],
  ['4', 'VISA'],
  ['55', 'MASTERCARD'],
  ['2221', 'MASTERCARD'],
  ['6011', 'DISCOVER'],
])('determines the card type from the first digits: %s', (digits, type) => {
  expect(determineCardType(digits, { allowPartial: true })).toBe(type);
  expect(determineCardType(digits)).toBeUndefined();
});

test.each([
  ['378282246310005', '9999 999999 99999', '3782 822463 10005'],
  ['3782-8', '9999 999999 99999', '3782 8'],
  ['3782', '9999 999999 99999', '3782'],
  ['07/2', '99/99', '07/2'],
  ['07291', '99/99', '07/29'],
  ['', '(999) 999', ''],
  ['4', '(999) 999', '(4'],
])('"%s" in the pattern "%s" becomes "%s"', (text, pattern, masked) => {
  expect(applyInputMask(text, pattern)).toBe(masked);
});

const validCard = {
  cardType: 'AMERICANEXPRESS',
  number: '378282246310005',
  cvv: '1234',
  expiryMonth: 7,
  expiryYear: 2029,
};
const validResult = { validCardNumber: true, validCvv: true, validExpiryMonth: true, validExpiryYear: true };

test.each([
  [{}, {}],
  [{ cardType: 'VISA' }, { validCardNumber: false, validCvv: false }],
  [{ cardType: undefined }, { validCardNumber: false }],
  [{ cvv: '123' }, { validCvv: false }],
  [{ expiryMonth: 13 }, { validExpiryMonth: false }],
  [
    { expiryMonth: Number.NaN, expiryYear: 20 },
    { validExpiryMonth: false, validExpiryYear: false },
  ],
])('the validation of a card with %j returns %j', (change, faults) => {
  expect(validate({ ...validCard, ...change })).toEqual({ ...validResult, ...faults });
});

test('a card is valid until the end of its expiry month', () => {
  jest.useFakeTimers({ now: new Date(2027, 6, 31, 23, 59) });
  expect(isExpired(7, 2027)).toBe(false);
  expect(isExpired(6, 2027)).toBe(true);
  jest.setSystemTime(new Date(2027, 7, 1, 0, 0, 1));
  expect(isExpired(7, 2027)).toBe(true);
  expect(isExpired(1, 2028)).toBe(false);
  jest.useRealTimers();
});

import { isBillablePayment, paymentIndex } from './europeanPayments';

const allMethods = ['newCC', 'klarna', 'paypal', 'apple', 'ideal', 'eps', 'directEbanking'];

test.each([
  ['NL', ['ideal', 'apple', 'paypal', 'newCC', 'klarna']],
  ['AT', ['eps', 'newCC', 'apple', 'klarna', 'paypal']],
  ['DE', ['apple', 'paypal', 'newCC', 'directEbanking', 'klarna']],
  ['DK', ['apple', 'paypal', 'klarna']],
])('in %s the most popular payment methods come first', (country, first) => {
  const sorted = allMethods.toSorted((a, b) => paymentIndex(a, country) - paymentIndex(b, country));
  expect(sorted.slice(0, first.length)).toEqual(first);
  for (const last of sorted.slice(first.length)) expect(paymentIndex(last, country)).toBe(100);
});

test('wallets and saved cards need no billing address', () => {
  expect(['apple', 'googlePay', 'express', ''].filter(isBillablePayment)).toEqual([]);
  expect(allMethods.filter(isBillablePayment)).toEqual(allMethods.filter((mode) => mode !== 'apple'));
});

import { fillRuntime, runtime } from '@/core/runtime';
import { env, setEnvironment } from '@/env';
import { enterEnvironment } from '@/env/testing';
import { stage } from '@/platform/stage';
import { getCardLast4Digit, trimCardNumber, validateExpiration } from './cards';
import { afterPayInstallmentAmount, afterPayPaymentURL, checkAfterPayAvailabilty, showPendingOrder } from './payment';
import { formatCartTotal, getCartTotalPrice, isValidForCOD } from './totals';
import { applePaySupported, googlePaySupported } from './walletSupport';

beforeEach(() => {
  stage.reset();
  enterEnvironment('vka_local');
});
afterEach(() => jest.useRealTimers());

test.each([
  ['411111XXXXXX1111', '1111'],
  ['************4242', '4242'],
  ['4111', '4111'],
  ['4111x', ''],
  [undefined, ''],
])('the masked number %s is shown as "%s"', (number, expected) => {
  expect(trimCardNumber(number)).toBe(expected);
});

test('returns the last four digits of a card number', () => {
  expect(['4111111111111234', '12', undefined].map(getCardLast4Digit)).toEqual(['1234', '12', '']);
});

test.each([
  ['12', '25', '2025-12-31T23:59:59', true],
  ['12', '2025', '2026-01-01T00:00:00', true],
  ['12', '25', '2026-01-01T00:00:01', false],
  ['06', '2031', '2031-07-01T00:00:01', false],
  [undefined, undefined, '2098-12-31T00:00:00', true],
  ['soon', '25', '2031-07-01T00:00:01', true],
])('a card that expires in %s/%s is valid at %s: %s', (expiryMonth, expiryYear, now, isValid) => {
  jest.useFakeTimers({ now: new Date(now) });
  expect(validateExpiration({ expiryMonth, expiryYear })).toBe(isValid);
});

test('formats totals in cents, uses the delivery group’s total if the bag has none, and checks the limit for cash on delivery', () => {
  expect([12.5, 0, 19.999, undefined].map(formatCartTotal)).toEqual(['1250', '000', '2000', '']);
  expect(getCartTotalPrice({ value: 12.5 }, { product_total: 3 })).toBe(12.5);
  expect(getCartTotalPrice({ value: 0 }, { product_total: 3 })).toBe(3);
  expect(getCartTotalPrice({ value: 0 }, { product_total: 3 }, { value: 3 })).toBe(0);
  expect(getCartTotalPrice({}, { product_total: 3 })).toBe(3);
  expect(getCartTotalPrice()).toBe(0);
  const limit = { c_codEnableAmount: 500 };
  expect([500, 500.01].map((value) => isValidForCOD({ value }, [], limit))).toEqual([false, true]);
  expect(isValidForCOD({ value: 0 }, [{ totalPriceWithTax: { value: 501 } }], limit)).toBe(true);
});

test('Afterpay has a minimum and a maximum total, four instalments, and a sandbox for the environment "uat"', () => {
  expect([0, 34.99, 35, 1000, 1000.01].map((total) => checkAfterPayAvailabilty(35, 1000, total))).toEqual([
    false,
    false,
    true,
    true,
    false,
  ]);
  expect([100, 10.01, 0].map(afterPayInstallmentAmount)).toEqual(['25.00', '2.50', undefined]);
  const portalOf = (appEnv: string) => {
    const afterPay = { portal: 'https://live.test', sandboxPortal: 'https://sandbox.test' };
    setEnvironment({ app: { ...env.app, appEnv, afterPay } });
    return afterPayPaymentURL('a&b');
  };
  expect(portalOf('uat')).toBe('https://sandbox.test/us/checkout/?token=a%26b');
  expect(portalOf('uat2')).toBe('https://live.test/us/checkout/?token=a%26b');
});

test('only orders in India can be pending', () => {
  expect(showPendingOrder('Pending', 'NETBANKING')).toBe(false);
  enterEnvironment('merak_local');
  expect(showPendingOrder('Pending', 'NETBANKING')).toBe(true);
  expect(showPendingOrder('Authorised', 'NETBANKING')).toBe(false);
  expect(showPendingOrder(undefined, 'NETBANKING')).toBe(false);
  expect(showPendingOrder(undefined, 'COD')).toBe(false);
});

test('Apple Pay is for iOS, Google Pay for Android', () => {
  const state = runtime.getState();
  const features = [{ feature: 'App_GooglePay_Enabled', enabled: true }];
  fillRuntime({ getState: () => ({ ...state, baseStore: { data: { features } } }) });
  const supported = () => [applePaySupported(true), applePaySupported(false), googlePaySupported()];
  const apple = supported();
  stage.emit('device', 'change', { os: 'android' });
  expect([apple, supported()]).toEqual([
    [true, false, false],
    [false, false, true],
  ]);
});

import { render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { addressLines } from '@/commerce/addressText';
import { enterEnvironment } from '@/env/testing';
import { AmountLines, getCardImage, PaymentDetailsUI } from '.';

beforeEach(() => enterEnvironment('vka_local'));

/** Returns the visible texts and the labels of the pictures, from left to right. */
function getVisibleContent() {
  const texts: string[] = [];
  const collectTexts = (node: unknown) => {
    if (typeof node === 'string') texts.push(node);
    if (Array.isArray(node)) node.forEach(collectTexts);
    if (!node || typeof node !== 'object' || !('props' in node)) return;
    const { props, children } = node as { props: Record<string, unknown>; children: unknown };
    if (props.role === 'img') texts.push(`[${props['aria-label']}]`);
    else collectTexts(children);
  };
  collectTexts(screen.toJSON());
  return texts.join(' ');
}

type Props = ComponentProps<typeof PaymentDetailsUI>;
const savedCard = { cardType: { code: 'VISA' }, cardNumber: '************4242', expiryMonth: '12', expiryYear: '2099' };
const createPickupAddress = (isocode: string) => ({ cnC: true, country: { isocode } });

test.each<[string, Props, string]>([
  ['a saved card', { paymentMode: 'express', expressPaymentDetails: savedCard }, '[Visa] 4242'],
  [
    'an expired card',
    { paymentMode: 'express', expressPaymentDetails: { ...savedCard, expiryMonth: '01', expiryYear: '2020' } },
    '[Visa] 4242 Exp. 01/2020',
  ],
  ['no card', { paymentMode: 'express' }, ''],
  ['a payment method in India', { paymentMode: 'constructor', expressPaymentDetails: savedCard }, '[Visa] 4242'],
  [
    'a new card',
    { paymentMode: 'newCC', newCCInfo: { tokenInfo: { cardType: '002', maskedPan: '555555XXXXXX4444' } } },
    '[Mastercard] 4444',
  ],
  ['a new card in Europe', { paymentMode: 'bcmc', adyenCardInfo: { type: 'bcmc' } }, '[Bancontact] ****'],
  ['a gift card', { paymentMode: 'giftcard', expressPaymentDetails: { cardNumber: '1234' } }, 'Gift Card  1234'],
  ['Apple Pay', { paymentMode: 'apple' }, 'Apple Pay'],
  ['PayPal', { paymentMode: 'paypal' }, '[PayPal]'],
  ['Venmo', { paymentMode: 'venmo', venmoInfo: { user: '@sam' } }, '[Venmo] @sam'],
  ['Afterpay', { paymentMode: 'afterPay', orderTotal: 100 }, 'Afterpay 4 installments of $25.00'],
  ['Afterpay without a total', { paymentMode: 'afterPay' }, 'Afterpay'],
  ['an Afterpay order', { paymentMode: 'afterPay', afterPayOrderId: '400' }, 'Afterpay Order ID 400'],
  ['Klarna in Norway', { paymentMode: 'klarna', deliveryAddress: createPickupAddress('NO') }, '[Pay Later.]'],
  [
    'Klarna at a German pickup point',
    { paymentMode: 'klarna', deliveryAddress: createPickupAddress('DE'), expressPaymentDetails: savedCard },
    '[Visa] 4242',
  ],
])('PaymentDetailsUI shows %s', async (_way, props, expected) => {
  await render(<PaymentDetailsUI {...props} />);
  expect(getVisibleContent()).toBe(expected);
});

test.each([
  ['visa', '[Visa]'],
  ['001', '[Visa]'],
  ['Master Card', '[Mastercard]'],
  ['KLAN', ''],
  ['', ''],
])('screen readers announce the brand of the card type "%s", if it is known', async (code, expected) => {
  await render(getCardImage(code));
  expect(getVisibleContent()).toBe(expected);
});

test('screen readers announce each amount with its label', async () => {
  await render(<AmountLines amounts={[{ label: 'TOTAL', textInBrackets: 'Inclusive Of GST', value: '₹100' }]} />);
  expect(screen.getByLabelText('TOTAL Inclusive Of GST ₹100')).toBeVisible();
});

const annsAddress = {
  firstName: 'Ann',
  lastName: 'Lee',
  line1: '1 Main Street',
  line2: ' ',
  town: 'X',
  postalCode: '1',
};

test.each([
  [
    'vka_local',
    { ...annsAddress, region: { isocode: 'US-TX', isocodeShort: 'TX' } },
    ['Ann Lee', '1 Main Street', 'X, TX 1'],
  ],
  [
    'merak_local',
    { ...annsAddress, full_name: 'A. Lee', region: { isocode: 'Karnataka' } },
    ['A. Lee', '1 Main Street', 'X, KA 1'],
  ],
  [
    'vke_local',
    { ...annsAddress, cnC: true, companyName: 'Kiosk', country: { isocode: 'DE' } },
    ['Ann Lee', 'Kiosk', '1 Main Street', 'X, DE 1'],
  ],
])('an address is formatted for the edition %s', (edition, address, lines) => {
  enterEnvironment(edition);
  expect(addressLines(address)).toEqual(lines);
});

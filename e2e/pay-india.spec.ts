import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import {
  choosePaymentMethod,
  confirmPaymentMethod,
  enterFirstAddress,
  expectOrderConfirmation,
  getCheckoutRow,
  openFirstBag,
  pressCheckout,
  pressPlaceOrder,
  takeStepScreenshots,
} from './checkout.ts';
import { press } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareSession, waitUntilButtonsRespond } from './visitors.ts';

type PaymentCase = { rowName: string; finish?: (page: Page, answer: string) => Promise<unknown> };

const answerAtBank = (page: Page, answer: string) => press(page, answer);

async function enterCard(page: Page, answer: string) {
  const field = (name: string) => page.getByTestId(`SelfCheckoutCCForm.${name}.ID`);
  await field('CardNumber').fill('4111111111111111');
  await field('Expiration').fill('0999');
  await field('CVNumber').fill('123');
  await field('CardHolderName').fill('Asha Rao');
  await field('Submit').click();
  await page.frameLocator('iframe').getByRole('link', { name: answer, exact: true }).click();
}

const paymentCases = {
  'a card': { rowName: 'Credit / Debit Card', finish: enterCard },
  'net banking': { rowName: 'Net Banking', finish: answerAtBank },
  UPI: { rowName: 'UPI', finish: answerAtBank },
  'a wallet': { rowName: 'Wallets', finish: answerAtBank },
  cash: { rowName: 'Cash on Delivery' },
} satisfies Record<string, PaymentCase>;

async function startPayment(page: Page, { rowName, finish }: PaymentCase, answer: string) {
  await choosePaymentMethod(page, rowName);
  await confirmPaymentMethod(page);
  await pressPlaceOrder(page);
  await finish?.(page, answer);
}

const paymentPairs: [refused: keyof typeof paymentCases, paid: keyof typeof paymentCases][] = [
  ['a card', 'net banking'],
  ['net banking', 'UPI'],
  ['UPI', 'a wallet'],
  ['a wallet', 'a card'],
  ['a card', 'cash'],
];

async function openCheckout(page: Page, backEnd: BackEnd) {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.indian)).body;
  const bags = '/vma/commerce/v1/VellIN/users/current/carts';
  await phone.sendRequest('POST', bags);
  const cap = { product: { code: findInStock('cap') }, quantity: 1 };
  await phone.sendRequest('POST', `${bags}/current/entries`, { body: cap });
  await prepareSession(page, refresh_token);
  await page.goto('/?env=merak_local&locale=en-IN');
  await page.getByRole('tab', { name: /bag/i }).click();
  await pressCheckout(page);
}

for (const [first, second] of paymentPairs)
  test(`after ${first} was refused, ${second} can pay`, async ({ page, backEnd }) => {
    await openCheckout(page, backEnd);
    await startPayment(page, paymentCases[first], 'Pay from an empty account');
    await expect(page.getByRole('alert').filter({ hasText: /payment/ })).toBeVisible();
    await waitUntilButtonsRespond();
    await startPayment(page, paymentCases[second], 'Pay');
    await expectOrderConfirmation(page);
    await page.screenshot({ path: `screenshots/pay-IN-${second}.png`, scale: 'css' });
  });

test('India: the rows of the checkout show their values, and the shopper can also place the order from the summary', async ({
  page,
  backEnd,
}) => {
  await openCheckout(page, backEnd);
  await expect(getCheckoutRow(page, 'ShippingContainer')).toContainText('12 Juniper Road');
  await expect(getCheckoutRow(page, 'DeliveryContainer')).toContainText('Standard');
  await expect(getCheckoutRow(page, 'PurchaseSummaryContainer')).toContainText('₹');
  await takeStepScreenshots(page, 'IN', [
    'ShippingContainer',
    'DeliveryContainer',
    'PaymentContainer',
    'PurchaseSummaryContainer',
  ]);
  // On a small phone, the row without a value is below the visible part. The app must scroll to its error message.
  await page.setViewportSize({ width: 320, height: 568 });
  await press(page, 'place order');
  await expect(page.getByText('Please provide payment details.')).toBeInViewport({ ratio: 1 });
  await choosePaymentMethod(page, 'Cash on Delivery');
  await expect(page.getByText('We do not offer Card on Delivery facility.')).toBeVisible();
  await confirmPaymentMethod(page);
  await getCheckoutRow(page, 'PurchaseSummaryContainer').click();
  await press(page, 'place order');
  await expectOrderConfirmation(page);
});

test('a new member enters the first address and orders', async ({ page, backEnd }) => {
  await openFirstBag(page, backEnd, 'VellIN', 'env=merak_local&locale=en-IN');
  await pressCheckout(page);
  const address = { 'pin code': '560001', address: '12 Juniper Road', city: 'Bengaluru', phone: '9876543210' };
  await enterFirstAddress(page, { ...address, 'address name': 'Home' }, 'IN');
  await startPayment(page, paymentCases['a card'], 'Pay');
  await expectOrderConfirmation(page);
});

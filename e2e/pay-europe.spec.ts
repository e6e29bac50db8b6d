import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import {
  choosePaymentMethod,
  confirmPaymentMethod,
  createRefusal,
  enterFirstAddress,
  enterSecurityCode,
  expectOrderConfirmation,
  getCheckoutRow,
  openFirstBag,
  pressCheckout,
  pressPlaceOrder,
  takeStepScreenshots,
} from './checkout.ts';
import { press } from './screen.ts';
import { expect, test } from './test.ts';
import { emitPhoneEvent, prepareSession, waitUntilButtonsRespond } from './visitors.ts';

async function openCheckout(page: Page, backEnd: BackEnd, country: string, os: string) {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.european)).body;
  const member = `/vma/commerce/v1/vell${country}Site/users/current`;
  await phone.sendRequest('POST', `${member}/carts`);
  // Moves the member's address to this country.
  await phone.sendRequest('PATCH', `${member}/addresses/8800000000101`, { body: { country: { isocode: country } } });
  await prepareSession(page, refresh_token);
  const link = encodeURIComponent(`vell://app/shop/product/${findInStock('shirt')}`);
  await page.goto(`/?env=vke_local&locale=en-${country}&os=${os}&link=${link}`);
  await page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true }).click();
  await press(page, 'Go to cart');
  await pressCheckout(page);
  return phone;
}

type PaymentCase = {
  /** The name of the payment method's row. */
  rowName: string;
  /** The shopper must fill in a form before the checkout shows its overview again. */
  hasForm?: boolean;
  pay: (page: Page) => Promise<unknown>;
  /** How the payment is refused: by a press on the payment page or sheet, or by the back end at this endpoint. */
  refuse: ((page: Page) => Promise<unknown>) | string;
};

const createBankPaymentCase = (rowName: string, hasForm?: boolean): PaymentCase => ({
  rowName,
  hasForm,
  pay: (page) => press(page, 'Pay'),
  refuse: (page) => press(page, 'Pay from an empty account'),
});

const createSheetPaymentCase = (rowName: string, call: string): PaymentCase => ({
  rowName,
  pay: (page) => press(page, 'Authorise'),
  refuse: call,
});

const paymentCases = {
  'a saved card': { rowName: 'Credit or Debit Card 1111', pay: enterSecurityCode, refuse: '*adyen/place-order' },
  'a new card': {
    rowName: 'Credit or Debit Card',
    hasForm: true,
    async pay(page) {
      await press(page, 'Approve');
      await expect(page.getByText('threeDS2Challenge')).toBeVisible();
      await press(page, 'Approve');
    },
    refuse: (page) => press(page, 'Answer wrongly'),
  },
  Bancontact: createBankPaymentCase('Bancontact', true),
  EPS: createBankPaymentCase('EPS', true),
  iDEAL: createBankPaymentCase('iDEAL', true),
  PayPal: createBankPaymentCase('PayPal'),
  Sofort: createBankPaymentCase('Sofort'),
  'Klarna, later': createBankPaymentCase('Pay Later.'),
  'Klarna, now': createBankPaymentCase('Pay Now.'),
  'Klarna, in parts': createBankPaymentCase('Slice It.'),
  'Apple Pay': createSheetPaymentCase('Apple Pay', '*applepay/authorize-payment'),
  'Google Pay': createSheetPaymentCase('Google Pay', '*googlepay/authorizepayment'),
} satisfies Record<string, PaymentCase>;

async function startPayment(page: Page, { rowName, hasForm }: PaymentCase) {
  await choosePaymentMethod(page, rowName);
  if (hasForm) await press(page, 'Fill it in');
  await confirmPaymentMethod(page);
  await pressPlaceOrder(page);
}

const paymentPairs: [
  country: string,
  one: keyof typeof paymentCases,
  other: keyof typeof paymentCases,
  os?: 'android',
][] = [
  ['GB', 'a saved card', 'Google Pay', 'android'],
  ['GB', 'PayPal', 'Apple Pay'],
  ['DE', 'Sofort', 'Klarna, in parts'],
  ['NL', 'iDEAL', 'Klarna, now'],
  ['AT', 'EPS', 'Klarna, later'],
  ['BE', 'Bancontact', 'a new card'],
];

for (const [country, one, other, os = 'ios'] of paymentPairs)
  for (const [first, second] of [
    [one, other],
    [other, one],
  ] as const)
    test(`${country}: after ${first} was refused, ${second} can pay`, async ({ page, backEnd, consoleErrors }) => {
      const [bad, good]: PaymentCase[] = [paymentCases[first], paymentCases[second]];
      if (!bad || !good) return;
      const phone = await openCheckout(page, backEnd, country, os);
      if (typeof bad.refuse === 'string') await phone.control({ next: createRefusal(bad.refuse) });
      await startPayment(page, bad);
      await (typeof bad.refuse === 'string' ? bad.pay(page) : bad.refuse(page));
      await expect(page.getByRole('alert').filter({ hasText: /payment/ })).toBeVisible();
      await waitUntilButtonsRespond();

      await startPayment(page, good);
      await good.pay(page);
      await expectOrderConfirmation(page);
      await page.screenshot({ path: `screenshots/pay-${country}-${second}.png`, scale: 'css' });
      // The browser logs an error for each request that the back end has refused.
      expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
    });

for (const decision of ['go back to it', 'pay again'])
  test(`a shopper who has closed the bank's page and pays again is asked what to do: ${decision}`, async ({
    page,
    backEnd,
    consoleErrors,
  }) => {
    const phone = await openCheckout(page, backEnd, 'GB', 'ios');
    await startPayment(page, paymentCases['Klarna, later']);
    await press(page, 'Close the page');
    await choosePaymentMethod(page, 'PayPal');
    await confirmPaymentMethod(page);
    await pressPlaceOrder(page);
    await expect(page.getByText('Your last payment may still go through.')).toBeVisible();
    await page.screenshot({ path: 'screenshots/pay-open.png', scale: 'css' });
    await press(page, decision);
    await press(page, 'Pay');
    await expectOrderConfirmation(page);
    expect((await phone.control({})).books.charged).toHaveLength(1);
    // The app has looked for an order that doesn't exist. This request fails with 400, and the browser logs an error.
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
  });

test('a shopper who pays in another app and returns by hand sees the order', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  const phone = await openCheckout(page, backEnd, 'GB', 'ios');
  // The other app never reports the payment to this app.
  await page.evaluate(`stage.scriptNextAnswer('cards', 'handleAction', (_environment, { url }) => {
    globalThis.bankPage = url;
    return new Promise(() => {});
  })`);
  await startPayment(page, paymentCases.PayPal);
  await page.waitForFunction('globalThis.bankPage');
  const otherApp = await page.context().newPage();
  await otherApp.goto(await page.evaluate<string>('bankPage'));
  await otherApp.getByRole('link', { name: 'Pay', exact: true }).click();
  await expect.poll(async () => (await phone.control({})).books.ordered).toHaveLength(1);
  await otherApp.close();
  for (const status of ['background', 'active']) await emitPhoneEvent(page, 'device', 'appState', status);
  await expectOrderConfirmation(page);
  // After the order, the app requests the cart once more. This request fails with 400, and the browser logs an error.
  expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
});

test('Europe: the rows of the checkout already show the address, the delivery and the total', async ({
  page,
  backEnd,
}) => {
  await openCheckout(page, backEnd, 'GB', 'ios');
  await expect(getCheckoutRow(page, 'ShippingContainer')).toContainText('18 Larch Road');
  await expect(getCheckoutRow(page, 'DeliveryContainer')).toContainText('Standard');
  await expect(getCheckoutRow(page, 'PurchaseSummaryContainer')).toContainText('£');
  await takeStepScreenshots(page, 'GB', [
    'ShippingContainer',
    'DeliveryContainer',
    'PaymentContainer',
    'PurchaseSummaryContainer',
  ]);
});

test('the billing address of a card can differ from the delivery address, and the shopper can also place the order from the summary', async ({
  page,
  backEnd,
}) => {
  const phone = await openCheckout(page, backEnd, 'GB', 'ios');
  await choosePaymentMethod(page, 'Credit or Debit Card');
  await press(page, 'Fill it in');
  await page.getByRole('checkbox', { name: 'Same as shipping address' }).click();
  await confirmPaymentMethod(page);
  const street = page.getByTestId('PaymentDetails.AddressLineOneInput.ID');
  await expect(street).toBeFocused();
  await street.fill('7 Harbour Lane');
  await page.getByTestId('PaymentDetails.TownInput.ID').fill('Leeds');
  await page.getByTestId('PaymentDetails.PostalCode.ID').fill('LS1 4AP');
  await page.screenshot({ path: 'screenshots/checkout-GB-bill.png', scale: 'css' });
  await waitUntilButtonsRespond();
  await confirmPaymentMethod(page);
  await getCheckoutRow(page, 'PurchaseSummaryContainer').click();
  await press(page, 'place order');
  await paymentCases['a new card'].pay(page);
  await expectOrderConfirmation(page);
  const { log } = await phone.control({});
  const paid = log.find(({ path }) => path.endsWith('adyen/place-order'));
  expect(paid?.body).toMatchObject({ billToStreet1: '7 Harbour Lane', billToCity: 'Leeds', useDeliveryAddress: false });
});

test.describe('a new member without an address', () => {
  const open = (page: Page, backEnd: BackEnd) =>
    openFirstBag(page, backEnd, 'vellGBSite', 'env=vke_local&locale=en-GB&os=ios', { country: 'GB' });

  test('enters one and pays with a card', async ({ page, backEnd }) => {
    await open(page, backEnd);
    await pressCheckout(page);
    const address = { address: '12 High Street', 'town/city': 'London', postcode: 'SW1A 1AA', phone: '02079460000' };
    await enterFirstAddress(page, address, 'GB');
    await startPayment(page, paymentCases['a new card']);
    await paymentCases['a new card'].pay(page);
    await expectOrderConfirmation(page);
  });

  test('pays with Apple Pay in the bag', async ({ page, backEnd }) => {
    await open(page, backEnd);
    await page.getByTestId('Cart.ApplePayExpressButton.ID').click();
    await press(page, 'Authorise');
    await expectOrderConfirmation(page);
  });
});

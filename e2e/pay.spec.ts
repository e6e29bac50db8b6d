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
  openFirstBag,
  openPayment,
  pressCheckout,
  pressPlaceOrder,
} from './checkout.ts';
import { press } from './screen.ts';
import { expect, test } from './test.ts';
import {
  emitPhoneEvent,
  openLink,
  prepareGuest,
  prepareSession,
  removeFocus,
  waitUntilButtonsRespond,
} from './visitors.ts';

/** Opens the checkout as a member with a shirt in the bag. */
async function openCheckout(page: Page, backEnd: BackEnd, os = 'ios', name = 'checkout') {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.regular)).body;
  await phone.sendToShop('POST', '/carts');
  const shirt = { product: { code: findInStock('shirt') }, quantity: 1 };
  await phone.sendToShop('POST', '/carts/current/entries', { body: shirt });
  await prepareSession(page, refresh_token);
  await page.goto(`/?env=vka_local&os=${os}&link=vell://app/cart`);
  const button = page.getByRole('button', { name, exact: true });
  await expect(button).toHaveAttribute('aria-busy', 'false');
  await button.click();
  return phone;
}

async function applyGiftCard(page: Page, number: string) {
  await openPayment(page);
  const field = (name: string) => page.getByTestId(`PaymentDetails.${name}.ID`);
  if (!(await field('GiftCardNumberInput').isVisible())) await field('AddGiftCard').click();
  await field('GiftCardNumberInput').fill(number);
  await field('GiftCardPinInput').fill('1234');
  await field('ArrowButton').click();
}

const cardNumber = '4111111111111111';

async function enterCard(page: Page) {
  const field = (name: string) => page.getByTestId(`SelfCheckoutCCForm.${name}.ID`);
  await field('CardNumber').fill(cardNumber);
  await field('Expiration').fill('0999');
  await field('CVNumber').fill('123');
  await field('CardHolderName').fill('Sam Rivera');
  await field('Submit').click();
}

type PaymentCase = {
  os?: 'android';
  /** Everything that the shopper does before pressing the order button. */
  choose: (page: Page) => Promise<unknown>;
  /** Everything that the shopper does after pressing the order button. */
  finish?: (page: Page) => Promise<unknown>;
  /** The endpoint that takes the money. */
  endpoint: string;
};

const createSheetPress = (button: string) => (page: Page) => press(page, button);
const createPaymentPagePress = (name: string) => async (page: Page) => {
  const link = page.frameLocator('iframe').getByRole('link', { name });
  // The payment page must be tall enough to show its buttons.
  await expect(link).toBeInViewport();
  await link.click();
};

const paymentCases = {
  'a saved card': {
    choose: async (page) => {
      await choosePaymentMethod(page, 'Credit or Debit Card 4444');
      await confirmPaymentMethod(page);
    },
    finish: enterSecurityCode,
    endpoint: '*token/authorization',
  },
  'a new card': {
    choose: async (page) => {
      await choosePaymentMethod(page, 'Credit or Debit Card');
      await confirmPaymentMethod(page);
      await enterCard(page);
    },
    endpoint: '*flex/place-order',
  },
  'Apple Pay': {
    choose: async (page) => {
      await choosePaymentMethod(page, 'Apple Pay');
      await confirmPaymentMethod(page);
    },
    finish: createSheetPress('Authorise'),
    endpoint: '*applepay/authorize-payment',
  },
  'Google Pay': {
    os: 'android',
    choose: async (page) => {
      await choosePaymentMethod(page, 'Google Pay');
      await confirmPaymentMethod(page);
    },
    finish: createSheetPress('Authorise'),
    endpoint: '*googlepay/authorizepayment',
  },
  PayPal: {
    choose: async (page) => {
      await choosePaymentMethod(page, 'PayPal');
      await createPaymentPagePress('Agree and pay')(page);
    },
    endpoint: '*paypal/place-order',
  },
  Venmo: {
    choose: async (page) => {
      await choosePaymentMethod(page, 'Venmo');
      await press(page, 'Approve');
    },
    endpoint: '*braintree/place-order',
  },
  Afterpay: {
    choose: async (page) => {
      await choosePaymentMethod(page, 'Afterpay');
      await createPaymentPagePress('Agree and pay')(page);
    },
    endpoint: '*afterpay/capture-payment',
  },
  'a gift card': {
    choose: async (page) => {
      await applyGiftCard(page, '600649000000000000500');
      await expect(page.getByText('Your remaining balance is $0.00')).toBeVisible();
      await confirmPaymentMethod(page);
    },
    endpoint: '*giftcard/place-order',
  },
} satisfies Record<string, PaymentCase>;

const paymentPairs: [refused: keyof typeof paymentCases, paid: keyof typeof paymentCases][] = [
  ['a saved card', 'a new card'],
  ['a new card', 'PayPal'],
  ['PayPal', 'Venmo'],
  ['Venmo', 'Afterpay'],
  ['Afterpay', 'Apple Pay'],
  ['Apple Pay', 'a gift card'],
  ['Google Pay', 'a saved card'],
];

for (const [first, second] of paymentPairs)
  test(`after ${first} was refused, ${second} can pay`, async ({ page, backEnd, consoleErrors }) => {
    const [bad, good]: [PaymentCase, PaymentCase] = [paymentCases[first], paymentCases[second]];
    const requests: string[] = [];
    page.on('request', (request) => requests.push(`${request.url()} ${request.postData()}`));
    const phone = await openCheckout(page, backEnd, bad.os);
    await phone.control({ next: createRefusal(bad.endpoint) });
    await bad.choose(page);
    await pressPlaceOrder(page);
    await bad.finish?.(page);
    // Searches only the dialog, because the bag behind it shows the same message.
    await expect(page.getByRole('dialog').getByText(/another (payment )?method/)).toBeVisible();

    await waitUntilButtonsRespond();
    await good.choose(page);
    await pressPlaceOrder(page);
    await good.finish?.(page);
    await expectOrderConfirmation(page);
    const { log } = await phone.control({});
    const answers = (call: string) =>
      log.filter(({ path }) => path.endsWith(call.slice(1))).map(({ status }) => status);
    expect([answers(bad.endpoint), answers(good.endpoint)]).toEqual([[400], [200]]);
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
    // The card number must not appear in plain text in any request or in the browser's storage.
    const storage = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]));
    expect([storage, ...requests].filter((text) => text.replace(/\D/g, '').includes(cardNumber))).toEqual([]);
  });

test('on a small phone, the field with the focus stays visible above the keyboard', async ({ page, backEnd }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await openCheckout(page, backEnd);
  await emitPhoneEvent(page, 'keyboard', 'height', 300);
  await openPayment(page);
  await page.getByText('Credit or Debit Card (New)').click();
  await confirmPaymentMethod(page);
  for (const name of ['CardNumber', 'CardHolderName']) {
    const field = page.getByTestId(`SelfCheckoutCCForm.${name}.ID`);
    await field.click();
    await expect(field).toBeInViewport({ ratio: 1 });
  }
});

test('an empty gift card is refused, another one pays a part of the order, and a saved card pays the rest', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  await openCheckout(page, backEnd);
  await applyGiftCard(page, '600649000000000000000');
  await expect(page.getByText(/balance of the Gift card applied is \$0.00/)).toBeVisible();
  await waitUntilButtonsRespond();
  await applyGiftCard(page, '600649000000000000025');
  await expect(page.getByText('Your remaining balance is $61.46')).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Apple Pay' })).toBeHidden();
  await page.screenshot({ path: 'screenshots/payment.png', scale: 'css' });
  await paymentCases['a saved card'].choose(page);
  await pressPlaceOrder(page);
  await enterSecurityCode(page);
  await expectOrderConfirmation(page);
  expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
});

/** Taps beside the payment page, as shoppers do to close the keyboard. The page must stay open. */
async function tapBesidePage(page: Page) {
  await expect(page.frameLocator('iframe').getByRole('link').first()).toBeVisible();
  await press(page, 'Go Back');
}

test('closing a payment page or sheet changes nothing in the checkout', async ({ page, backEnd, consoleErrors }) => {
  await openCheckout(page, backEnd);
  const payment = page.getByTestId('Checkout.PaymentContainer.ID');
  const address = page.getByTestId('Checkout.ShippingContainer.ID');
  await expect(payment).toContainText('1111');

  await choosePaymentMethod(page, 'PayPal');
  await tapBesidePage(page);
  await createPaymentPagePress('Cancel')(page);
  await expect(payment).toContainText('1111');

  await choosePaymentMethod(page, 'Afterpay');
  await tapBesidePage(page);
  await createPaymentPagePress('Pay with a card that is refused')(page);
  await expect(page.getByText(/another payment method/)).toBeVisible();
  await press(page, 'back');

  await choosePaymentMethod(page, 'Venmo');
  await press(page, 'Give up');
  await choosePaymentMethod(page, 'Apple Pay');
  await confirmPaymentMethod(page);
  await expect(address).toBeHidden();
  await pressPlaceOrder(page);
  await press(page, 'Close the sheet');
  await paymentCases['a saved card'].choose(page);
  await expect(address).toContainText('2140 Larkspur Street');
  await expect(payment).toContainText('4444');
  expect(consoleErrors.splice(0)).toEqual([]);
});

test('PayPal can pay from the bag, and provides the delivery address', async ({ page, backEnd }) => {
  await openCheckout(page, backEnd, 'ios', 'paypal');
  await tapBesidePage(page);
  await createPaymentPagePress('Agree and pay')(page);
  await expect(page.getByTestId('Checkout.PaymentContainer.ID').getByRole('img', { name: 'PayPal' })).toBeVisible();
  await expect(page.getByTestId('Checkout.ShippingContainer.ID')).toBeHidden();
  await pressPlaceOrder(page);
  await expectOrderConfirmation(page);
});

test('a link that arrives during a PayPal payment closes the payment page, and no checkout covers the new screen', async ({
  page,
  backEnd,
}) => {
  await openCheckout(page, backEnd, 'ios', 'paypal');
  await expect(page.frameLocator('iframe').getByRole('link', { name: 'Cancel' })).toBeVisible();
  await openLink(page, '/favorites');
  await expect(page.getByRole('tab', { name: 'Favorites' })).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await waitUntilButtonsRespond();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

const firstAddress = { address: '12 Juniper Road', zip: '78701', city: 'Austin', state: 'Texas', phone: '5125550100' };

test.describe('a new member without an address', () => {
  const open = (page: Page, backEnd: BackEnd) => openFirstBag(page, backEnd, 'vellUSSite', 'env=vka_local&os=ios');

  test('enters one and pays with a card', async ({ page, backEnd }) => {
    await open(page, backEnd);
    await pressCheckout(page);
    await enterFirstAddress(page, firstAddress, 'US');
    await paymentCases['a new card'].choose(page);
    await pressPlaceOrder(page);
    await expectOrderConfirmation(page);
  });

  test('pays with Apple Pay in the bag', async ({ page, backEnd }) => {
    await open(page, backEnd);
    await page.getByTestId('Cart.ApplePayExpressButton.ID').click();
    await press(page, 'Authorise');
    await expectOrderConfirmation(page);
  });

  test('pays with PayPal in the bag', async ({ page, backEnd }) => {
    await open(page, backEnd);
    await page.getByTestId('Cart.PayPalExpressButton.ID').click();
    await createPaymentPagePress('Agree and pay')(page);
    await pressPlaceOrder(page);
    await expectOrderConfirmation(page);
  });
});

test.describe('a guest', () => {
  const field = (page: Page, id: string) => page.getByTestId(id).last();

  // A guest's first bag and a new member's purchases do not exist yet, and the browser logs an error for each such
  // request.
  test.afterEach(({ consoleErrors }) =>
    expect(consoleErrors.splice(0).filter((text) => !/status of 40[04]/.test(text))).toEqual([]),
  );

  /** Adds a cap to the bag, and presses the checkout button. */
  async function startCheckout(page: Page) {
    await prepareGuest(page);
    await page.goto(`/?env=vka_local&link=vell://app/shop/product/${findInStock('cap')}`);
    await page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true }).click();
    await expect(page.getByText('Item Added to Bag for Ship')).toBeVisible();
    await openLink(page, '/cart');
    await pressCheckout(page);
  }

  test('signs in at the checkout and orders', async ({ page }) => {
    await startCheckout(page);
    await field(page, 'LoginScreen.EmailInput.ID').fill(signIns.regular.uid);
    await field(page, 'LoginScreen.PasswordInput.ID').fill(signIns.regular.password);
    await page.keyboard.press('Enter');
    await pressPlaceOrder(page);
    await enterSecurityCode(page);
    await expectOrderConfirmation(page);
  });

  test('joins at the checkout and orders', async ({ page }) => {
    await startCheckout(page);
    await field(page, 'LoginScreen.JoinNowButton.ID').click();
    const answers = { FirstName: 'Kim', LastName: 'Park', UserName: 'kim@example.com', Password: 'Linen-2027' };
    for (const [name, text] of Object.entries(answers))
      await field(page, `CreateAccountScreen.${name}Input.ID`).fill(text);
    await removeFocus(page);
    await field(page, 'CreateAccountScreen.CreateAccountButton.ID').click();
    await field(page, 'OnboardingLaunchQuiz.NotNowCTA.ID').click();
    await enterFirstAddress(page, firstAddress, 'guest');
    await paymentCases['a new card'].choose(page);
    await pressPlaceOrder(page);
    await expectOrderConfirmation(page);
  });
});

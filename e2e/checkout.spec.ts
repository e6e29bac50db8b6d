import type { Page } from '@playwright/test';
import { Catalogue } from '../backend/catalogue/catalogue.ts';
import { items } from '../backend/catalogue/styles.ts';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import { expectOrderConfirmation, getCheckoutRow, pressCheckout } from './checkout.ts';
import { press, takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { openLink, prepareSession, waitUntilButtonsRespond } from './visitors.ts';

const catalogue = new Catalogue();
const storeId = '1101';
const pickupProductCode = items
  .flatMap(({ variants }) => variants)
  .find((variant) => catalogue.stockInStore(variant, storeId) > 1)?.code;

const saveScreenshot = (page: Page, name: string) => takeScreenshot(page, `checkout-${name}`);

const bagUrl = '/?env=vka_local&link=vell://app/cart';

/** Opens the checkout as a member who has this entry in the bag. */
async function openCheckout(page: Page, backEnd: BackEnd, entry: object) {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.regular)).body;
  await phone.sendToShop('POST', '/carts');
  await phone.sendToShop('POST', '/carts/current/entries', { body: { quantity: 1, ...entry } });
  await prepareSession(page, refresh_token);
  await page.goto(bagUrl);
  const button = page.getByRole('button', { name: 'checkout', exact: true });
  await expect(button).toHaveAttribute('aria-busy', 'false');
  await button.click();
  await expect(getCheckoutRow(page, 'PaymentContainer')).toContainText('1111');
}

async function placeOrder(page: Page) {
  await press(page, 'place order');
  await page.getByLabel('cvv').fill('123');
  await press(page, 'continue');
  await expect(page.getByText('THANK YOU FOR YOUR ORDER', { exact: false })).toBeVisible();
}

test('faster delivery changes the total beside the order button, and the summary lists the gift wrap', async ({
  page,
  backEnd,
}) => {
  await openCheckout(page, backEnd, { product: { code: findInStock('shirt') } });
  const delivery = getCheckoutRow(page, 'DeliveryContainer');
  const total = getCheckoutRow(page, 'PurchaseSummaryContainer');
  await expect(getCheckoutRow(page, 'ShippingContainer')).toContainText('2140 Larkspur Street');
  await expect(delivery).toHaveText('DELIVERYStandard - Free');
  await saveScreenshot(page, 'overview');
  const before = await total.textContent();

  await delivery.click();
  await page.getByRole('checkbox', { name: /^Two-Day, \$15\.00, / }).click();
  await saveScreenshot(page, 'delivery');
  await press(page, 'continue');
  await expect(delivery).toContainText('Two-Day - $15.00');
  expect(await total.textContent()).not.toBe(before);

  await getCheckoutRow(page, 'GiftOptionsContainer').click();
  await page.getByLabel('to', { exact: true }).fill('Nina');
  await page.getByRole('checkbox', { name: /Gift Wrap/ }).click();
  await saveScreenshot(page, 'gift');
  await press(page, 'use this gift option');
  await expect(getCheckoutRow(page, 'GiftOptionsContainer')).toContainText('Added - $5.00');

  await total.click();
  await expect(page.getByText('GIFT WRAP', { exact: true })).toBeVisible();
  await saveScreenshot(page, 'summary');
  await placeOrder(page);
});

test('a pickup order needs the name of the person who collects it', async ({ page, backEnd }) => {
  await openCheckout(page, backEnd, {
    product: { code: pickupProductCode },
    deliveryPointOfService: { storeId },
  });
  const pickup = getCheckoutRow(page, 'PickupInfo');
  await press(page, 'place order');
  await expect(page.getByRole('alert').filter({ hasText: 'Confirm Pickup' })).toBeVisible();
  await pickup.click();
  const second = page.getByRole('checkbox', { name: /Alternate Pickup Person/ });
  await second.click();
  await press(page, 'confirm pickup details');
  await expect(page.getByText('Please enter first name')).toBeVisible();
  await saveScreenshot(page, 'pickup');
  await waitUntilButtonsRespond();
  await second.click();
  await press(page, 'confirm pickup details');
  await expect(pickup).toContainText(/Market Street.*Sam Rivera/);
  await placeOrder(page);
});

test('if the bag only has an e-gift card, the checkout asks for no address', async ({ page, backEnd }) => {
  const card = items.find(({ style }) => style.line.giftCard === 'ELECTRONIC_GIFTCARD')?.variants[0]?.code;
  const egiftCardExtraInfo = { fromName: 'Sam', toName: 'Nina', message: 'Hi', recipientEmail: 'nina@example.com' };
  await openCheckout(page, backEnd, { product: { code: card }, egiftCardExtraInfo });
  await expect(getCheckoutRow(page, 'ShippingContainer')).toBeHidden();
  await saveScreenshot(page, 'e-gift-card');
  await page.getByRole('button', { name: /^PERSONAL/ }).click();
  await expect(page.getByLabel('email')).toHaveValue('sam@example.com');
  await page.getByLabel('phone number').fill('12');
  await press(page, 'save information');
  await expect(page.getByText('Minimum length is 10 characters.')).toBeVisible();
  await page.getByLabel('phone number').fill('415 555 0100');
  await saveScreenshot(page, 'buyer');
  await waitUntilButtonsRespond();
  await press(page, 'save information');
  await placeOrder(page);
});

/** Places an order whose answer from the back end takes 5 seconds, and calls `action` in the meantime. */
async function runDuringOrder(page: Page, backEnd: BackEnd, action: () => Promise<unknown>) {
  await openCheckout(page, backEnd, { product: { code: findInStock('shirt') } });
  await press(page, 'place order');
  await page.getByLabel('cvv').fill('123');
  await new Phone(backEnd).control({ next: { route: 'POST *token/authorization', delay: 5000 } });
  const request = page.waitForRequest(/token\/authorization/);
  await press(page, 'continue');
  await request;
  await action();
}

test('a link that arrives while an order is placed opens its screen behind the checkout', async ({ page, backEnd }) => {
  await runDuringOrder(page, backEnd, async () => {
    await openLink(page, '/profile');
    await expect(page.getByText('Order History')).toBeAttached();
    await expect(getCheckoutRow(page, 'PaymentContainer')).toBeVisible();
  });
  await expectOrderConfirmation(page);
});

test('if the app was closed while an order was placed, opening the bag after the restart shows the order confirmation', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  await runDuringOrder(page, backEnd, () => page.goto('/pictures/editorials/denim-days.jpg'));
  const phone = new Phone(backEnd);
  const isAnswered = async () => (await phone.control({})).log.some(({ path }) => path.endsWith('token/authorization'));
  await expect.poll(isAnswered).toBe(true);
  await page.goto(bagUrl);
  await expectOrderConfirmation(page);
  // After the order, the app requests the cart once more. It no longer exists, so the request fails with 400, and the
  // browser logs an error.
  for (const error of consoleErrors.splice(0)) expect(error).toContain('status of 400');
});

test('after a move to Canada, the checkout does not select the old address in the USA', async ({ page, backEnd }) => {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.regular)).body;
  const member = '/vma/commerce/v1/vellCASite/users/current';
  const names = { firstName: 'Sam', lastName: 'Rivera', phone: '4165550100' };
  const home = { ...names, line1: '200 Queen Street West', town: 'Toronto', postalCode: 'M5V 1Z4', region: 'ON' };
  await phone.sendRequest('POST', `${member}/addresses`, { body: { ...home, country: { isocode: 'CA' } } });
  await phone.sendRequest('POST', `${member}/carts`);
  const shirt = { product: { code: findInStock('shirt') }, quantity: 1 };
  await phone.sendRequest('POST', `${member}/carts/current/entries`, { body: shirt });
  await prepareSession(page, refresh_token, { ...signIns.regular, more: { country: 'CA' } });
  await page.goto(bagUrl);
  await pressCheckout(page);
  const address = getCheckoutRow(page, 'ShippingContainer');
  await expect(address).toBeEnabled();
  await expect(address).toContainText('Add Shipping Address');
  await address.click();
  await page.getByTestId('ShippingAddressScreen.MinusButton.ID').click();
  const saved = page.getByRole('radio', { name: /Toronto/ });
  await expect(saved).toBeVisible();
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0);
  await saved.click();
  await press(page, 'continue');
  await expect(address).toContainText('Toronto, ON M5V 1Z4');
  await placeOrder(page);
});

import type { Page } from '@playwright/test';
import type { ReplyScript } from '../backend/http/control.ts';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import { press, takeScreenshot } from './screen.ts';
import { expect } from './test.ts';
import { prepareSession, removeFocus } from './visitors.ts';

// Checkout steps that the tests of all payment methods share.

/** Waits until the bag is loaded, because the button is busy until then. */
export const pressCheckout = (page: Page) =>
  page.locator('[data-testid="Cart.OrderCheckOut.ID"][aria-busy="false"]').click();

/** Opens the bag of a new member, who has no address and no payment method yet. `site` is the shop's name in the API. */
export async function openFirstBag(page: Page, backEnd: BackEnd, site: string, query: string, more = {}) {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.newcomer)).body;
  const bags = `/vma/commerce/v1/${site}/users/current/carts`;
  await phone.sendRequest('POST', bags);
  const cap = { product: { code: findInStock('cap') }, quantity: 1 };
  await phone.sendRequest('POST', `${bags}/current/entries`, { body: cap });
  await prepareSession(page, refresh_token, { uid: signIns.newcomer.uid, more });
  await page.goto(`/?${query}&link=vell://app/cart`);
  await expect(page.getByText('Calculated at checkout')).toBeVisible();
}

/** Enters the first address in the checkout. The shop offers delivery modes only afterwards. */
export async function enterFirstAddress(page: Page, { state, ...fields }: Record<string, string>, place: string) {
  const delivery = getCheckoutRow(page, 'DeliveryContainer');
  await expect(getCheckoutRow(page, 'ShippingContainer')).toBeEnabled();
  await expect(delivery).toBeDisabled();
  await getCheckoutRow(page, 'ShippingContainer').click();
  for (const [name, text] of Object.entries(fields))
    await page.getByLabel(`${name} (required)`, { exact: true }).fill(text);
  if (state) {
    await page.getByLabel('state (required)').click();
    await page.getByRole('combobox').last().selectOption({ label: state });
    await press(page, 'Done');
  }
  await removeFocus(page);
  await takeScreenshot(page, `first-address-${place}`);
  await page.getByTestId('ShippingAddressScreen.SaveButton.ID').click();
  // In some editions, the list of addresses opens first.
  const next = page.getByRole('button', { name: 'continue', exact: true });
  await expect(delivery.or(next)).toBeVisible();
  if (await next.isVisible()) await next.click();
  await expect(delivery).toContainText(/^DELIVERYStandard - (Free$|.*\d)/);
  await takeScreenshot(page, `first-checkout-${place}`);
}

/** Opens the payment step, unless it is already open. */
export async function openPayment(page: Page) {
  const step = page.getByTestId('PaymentDetails.PaymentOptionGroup.ID');
  const row = page.getByTestId('Checkout.PaymentContainer.ID');
  const other = page.getByRole('button', { name: 'use another payment' });
  await expect(step.or(row).or(other).first()).toBeVisible();
  if (!(await step.isVisible())) await row.or(other).click();
  await expect(step).toBeVisible();
}

export async function choosePaymentMethod(page: Page, name: string) {
  await openPayment(page);
  await page.getByRole('checkbox', { name, exact: true }).click();
}

export const confirmPaymentMethod = (page: Page) =>
  page.getByTestId('PaymentDetails.UsePaymentOptionButton.ID').click();

export const pressPlaceOrder = (page: Page) =>
  page.getByTestId(/^Checkout\.(PlaceOrder|OrderWith|BuyWith)Button/).click();

export async function enterSecurityCode(page: Page) {
  await page.getByLabel('cvv').fill('123');
  await press(page, 'continue');
}

/**
 * Returns a script for `phone.control`. The back end then refuses the next request to the endpoint `endpoint`, as if
 * the payment was declined.
 */
export const createRefusal = (endpoint: string): ReplyScript => ({
  route: `* ${endpoint}`,
  status: 400,
  body: { errors: [{ type: 'PaymentAuthorizationError', message: 'The payment was declined' }] },
});

export const expectOrderConfirmation = (page: Page) =>
  expect(page.getByTestId('OrderConfirmationDetails.OrderNumber.ID')).toBeVisible();

export const getCheckoutRow = (page: Page, name: string) => page.getByTestId(`Checkout.${name}.ID`);

/** Opens the checkout step of each of these rows, takes a screenshot of it, and goes back. */
export async function takeStepScreenshots(page: Page, place: string, rows: readonly string[]) {
  const picture = (name: string) =>
    page.screenshot({ path: `screenshots/checkout-${place}-${name}.png`, scale: 'css' });
  await expect(getCheckoutRow(page, 'PaymentContainer')).toBeEnabled();
  await picture('overview');
  for (const name of rows) {
    await getCheckoutRow(page, name).click();
    const back = page.getByRole('button', { name: 'minus' });
    await expect(back).toBeVisible();
    await page.waitForFunction('[...document.images].every(({ complete }) => complete)');
    await picture(name);
    await back.click();
  }
}

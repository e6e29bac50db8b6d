import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import type { Order } from '../src/records/order.ts';
import { automationIds as ids } from '../src/ui/automation/index.ts';
import { scanCode } from './scan.ts';
import { expect, test } from './test.ts';
import { prepareSession, waitUntilButtonsRespond } from './visitors.ts';

type Shopper = { env: string; locale: string; who: keyof typeof signIns };
const americanShopper: Shopper = { env: 'vka_local', locale: 'en-US', who: 'regular' };

async function openOrderHistory(page: Page, backEnd: BackEnd, { env, locale, who }: Shopper = americanShopper) {
  const { refresh_token = '' } = (await new Phone(backEnd).signIn(signIns[who])).body;
  await prepareSession(page, refresh_token);
  await page.goto(`/?env=${env}&locale=${locale}&link=vell://app/orderHistory`);
}

async function orderShirt(backEnd: BackEnd): Promise<string> {
  const phone = new Phone(backEnd);
  await phone.signIn(signIns.regular);
  const { body: bag } = await phone.sendToShop<{ guid: string }>('POST', '/carts');
  const shirt = { product: { code: findInStock('shirt') }, quantity: 1 };
  await phone.sendToShop('POST', `/carts/${bag.guid}/entries`, { body: shirt });
  const home = { firstName: 'Sam', lastName: 'Rivera', line1: '1 Main Street', town: 'Austin', postalCode: '78701' };
  const body = { ...home, region: { isocode: 'US-TX' }, country: { isocode: 'US' }, phone: '5125550142' };
  await phone.shipTo(bag.guid, body);
  const pay = `/carts/${bag.guid}/checkout/payment/cybersource/token/authorization`;
  const order = await phone.sendToShop<Order>('POST', pay, { query: { cvNumber: '123' } });
  return order.body.code;
}

const pressLink = (page: Page, name: string) => page.getByRole('link', { name, exact: true }).first().click();
const getFrontDialog = (page: Page) => page.getByRole('dialog').last();
const saveScreenshot = (page: Page, name: string) =>
  page.screenshot({ path: `screenshots/orders-${name}.png`, scale: 'css' });

// Some of these members have no bag or no purchases in stores. Requests for them fail with 400 or 404, and the browser
// logs an error for each.
test.afterEach(({ consoleErrors }) => {
  const others = consoleErrors.splice(0).filter((text) => !/status of (400|404)/.test(text));
  expect(others).toEqual([]);
});

test('a new order is in the list, and can be cancelled', async ({ page, backEnd }) => {
  const code = await orderShirt(backEnd);
  await openOrderHistory(page, backEnd);
  const first = page.getByTestId('PurchaseHistory.OrderNumber.0.ID');
  await expect(first).toContainText(`Order #${code}`);
  await saveScreenshot(page, 'list');

  await pressLink(page, 'Cancel Order');
  const button = page.getByTestId('OrderCancel.ContinueButton.ID');
  // The second click hits a button of the dialog that the first click has opened. It must not count as an answer.
  await button.dblclick({ delay: 100 });
  await expect(page.getByText('Are you sure you would like to cancel your order?')).toBeVisible();
  await waitUntilButtonsRespond();
  await button.click();
  await expect(page.getByText('Your order has been cancelled')).toBeVisible();
  await waitUntilButtonsRespond();
  await button.click();
  await expect(page.getByText('Order Cancelled')).toBeVisible();
  await expect(page.getByRole('link', { name: 'Cancel Order' })).toHaveCount(0);
  await pressLink(page, 'Order Details');
  await expect(page.getByText('REFUND TOTAL')).toBeVisible();
  await saveScreenshot(page, 'cancelled');
});

test('an order with a return shows the refund, and its other products can still be tracked and returned', async ({
  page,
  backEnd,
}) => {
  await openOrderHistory(page, backEnd);
  await page.getByText('Return Complete').scrollIntoViewIfNeeded();
  await page.getByRole('link', { name: 'Order Details' }).last().click();
  await expect(page.getByText(/^RETURNED ON /)).toBeVisible();
  await expect(page.getByRole('button', { name: 'track shipment' })).toBeVisible();
  await expect(page.getByLabel(/^REFUND -\$\d/)).toBeAttached();
  await page.getByRole('button', { name: 'When can I expect my refund?' }).first().click();
  await expect(page.getByText(/within 15 business days/)).toBeVisible();
  await saveScreenshot(page, 'returned');
  await page.keyboard.press('Escape');

  await pressLink(page, 'Start a Return or Exchange');
  await page.getByRole('button', { name: 'start now' }).first().click();
  const shopPage = page.frameLocator('iframe');
  await shopPage.getByRole('button', { name: 'Send it back' }).click();
  await expect(shopPage.getByText('Your return is on its way.')).toBeVisible();
  await saveScreenshot(page, 'returns');
});

test('the receipt of a purchase in a store has a barcode that can be scanned', async ({ page, backEnd }) => {
  await openOrderHistory(page, backEnd);
  await page.getByRole('tab', { name: 'In-Store' }).click();
  await expect(page.getByText('Order #POS-0412-000731')).toBeVisible();
  await saveScreenshot(page, 'stores');
  await pressLink(page, 'Order Details');
  await expect(getFrontDialog(page).getByText('PURCHASE INFO')).toBeVisible();
  const bars = getFrontDialog(page).getByTestId('barcode');
  await bars.scrollIntoViewIfNeeded();
  await saveScreenshot(page, 'receipt');
  expect(await scanCode(bars, 'bars')).toBe('POS-0412-000731');
});

test('a pickup order has a barcode that the store can scan', async ({ page, backEnd }) => {
  await openOrderHistory(page, backEnd);
  await pressLink(page, 'Order Details');
  await expect(page.getByText('READY FOR PICKUP')).toBeVisible();
  const title =
    (await page
      .getByText(/^Order #\d+$/)
      .last()
      .textContent()) ?? '';
  await page.getByRole('button', { name: 'tap & scan for store pickup' }).last().click();
  const code = page.getByTestId('barcode');
  await expect(code).toBeVisible();
  await saveScreenshot(page, 'pickup-code');
  expect(`Order #${await scanCode(code, 'bars', 270)}`).toBe(title);
});

test('after "Buy Again", the product and its size stay open while the shopper chooses a store', async ({
  page,
  backEnd,
}) => {
  await openOrderHistory(page, backEnd);
  await page.getByRole('link', { name: 'Order Details' }).nth(1).click();
  await pressLink(page, 'Buy Again');
  await page.getByRole('radio', { name: 'select M', exact: true }).click();
  await page.getByTestId(ids.SelectStore.SelectYourStoreLink).click();
  await page.getByTestId(ids.SelectYourStore.SearchYourStore).fill('94103');
  await page.getByTestId(ids.SelectYourStore.SearchButton).click();
  await page.getByTestId(ids.SelectYourStore.StoreResultCheckBox).click();
  await page.getByRole('radio', { name: /Market Street/ }).click();
  await page.getByTestId(ids.SelectYourStore.ChangeToThisStoreButton).click();
  await expect(page.getByTestId(ids.ProductDisplay.StoreName)).toHaveText('Market Street');
  await expect(page.getByRole('radio', { name: 'select M', exact: true })).toBeChecked();
});

const foreignShoppers: (Shopper & { total: string; state: string })[] = [
  { env: 'vke_local', locale: 'en-GB', who: 'european', total: '£139.00', state: 'Return in Progress' },
  { env: 'merak_local', locale: 'en-IN', who: 'indian', total: '₹5,498.00', state: 'Returns available online' },
];

for (const shopper of foreignShoppers)
  test(`orders in ${shopper.locale} show their total in the local currency`, async ({ page, backEnd }) => {
    await openOrderHistory(page, backEnd, shopper);
    await expect(page.getByText(shopper.state).last()).toBeVisible();
    await expect(page.getByTestId('PurchaseHistory.OrderPrice.0.ID')).toHaveText(shopper.total);
    await saveScreenshot(page, shopper.locale);
    await pressLink(page, 'Order Details');
    await expect(page.getByRole('button', { name: 'track shipment' })).toBeVisible();
    await expect(page.getByText(shopper.total).last()).toBeVisible();
    await saveScreenshot(page, `${shopper.locale}-details`);
  });

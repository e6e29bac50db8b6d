import type { Page } from '@playwright/test';
import { Catalogue } from '../backend/catalogue/catalogue.ts';
import { items } from '../backend/catalogue/styles.ts';
import { signIns } from '../backend/members/seeds.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import { press, takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareMember } from './visitors.ts';

const getOrderNumber = (page: Page) => page.getByTestId('OrderConfirmationDetails.OrderNumber.ID');

const saveScreenshot = (page: Page, name: string) => takeScreenshot(page, `confirmation-${name}`);

const openBagByEdition: Record<string, (page: Page) => Promise<unknown>> = {
  vka_local: (page) => page.goto('/?env=vka_local&link=vell://app/cart'),
  vke_local: (page) => page.getByRole('button', { name: 'Go to cart' }).last().click(),
};

for (const [env, open] of Object.entries(openBagByEdition))
  test(`${env}: after an order and a restart, the shopper has a new bag`, async ({ page, backEnd, consoleErrors }) => {
    const address = `/?env=${env}&locale=${env === 'vke_local' ? 'en-GB' : 'en-US'}`;
    const product = `${address}&link=vell://app/shop/product/${findInStock('cap')}`;
    await prepareMember(page, backEnd);
    await page.goto(product);
    await press(page, 'add to bag');
    await expect(page.getByText(/Item added to bag/i)).toBeVisible();
    await open(page);
    await expect(page.getByTestId('Cart.OrderCheckOut.ID')).toBeEnabled();
    await page.getByTestId('Cart.ApplePayExpressButton.ID').click();
    await press(page, 'Authorise');
    await expect(getOrderNumber(page)).toHaveText(/^Order#: \d+$/);
    await saveScreenshot(page, env);

    const question = page.getByText("ENJOYING THE VELL'S® APP?");
    await expect(question).toBeVisible();
    await press(page, 'yes');
    await expect(question).toBeHidden();
    await page.goBack();
    await expect(getOrderNumber(page)).toBeHidden();
    // After a restart, the question whether the shopper likes the app does not return, and the ordered product is no
    // longer in the bag.
    await page.goto(product);
    await press(page, 'add to bag');
    await expect(page.getByText(/Item added to bag/i)).toBeVisible();
    await open(page);
    await expect(page.getByTestId('Cart.ProductQuantityText.0.ID')).toHaveText('QTY 1');
    await expect(question).toBeHidden();
    // Before the first product and after the order, the member may have no bag. A request for a missing bag fails with
    // 400, and the browser logs an error.
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
  });

/** Returns the PC13 of a size that the store has in stock. */
function findSizeInStore(storeId: string) {
  const catalogue = new Catalogue();
  const variants = items.filter(({ style }) => style.saleState === 'normal').flatMap((item) => item.variants);
  return variants.find((variant) => catalogue.stockInStore(variant, storeId) > 0)?.code;
}

test('the confirmation of a pickup order shows the way to the store', async ({ page, backEnd }) => {
  await prepareMember(page, backEnd);
  const phone = new Phone(backEnd);
  await phone.signIn(signIns.regular);
  const entry = {
    product: { code: findSizeInStore('1101') },
    quantity: 1,
    deliveryPointOfService: { storeId: '1101' },
  };
  await phone.sendToShop('POST', '/carts/current/entries', { body: entry });
  await page.goto('/?env=vka_local&link=vell://app/cart');
  const checkout = page.getByRole('button', { name: 'checkout', exact: true });
  await expect(checkout).toHaveAttribute('aria-busy', 'false');
  await checkout.click();
  await page.getByRole('button', { name: /^pickup info/i }).click();
  await press(page, 'confirm pickup details');
  await page.getByTestId(/Checkout\.(PlaceOrder|OrderWith|BuyWith)Button/).click();
  await page.getByLabel('cvv').fill('123');
  await press(page, 'continue');
  await expect(getOrderNumber(page)).toBeVisible();
  // Closes the question whether the shopper likes the app, because it covers the page.
  await press(page, 'yes');
  await expect(page.getByText('PICKUP DETAILS')).toBeVisible();
  await expect(page.getByRole('button', { name: 'get direction' })).toBeVisible();
  await page.setViewportSize({ width: 390, height: 1600 });
  await saveScreenshot(page, 'store');
});

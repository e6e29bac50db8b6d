import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import { choosePaymentMethod, confirmPaymentMethod, expectOrderConfirmation, getCheckoutRow, pressCheckout, pressPlaceOrder } from './checkout.ts';
import { press } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareGuest, prepareSession, removeFocus } from './visitors.ts';

let n = 0;
let prefix = '';
const start = (name: string) => { prefix = name; n = 0; };
const pic = async (page: Page, name: string) => {
  await page.waitForTimeout(700);
  await page.screenshot({ path: `/tmp/walk/${prefix}-${String(++n).padStart(2, '0')}-${name}.png`, scale: 'css' });
};
const form = (page: Page, name: string) => page.getByTestId(`ShippingAddressScreen.${name}.ID`);
const enterCard = async (page: Page) => {
  const field = (name: string) => page.getByTestId(`SelfCheckoutCCForm.${name}.ID`);
  await field('CardNumber').fill('4111111111111111');
  await field('Expiration').fill('0999');
  await field('CVNumber').fill('123');
  await field('CardHolderName').fill('Nina Berg');
  await pic(page, 'card');
  await field('Submit').click();
};
async function newcomer(page: Page, backEnd: BackEnd, site: string, env: string, os = 'ios', garment: 'shirt'|'cap' = 'shirt') {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.newcomer)).body;
  const bags = `/vma/commerce/v1/${site}/users/current/carts`;
  await phone.sendRequest('POST', bags);
  await phone.sendRequest('POST', `${bags}/current/entries`, { body: { product: { code: findInStock(garment) }, quantity: 1 } });
  await prepareSession(page, refresh_token, { uid: signIns.newcomer.uid, more: site.includes('GB') ? { country: 'GB' } : {} });
  await page.goto(`/?env=${env}&os=${os}&link=vell://app/cart`);
  const b = page.locator('[data-testid="Cart.OrderCheckOut.ID"][aria-busy="false"]');
  await b.waitFor({ timeout: 15000 }).catch(async () => { await page.getByRole('button', { name: 'Go to cart' }).last().click(); await b.waitFor(); });
  await pic(page, 'bag');
  await page.getByText(/^TOTAL/).first().scrollIntoViewIfNeeded().catch(() => {});
  await pic(page, 'totals');
}
async function address(page: Page, values: Record<string, string>) {
  await getCheckoutRow(page, 'ShippingContainer').click();
  for (const [k, v] of Object.entries(values)) await form(page, k).fill(v);
  await removeFocus(page);
  await pic(page, 'form');
  await form(page, 'SaveButton').click();
  await pic(page, 'saved');
}
const home = { Address: '12 Juniper Road', Zip: '78701', City: 'Austin', Phone: '5125550100' };
test.afterEach(({ consoleErrors }) => { console.log(prefix, consoleErrors.splice(0)); });

test('vka card', async ({ page, backEnd }) => {
  start('vka-card');
  await newcomer(page, backEnd, 'vellUSSite', 'vka_local');
  await pressCheckout(page);
  await expect(getCheckoutRow(page, 'ShippingContainer')).toBeEnabled();
  await address(page, home);
  const keep = page.getByRole('button', { name: /continue|save|use/i }).last();
  if (await getCheckoutRow(page, 'ShippingContainer').isHidden()) { await keep.click(); await pic(page, 'verified'); }
  if (await getCheckoutRow(page, 'ShippingContainer').isHidden()) { await press(page, 'continue'); }
  await expect(getCheckoutRow(page, 'ShippingContainer')).toBeEnabled();
  await pic(page, 'overview');
  await getCheckoutRow(page, 'DeliveryContainer').click();
  await pic(page, 'delivery');
  await page.getByRole('button', { name: 'minus' }).click();
  await choosePaymentMethod(page, 'Credit or Debit Card');
  await confirmPaymentMethod(page);
  await enterCard(page);
  await pic(page, 'ready');
  await pressPlaceOrder(page);
  await expectOrderConfirmation(page);
  await pic(page, 'done');
});
for (const [name, os, button] of [['apple', 'ios', 'Apple Pay'], ['google', 'android', 'checkout'], ['paypal', 'ios', 'paypal']] as const)
  test(`vka ${name} from bag`, async ({ page, backEnd }) => {
    start(`vka-${name}`);
    await newcomer(page, backEnd, 'vellUSSite', 'vka_local', os);
    const id = { apple: 'ApplePayExpressButton', google: 'GooglePayExpressButton', paypal: 'PayPalExpressButton' }[name];
    await page.getByTestId(`Cart.${id}.ID`).click();
    await pic(page, 'sheet');
    if (name === 'paypal') {
      await page.frameLocator('iframe').getByRole('link', { name: 'Agree and pay' }).click();
      await pic(page, 'checkout');
      await expect(getCheckoutRow(page, 'PaymentContainer')).toBeEnabled();
      await pic(page, 'checkout');
      await pressPlaceOrder(page);
    } else {
      await press(page, 'Authorise');
      await page.waitForTimeout(3000);
      await pic(page, 'after');
      if (await page.getByTestId(`Cart.${id}.ID`).isVisible()) {
        await page.getByTestId(`Cart.${id}.ID`).click();
        await pic(page, 'sheet2');
        await press(page, 'Authorise');
      }
    }
    await expectOrderConfirmation(page);
    await pic(page, 'done');
  });
for (const [name, os] of [['card', 'ios'], ['apple', 'ios'], ['google', 'android']] as const)
  test(`vke ${name}`, async ({ page, backEnd }) => {
    start(`vke-${name}`);
    await newcomer(page, backEnd, 'vellGBSite', 'vke_local&locale=en-GB', os);
    if (name === 'card') {
      await pressCheckout(page);
      await expect(getCheckoutRow(page, 'ShippingContainer')).toBeEnabled();
      await pic(page, 'checkout');
      await press(page, 'place order');
      await pic(page, 'missing');
      await address(page, { Address: '12 High Street', City: 'London', Zip: 'SW1A 1AA', Phone: '02079460000' });
      await expect(getCheckoutRow(page, 'DeliveryContainer')).toBeEnabled();
      await pic(page, 'overview');
      await choosePaymentMethod(page, 'Credit or Debit Card');
      await press(page, 'Fill it in');
      await confirmPaymentMethod(page);
      await pic(page, 'ready');
      await pressPlaceOrder(page);
      await press(page, 'Approve');
      await expect(page.getByText('threeDS2Challenge')).toBeVisible();
      await press(page, 'Approve');
    } else {
      const id = { apple: 'ApplePayExpressButton', google: 'GooglePayExpressButton' }[name];
      await page.getByTestId(`Cart.${id}.ID`).click();
      await pic(page, 'sheet');
      await press(page, 'Authorise');
      await page.waitForTimeout(3000);
      await pic(page, 'after');
      if (await page.getByTestId(`Cart.${id}.ID`).isVisible()) {
        await page.getByTestId(`Cart.${id}.ID`).click();
        await pic(page, 'sheet2');
        await press(page, 'Authorise');
      }
    }
    await expectOrderConfirmation(page);
    await pic(page, 'done');
  });
test('india guest', async ({ page }) => {
  start('india');
  await prepareGuest(page);
  await page.goto(`/?env=merak_local&locale=en-IN&link=${encodeURIComponent(`vell://app/shop/product/${findInStock('cap')}`)}`);
  await page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true }).click();
  await expect(page.getByText('Item added to bag')).toBeVisible();
  await page.goto('/?env=merak_local&locale=en-IN');
  await page.getByRole('tab', { name: /bag/i }).click();
  await page.locator('[data-testid="Cart.OrderCheckOut.ID"][aria-busy="false"]').waitFor();
  await pic(page, 'bag');
  await page.getByText(/^TOTAL/).first().scrollIntoViewIfNeeded().catch(() => {});
  await pic(page, 'totals');
  await pressCheckout(page);
  await page.waitForTimeout(2000);
  await pic(page, 'checkout');
  await expect(getCheckoutRow(page, 'ShippingContainer')).toBeEnabled();
  await press(page, 'place order');
  await pic(page, 'missing');
  await getCheckoutRow(page, 'ShippingContainer').click();
  await pic(page, 'form');
  await page.getByRole('textbox').all().then(async (all) => { for (const f of all) console.log(await f.getAttribute('data-testid'), await f.getAttribute('aria-label')); });
});

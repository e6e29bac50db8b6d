import type { Page } from '@playwright/test';
import { Catalogue } from '../backend/catalogue/catalogue.ts';
import { items } from '../backend/catalogue/styles.ts';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import type { AvailabilityReply, Cart } from '../src/records/cart.ts';
import { createRefusal, enterSecurityCode, pressPlaceOrder } from './checkout.ts';
import { expectScreen, press, takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareEuropeanMember, prepareGuest, prepareMember, waitUntilButtonsRespond } from './visitors.ts';

const [cap, shirt] = [findInStock('cap'), findInStock('shirt')];
const getBagTab = (page: Page) => page.getByRole('tab', { name: /bag/i });
const getTotal = (page: Page) => page.getByTestId('Cart.OrderPriceTotal.ID');
const getCheckoutButton = (page: Page) => page.getByTestId('Cart.OrderCheckOut.ID');
const getQuantity = (page: Page, entry: number) => page.getByTestId(`Cart.ProductQuantityText.${entry}.ID`);

const saveScreenshot = (page: Page, name: string) => takeScreenshot(page, `bag-${name}`);

/** Signs the member of this test in on a second device, too. */
async function signInOnOtherDevice(backEnd: BackEnd) {
  const phone = new Phone(backEnd);
  await phone.signIn(signIns.regular);
  return {
    add: (code: string, quantity = 1, storeId?: string) =>
      phone.sendToShop('POST', '/carts/current/entries', {
        body: { product: { code }, quantity, deliveryPointOfService: storeId && { storeId } },
      }),
    remove: (entry: number) => phone.sendToShop('DELETE', `/carts/current/entries/${entry}`),
    entries: async () =>
      (await phone.sendToShop<Cart>('GET', '/carts/current', { query: { fields: 'FULL' } })).body.entries,
    async read() {
      return (await this.entries()).map(({ product, quantity }) => [product.code, quantity]);
    },
  };
}

async function openBag(page: Page, backEnd: BackEnd, ...codes: string[]) {
  await prepareMember(page, backEnd);
  const otherDevice = await signInOnOtherDevice(backEnd);
  for (const code of codes) await otherDevice.add(code);
  await page.goto('/?env=vka_local');
  await getBagTab(page).click();
  return otherDevice;
}

async function chooseQuantity(page: Page, entry: number, quantity: number) {
  await page.getByTestId(`Cart.ProductQuantityButton.${entry}.ID`).click();
  await page.getByTestId(`QuantitySelection.Options.${quantity}.ID`).click();
}

test('after two quick changes of a quantity the last one counts, and removing a voucher restores the total', async ({
  page,
  backEnd,
}) => {
  const otherDevice = await openBag(page, backEnd, cap, shirt);
  await expect(getTotal(page)).toContainText('$');
  await expect(getCheckoutButton(page)).toBeEnabled();
  await expect(getBagTab(page)).toContainText('2');

  // The answer to the first change is late. The row must still show the second change at once, and the back end must
  // store it.
  await new Phone(backEnd).control({ next: { route: 'PATCH */entries/0', delay: 1500 } });
  await chooseQuantity(page, 0, 2);
  await expect(getQuantity(page, 0)).toHaveText('QTY 2');
  await waitUntilButtonsRespond();
  await chooseQuantity(page, 0, 4);
  await expect(getQuantity(page, 0)).toHaveText('QTY 4');
  await expect(getBagTab(page)).toContainText('5');
  expect(await otherDevice.read()).toEqual([
    [cap, 4],
    [shirt, 1],
  ]);

  await saveScreenshot(page, 'vka');

  const before = await getTotal(page).textContent();
  await page.getByTestId('Cart.PromoCodeAddButton.ID').click();
  const field = page.getByTestId('Cart.PromoCodeField.ID');
  await field.fill('SAVE10');
  await page.getByTestId('Cart.PromoCodeApplyButton.ID').click();
  await expect(page.getByText('SAVE10 applied.')).toBeVisible();
  await expect(getTotal(page)).not.toHaveText(before ?? '');
  await page.getByRole('checkbox', { name: /^SAVE10/ }).click();
  await expect(page.getByText('SAVE10 removed.')).toBeVisible();
  await expect(getTotal(page)).toHaveText(before ?? '');
});

test('with the Tab key, each button of a row comes into view, and the row returns to its place afterwards', async ({
  page,
  backEnd,
}) => {
  await openBag(page, backEnd, cap, shirt);
  const name = page.getByTestId('Cart.ProductName.0.ID');
  const uncovered = page.getByTestId('Cart.RemoveProductButton.0.ID');
  await expect(getCheckoutButton(page)).toBeEnabled();
  await page.getByTestId('Cart.ProductQuantityButton.0.ID').focus();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await expect(uncovered).toBeFocused();
  await expect(uncovered).toBeInViewport({ ratio: 1 });
  await page.keyboard.press('Tab');
  await expect(name).toBeInViewport({ ratio: 1 });
});

/** From now on, the cap is out of stock. */
const sellOutCap = (page: Page) =>
  page.route('**/get*AvailabilityList**', async (route) => {
    const response = await route.fetch();
    const json = (await response.json()) as AvailabilityReply;
    for (const detail of json.availability.availabilityDetails.availabilityDetail)
      if (String(detail.itemName) === cap) Object.assign(detail, { atcQuantity: 0, dcGroupQuantity: 0 });
    await route.fulfill({ response, json });
  });

test('a product that is out of stock is marked, and the rest can be ordered after its removal', async ({
  page,
  backEnd,
}) => {
  await sellOutCap(page);
  await openBag(page, backEnd, cap, shirt);
  await expect(page.getByTestId('Cart.ProductError.0.ID')).toHaveText('This item is out of stock');
  await expect(page.getByText('There is at least 1 item in cart that is currently out of stock.')).toBeVisible();
  await expect(getCheckoutButton(page)).toBeDisabled();
  await page.getByText("Get notified when it's back in stock").click();
  await expect(page.getByText('We’ll notify you when this item is in stock')).toBeVisible();
  await saveScreenshot(page, 'vka-sold-out');

  await page.getByTestId('Cart.RemoveProductFromCartIcon.0.ID').click();
  await page.getByRole('button', { name: 'remove selected item' }).click();
  await expect(page.getByTestId('Cart.ProductError.0.ID')).toBeHidden();
  await expect(getCheckoutButton(page)).toBeEnabled();
  await getCheckoutButton(page).click();
  await expect(page.getByRole('dialog')).toBeVisible();
});

async function openEuropeanBag(page: Page, backEnd: BackEnd, quantity = 1) {
  const phone = await prepareEuropeanMember(page, backEnd);
  const entries = '/vma/commerce/v1/vellGBSite/users/current/carts/current/entries';
  await phone.sendRequest('POST', entries, { body: { product: { code: cap }, quantity } });
  const link = encodeURIComponent(`vell://app/shop/product/${shirt}`);
  await page.goto(`/?env=vke_local&locale=en-GB&link=${link}`);
  await page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true }).click();
  await press(page, 'Go to cart');
}

test('the bag can be closed while a promotion message covers its title', async ({ page, backEnd }) => {
  await openEuropeanBag(page, backEnd, 3);
  await expect(page.getByRole('alert').filter({ hasText: '£20 off £150+' })).toBeVisible();
  // The message disappears after four seconds.
  await page.getByRole('button', { name: 'Close current screen' }).click({ timeout: 1500 });
  await expectScreen(page, 'ProductDisplayScreen');
});

async function orderInCheckout(page: Page) {
  await getCheckoutButton(page).click();
  await pressPlaceOrder(page);
  await enterSecurityCode(page);
  // The checkout closes, because the shopper can only remove the product in the bag.
  await page.getByTestId('NetworkErrorPopup.NetworkErrorButton.ID').click();
}

async function orderWithApplePay(page: Page) {
  await page.getByTestId('Cart.ApplePayExpressButton.ID').click();
  await press(page, 'Authorise');
}

const openAmericanBag = (page: Page, backEnd: BackEnd) => openBag(page, backEnd, cap, shirt);

for (const [place, open, order, route] of [
  ['in the checkout', openAmericanBag, orderInCheckout, 'POST *token/authorization'],
  ['with Apple Pay in the bag', openAmericanBag, orderWithApplePay, 'POST *applepay/authorize-payment'],
  ['in Europe', openEuropeanBag, orderInCheckout, 'POST *adyen/place-order'],
] as const)
  test(`if the shop refuses an order ${place} because a product is out of stock, the bag marks this product`, async ({
    page,
    backEnd,
    consoleErrors,
  }) => {
    await open(page, backEnd);
    await expect(getCheckoutButton(page)).toHaveAttribute('aria-busy', 'false');
    await sellOutCap(page);
    const body = { errors: [{ type: 'InsufficientStockError' }] };
    await new Phone(backEnd).control({ next: { route, status: 400, body } });
    await order(page);
    await expect(page.getByTestId('Cart.ProductError.0.ID')).toHaveText(/out of stock/);
    await expect(page.getByTestId('Cart.ProductError.1.ID')).toBeHidden();
    await saveScreenshot(page, `refused ${place}`);
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
  });

test('a product can be changed to pickup in a store that has it, and a free gift can be declined', async ({
  page,
  backEnd,
}) => {
  const catalogue = new Catalogue();
  const [first, second] = items
    .filter(({ style }) => style.line.garment === 'shirt' && style.saleState === 'normal')
    .flatMap(({ variants }) => variants)
    .filter((variant) => catalogue.stockInStore(variant, '1101') > 0 && catalogue.stockOnline(variant) > 0);
  const otherDevice = await openBag(page, backEnd, first?.code ?? '');
  await otherDevice.add(second?.code ?? '', 1, '1101');
  await page.reload();
  await getBagTab(page).click();
  await expect(page.getByText('Market Street')).toBeVisible();
  await expect(page.getByText('SHIP', { exact: true })).toBeVisible();
  await saveScreenshot(page, 'vka-mixed');
  await page.getByTestId('Cart.ChangeDeliveryOrPickup.0.ID').click();
  await expect(page.getByText('SHIP', { exact: true })).toBeHidden();
  expect((await otherDevice.entries()).map((entry) => entry.deliveryPointOfService?.name)).toEqual(['1101', '1101']);

  await page.getByRole('checkbox', { name: /^TOTEBAG/ }).click();
  const gift = page.getByRole('checkbox', { name: 'Send me my free gift!' });
  await expect(gift).toBeChecked();
  await gift.click();
  await expect.poll(async () => (await otherDevice.entries()).find(({ freeGift }) => freeGift)?.fulfilled).toBe(false);
  await expect(gift).not.toBeChecked();
});

test('Apple Pay in the bag places one order; closing its sheet changes nothing, and a refusal is shown', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  const otherDevice = await openBag(page, backEnd, cap);
  const wallet = page.getByTestId('Cart.ApplePayExpressButton.ID');
  await expect(getCheckoutButton(page)).toHaveAttribute('aria-busy', 'false');
  await wallet.click();
  await page.getByText('Close the sheet').click();
  await expect(getCheckoutButton(page)).toBeEnabled();
  expect(await otherDevice.read()).toEqual([[cap, 1]]);

  await waitUntilButtonsRespond();
  await new Phone(backEnd).control({ next: createRefusal('*applepay/authorize-payment') });
  await wallet.click();
  await page.getByText('Authorise').click();
  await expect(page.getByText(/another payment method/)).toBeInViewport();
  await waitUntilButtonsRespond();
  await expect(page.getByText(/another payment method/)).toBeInViewport();
  expect(consoleErrors.splice(0).filter((error) => !error.includes('400'))).toEqual([]);

  await wallet.dblclick();
  await page.getByText('Authorise').click();
  // This question only appears on the order confirmation, so the order was placed.
  await expect(page.getByRole('dialog', { name: /ENJOYING/ })).toBeVisible();
  await saveScreenshot(page, 'vka-ordered');
  const { log } = await new Phone(backEnd).control({});
  expect(log.filter(({ path, status }) => /applepay.place-order/.test(path) && status < 300)).toHaveLength(1);
});

test('if a change of the bag does not reach the back end, the app says so and shows the unchanged bag', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  const otherDevice = await openBag(page, backEnd, cap);
  await expect(getCheckoutButton(page)).toBeEnabled();
  const cuts = [
    // In the first case, only changes fail. The app can still read the bag, and sees that nothing has changed.
    ['**/entries/*', /^Please check your Internet connection/],
    ['**/carts/**', /^The connection was lost/],
  ] as const;
  for (const [lost, text] of cuts) {
    // The request with the new quantity is the first one that fails. Before it, the app may read the bag once more.
    let isCut = false;
    await page.route(lost, (route) => {
      isCut ||= route.request().method() === 'PATCH';
      return isCut ? route.abort() : route.continue();
    });
    await chooseQuantity(page, 0, 3);
    await expect(page.getByText(text)).toBeVisible();
    await saveScreenshot(page, 'vka-offline');
    await page.unroute(lost);
    await page.getByTestId('NetworkErrorPopup.NetworkErrorButton.ID').click();
    await expect(getQuantity(page, 0)).toHaveText('QTY 1');
    await waitUntilButtonsRespond();
  }
  await chooseQuantity(page, 0, 3);
  await expect(getBagTab(page)).toContainText('3');
  expect(await otherDevice.read()).toEqual([[cap, 3]]);
  expect(consoleErrors.splice(0).every((error) => error.includes('net::ERR'))).toBe(true);
});

test('a new quantity never goes to the wrong product after the bag was changed on another device', async ({
  page,
  backEnd,
}) => {
  const otherDevice = await openBag(page, backEnd, cap, shirt);
  await expect(getCheckoutButton(page)).toHaveAttribute('aria-busy', 'false');
  // Replaces the cap on the other device. The shirt now has the entry number that the cap had.
  await otherDevice.remove(1);
  await otherDevice.remove(0);
  await otherDevice.add(shirt, 2);
  // Moves the clock forward, because the app only reads the bag again before a change if its last read is older than
  // two seconds.
  await page.evaluate(() => {
    const now = Date.now;
    Date.now = () => now() + 60_000;
  });
  await chooseQuantity(page, 0, 5);
  await expect(page.getByTestId('Cart.ProductName.0.ID')).toHaveText(/shirt/i);
  await expect(getQuantity(page, 0)).toHaveText('QTY 2');
  expect(await otherDevice.read()).toEqual([[shirt, 2]]);
});

test('a guest keeps the bag after a restart and after signing in', async ({ page, consoleErrors }) => {
  await prepareGuest(page);
  await page.goto(`/?env=vka_local&link=${encodeURIComponent(`vell://app/shop/product/${cap}`)}`);
  await page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true }).click();
  await expect(page.getByText('Item Added to Bag for Ship')).toBeVisible();
  await page.goto('/?env=vka_local');
  await getBagTab(page).click();
  await expect(getQuantity(page, 0)).toBeVisible();
  await saveScreenshot(page, 'vka-guest');

  await page.getByTestId('Cart.LogInCTA.ID').click();
  await page.getByTestId('LoginScreen.EmailInput.ID').last().fill(signIns.newcomer.uid);
  await page.getByTestId('LoginScreen.PasswordInput.ID').last().fill(signIns.newcomer.password);
  await page.keyboard.press('Enter');
  await expect(page.getByTestId('Cart.LogInCTA.ID')).toBeHidden();
  await expect(getQuantity(page, 0)).toBeVisible();
  await expect(getCheckoutButton(page)).toBeEnabled();

  await page.getByTestId('Cart.RemoveProductFromCartIcon.0.ID').click();
  await page.getByTestId('PopUpModal.ConfirmButton.ID').click();
  await expect(page.getByText('YOUR BAG IS EMPTY')).toBeVisible();
  await saveScreenshot(page, 'vka-empty');
  await page.getByRole('button', { name: 'shop men' }).click();
  await expect(page.getByRole('tab', { name: /shop/i })).toHaveAttribute('aria-selected', 'true');
  // The member had no bag before the sign-in. A request for a missing bag fails with 400, and the browser logs an
  // error.
  expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
});

const foreignShops = [
  { place: 'London', env: 'vke_local', locale: 'en-GB', note: 'Includes VAT' },
  { place: 'Bengaluru', env: 'merak_local', locale: 'en-IN', note: 'Inclusive Of GST' },
];

for (const { place, env, locale, note } of foreignShops)
  test(`${place}: a member changes a quantity, uses a voucher, opens the checkout and empties the bag`, async ({
    page,
    backEnd,
    consoleErrors,
  }) => {
    await prepareMember(page, backEnd);
    const link = encodeURIComponent(`vell://app/shop/product/${cap}`);
    await page.goto(`/?env=${env}&locale=${locale}&link=${link}`);
    await page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true }).click();
    await expect(page.getByText('Item added to bag')).toBeVisible();
    if (env === 'vke_local') await page.getByRole('button', { name: 'Go to cart' }).last().click();
    else {
      await page.goto(`/?env=${env}&locale=${locale}`);
      await getBagTab(page).click();
    }
    await expect(getTotal(page)).toContainText(note);
    await expect(getCheckoutButton(page)).toBeEnabled();
    const before = await getTotal(page).textContent();
    await chooseQuantity(page, 0, 3);
    await expect(page.getByText('Your cart has been updated')).toBeVisible();
    await expect(getTotal(page)).not.toHaveText(before ?? '');
    await page.getByRole('checkbox', { name: /^WELCOME15/ }).click();
    await expect(page.getByText('WELCOME15 applied.').filter({ visible: true }).first()).toBeVisible();
    await saveScreenshot(page, place);
    await page.getByRole('checkbox', { name: /^WELCOME15/ }).click();
    await expect(page.getByText('WELCOME15 removed.').filter({ visible: true }).first()).toBeVisible();

    // The reason for a refusal stands above the cards. The shopper must see it, even after scrolling down.
    const card = page.getByRole('checkbox', { name: /^WELCOME15/ });
    await card.evaluate((element) => element.scrollIntoView());
    await expect(page.getByTestId('Cart.PromoSectionTitle.ID')).not.toBeInViewport();
    await new Phone(backEnd).control({ next: { route: 'POST *vouchers*', status: 400, body: {} } });
    await waitUntilButtonsRespond();
    await card.click();
    await expect(page.getByTestId('Cart.PromoBannerMessage.0.ID')).toBeInViewport({ ratio: 1 });
    await getCheckoutButton(page).click();
    const cross = page.getByTestId('PopUpModal.CloseButton.ID');
    await cross.click();
    await expect(cross).toBeHidden();
    await page.getByTestId('Cart.RemoveProductFromCartIcon.0.ID').click();
    await page.getByTestId('PopUpModal.ConfirmButton.ID').click();
    await expect(getCheckoutButton(page)).toBeHidden();
    await saveScreenshot(page, `${place}-empty`);
    // In Europe, the bag closes when it is empty. In India, it stays open and has a button that leads to the shop.
    const shopButton = page.getByRole('button', { name: 'shop men' });
    if (env === 'merak_local') await shopButton.click();
    await expect(shopButton).toBeHidden();
    // Until the member has a bag in this country, requests for it fail with 400, and the browser logs an error.
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
  });

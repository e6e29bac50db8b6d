import type { Page } from '@playwright/test';
import { Catalogue } from '../backend/catalogue/catalogue.ts';
import type { Garment } from '../backend/catalogue/productLines.ts';
import { items } from '../backend/catalogue/styles.ts';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { findStore } from '../backend/stores/stores.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import { takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareGuest, prepareMember, waitUntilButtonsRespond } from './visitors.ts';

const openProduct = (page: Page, code: string) =>
  page.goto(`/?env=vka_local&link=${encodeURIComponent(`vell://app/shop/product/${code}`)}`);

const toPc9 = (size: string) => size.slice(0, 9);
const getAddToBagButton = (page: Page) =>
  page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true });
const getSizeError = (page: Page) => page.getByTestId('ProductDisplay.ProductSelectSizeErrorMessage.ID');

const saveScreenshot = (page: Page, name: string) => takeScreenshot(page, `product-${name}`);

type Entry = { product: { code: string }; quantity: number; deliveryPointOfService?: { storeId: string } };

/** Returns everything that the app has added to the bag: the code, the quantity and, for a pickup, the store. */
async function getAddedEntries(backEnd: BackEnd) {
  const { log } = await new Phone(backEnd).control({});
  return log
    .filter(({ method, path, status }) => method === 'POST' && path.endsWith('/entries') && status < 300)
    .map(({ body }) => body as Entry)
    .map(({ product, quantity, deliveryPointOfService: store }) => [
      product.code,
      quantity,
      ...(store ? [store.storeId] : []),
    ]);
}

/** Returns a size that is out of stock, of a product that has other sizes. */
function findSoldOutSize(garment: Garment) {
  const catalogue = new Catalogue();
  const soldOutSize = items
    .filter(({ style }) => style.line.garment === garment && style.saleState === 'normal')
    .filter(({ variants }) => variants[0] && catalogue.stockOnline(variants[0]) > 0)
    .flatMap(({ variants }) => variants)
    .find((variant) => catalogue.stockOnline(variant) === 0);
  if (!soldOutSize) throw new Error(`Every ${garment} is in stock`);
  return soldOutSize;
}

/**
 * Chooses a size. Once the app has loaded the stock, the name of a sold-out size ends with "Sold Out", so this looks
 * for both names.
 */
const chooseSize = (page: Page, label: string) => {
  const size = (name: string) => page.getByRole('radio', { name, exact: true });
  return size(`select ${label}`)
    .or(size(`select ${label}, Sold Out`))
    .click();
};

test('jeans are chosen by waist and length, and two quick taps add one pair', async ({ page, backEnd }) => {
  const jeans = findInStock('trousers');
  const [waist, length] = [jeans.slice(10, 12), jeans.slice(12)];
  await prepareGuest(page);
  await openProduct(page, toPc9(jeans));
  await expect(page.getByTestId('ProductDisplay.ProductTitle.ID')).toBeVisible();
  await saveScreenshot(page, 'jeans');

  await getAddToBagButton(page).click();
  await expect(page.getByText('Select a waist size before adding to bag.')).toBeInViewport();
  await page.getByTestId(`ProductDisplay.WaistOptions.${waist}.ID`).click();
  await expect(page.getByText('Select a length size before adding to bag.')).toBeVisible();
  await page.getByTestId(`ProductDisplay.LengthOptions.${length}.ID`).click();
  await expect(page.getByText('In Stock to ship')).toBeVisible();
  await saveScreenshot(page, 'jeans-chosen');

  await getAddToBagButton(page).dblclick();
  await expect(page.getByText('Item Added to Bag for Ship')).toBeVisible();
  expect(await getAddedEntries(backEnd)).toEqual([[jeans, 1]]);
  const bag = page.getByRole('tab', { name: /bag/i });
  await expect(bag).toContainText('1');
  await page.reload();
  await expect(bag).toContainText('1');
});

test('a shirt goes into the bag in the chosen size and quantity', async ({ page, backEnd }) => {
  const shirt = findInStock('shirt');
  await prepareGuest(page);
  await openProduct(page, toPc9(shirt));
  await chooseSize(page, shirt.slice(10));
  await page.getByTestId('ProductDisplay.ProductQuantitySelector.ID').click();
  await page.getByTestId('QuantitySelection.Options.1.ID').click();
  await expect(page.getByText('QTY 2')).toBeVisible();
  await getAddToBagButton(page).click();
  await expect(page.getByText('Item Added to Bag for Ship')).toBeVisible();
  expect(await getAddedEntries(backEnd)).toEqual([[shirt, 2]]);
});

test('a product with only one size needs no choice of size, and cannot exceed its maximum quantity', async ({
  page,
  backEnd,
}) => {
  const cap = findInStock('cap');
  await prepareGuest(page);
  await openProduct(page, toPc9(cap));
  await page.getByTestId('ProductDisplay.ProductQuantitySelector.ID').click();
  await page.getByTestId('QuantitySelection.Options.5.ID').click();
  await expect(page.getByText('QTY 6')).toBeVisible();
  await getAddToBagButton(page).click();
  await expect(page.getByText('You’ve reached the maximum quantity of 6')).toBeVisible();
  await getAddToBagButton(page).click();
  expect(await getAddedEntries(backEnd)).toEqual([[cap, 6]]);
  await saveScreenshot(page, 'limit');
});

test("a size that only the shopper's store has can be picked up there", async ({ page, backEnd }) => {
  const store = findStore('1101');
  const catalogue = new Catalogue();
  const shirt = items
    .filter(({ style }) => style.line.garment === 'shirt' && style.saleState === 'normal')
    .flatMap(({ variants }) => variants)
    .find((variant) => catalogue.stockInStore(variant, '1101') > 0 && catalogue.stockOnline(variant) === 0);
  // A Wednesday at noon, when the store is open.
  await page.clock.install({ time: new Date('2027-03-03T12:00:00') });
  await prepareMember(page, backEnd);
  await page.route('**/preferredStore', (route) => route.fulfill({ json: store }));
  await openProduct(page, shirt?.item.code ?? '');
  await chooseSize(page, shirt?.size.label ?? '');
  await expect(getAddToBagButton(page)).toHaveText('NOTIFY ME IF IN STOCK');
  await page.getByTestId('ProductDisplay.ProductPickupInStoreRadioButton.ID').click();
  await expect(page.getByText('For Pickup today, order before 6 PM')).toBeVisible();
  await saveScreenshot(page, 'pickup');
  await getAddToBagButton(page).click();
  await expect(page.getByText('Item Added to Bag for Pickup')).toBeVisible();
  expect(await getAddedEntries(backEnd)).toEqual([[shirt?.code, 1, '1101']]);
});

test('a gift card goes into the bag with the chosen amount', async ({ page, backEnd }) => {
  const card = findInStock('card');
  await prepareGuest(page);
  await openProduct(page, toPc9(card));
  await chooseSize(page, '$50');
  await getAddToBagButton(page).click();
  await expect(page.getByText('Item Added to Bag for Ship')).toBeVisible();
  expect(await getAddedEntries(backEnd)).toEqual([[`${toPc9(card)}0050`, 1]]);
});

test('a member can ask for a notification when a sold-out size is back', async ({ page, backEnd }) => {
  const { item, size } = findSoldOutSize('shirt');
  await prepareMember(page, backEnd);
  await openProduct(page, item.code);
  await chooseSize(page, `${size.label}, Sold Out`);
  await expect(page.getByText('Out of Stock to ship. Get notified when it’s back.')).toBeVisible();
  await expect(getAddToBagButton(page)).toHaveText('NOTIFY ME IF IN STOCK');
  await saveScreenshot(page, 'sold-out');
  await getAddToBagButton(page).click();
  await expect(getAddToBagButton(page)).toHaveText("WE'LL NOTIFY YOU WHEN IN STOCK");
  expect(await getAddedEntries(backEnd)).toEqual([]);
});

test('if the connection breaks, the app says so and never adds a product twice', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  const cap = findInStock('cap');
  await prepareGuest(page);
  await openProduct(page, toPc9(cap));
  await expect(getAddToBagButton(page)).toHaveText('ADD TO BAG');

  // The request never reaches the back end. The app finds that out by reading the bag.
  await page.route('**/entries?**', (route) => route.abort());
  await getAddToBagButton(page).click();
  await expect(page.getByText('Please check your Internet connection and try again.')).toBeVisible();
  await saveScreenshot(page, 'offline');
  await page.getByRole('button', { name: 'continue' }).click();
  expect(await getAddedEntries(backEnd)).toEqual([]);
  await page.unroute('**/entries?**');

  // The request reaches the back end, but the answer is lost.
  await page.route('**/entries?**', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await waitUntilButtonsRespond();
  await getAddToBagButton(page).click();
  await expect(page.getByText('Item Added to Bag for Ship')).toBeVisible();
  expect(await getAddedEntries(backEnd)).toEqual([[cap, 1]]);
  // The browser logs an error for each interrupted request.
  expect(consoleErrors.splice(0).every((error) => error.includes('net::ERR'))).toBe(true);
});

test('if the bag was filled on another device, the maximum quantity still holds, and the app does not say that it added a product', async ({
  page,
  backEnd,
}) => {
  const cap = findInStock('cap');
  await prepareMember(page, backEnd);
  await openProduct(page, toPc9(cap));
  const atHome = new Phone(backEnd);
  // Waits until the app has read the bag. The other device changes it afterwards.
  const isBagRequest = ({ path, query, status }: { path: string; query: string; status: number }) =>
    path.endsWith('/carts/current') && query.includes('fields=FULL') && status === 200;
  await expect.poll(async () => (await atHome.control({})).log.some(isBagRequest)).toBe(true);
  await expect(getAddToBagButton(page)).toHaveText('ADD TO BAG');
  await atHome.signIn(signIns.regular);
  await atHome.sendToShop('POST', '/carts/current/entries', { body: { product: { code: cap }, quantity: 6 } });

  await getAddToBagButton(page).click();
  await expect(getSizeError(page)).toHaveText("You've exceeded the maximum quantity for this item in this size");
  await expect(page.getByText(/Item Added/)).toBeHidden();
  await expect(page.getByText('You’ve reached the maximum quantity of 6')).toBeVisible();
});

test('after a member has saved another size as "My Size", that size goes into the bag', async ({ page, backEnd }) => {
  const catalogue = new Catalogue();
  const [opened, saved] =
    items
      .filter(({ style }) => style.line.garment === 'shirt' && style.saleState === 'normal')
      .map(({ variants }) => variants.filter((variant) => catalogue.stockOnline(variant) > 0))
      .find(({ length }) => length > 1) ?? [];
  await prepareMember(page, backEnd);
  await openProduct(page, opened?.code ?? '');
  await chooseSize(page, saved?.size.label ?? '');
  await page.getByTestId('ProductDisplay.SaveOrEditMySize.ID').click();
  await expect(page.getByText(`My Size: ${saved?.size.label}`)).toBeVisible();
  await getAddToBagButton(page).click();
  await expect(page.getByText('Item Added to Bag for Ship')).toBeVisible();
  expect(await getAddedEntries(backEnd)).toEqual([[saved?.code, 1]]);
});

test('the page of a removed product only has a message, and the page of a sold-out one lacks only the button', async ({
  page,
  consoleErrors,
}) => {
  await prepareGuest(page);
  await openProduct(page, '999999999');
  await expect(page.getByText('NO LONGER AVAILABLE')).toBeVisible();
  await saveScreenshot(page, 'gone');
  expect(consoleErrors.splice(0)).toContainEqual(expect.stringContaining('404'));

  const ended = items.find(({ style }) => style.saleState === 'soldOut');
  await openProduct(page, ended?.code ?? '');
  await expect(page.getByText('Sold Out').last()).toBeVisible();
  await expect(page.getByText('How it Fits')).toBeVisible();
  await expect(getAddToBagButton(page)).toBeHidden();
});

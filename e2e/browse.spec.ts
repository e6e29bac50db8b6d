import type { Page } from '@playwright/test';
import { expect, test } from './test.ts';
import { prepareGuest } from './visitors.ts';

test.beforeEach(({ page }) => prepareGuest(page));

const openProductList = (page: Page, path: string) =>
  page.goto(`/?env=vka_local&link=${encodeURIComponent(`vell://app/shop/products/${path}`)}`);

const expectTitle = (page: Page, name: RegExp) => expect(page.getByRole('heading', { name })).toBeVisible();
const readPrices = (page: Page) =>
  page
    .getByTestId('PriceContainer.ProductPrice.0.ID')
    .filter({ hasText: /^\$[\d.]+$/ })
    .allInnerTexts()
    .then((texts) => texts.map((text) => Number(text.slice(1))));

/** Returns the scroll position of the product grid: the largest one among all tall elements. */
const getScrollPosition = (page: Page) =>
  page.evaluate(() => {
    const lists = [...document.querySelectorAll('*')].filter(({ clientHeight }) => clientHeight > 400);
    return Math.max(...lists.map(({ scrollTop }) => scrollTop));
  });

async function scrollBy(page: Page, distance: number) {
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, distance);
}

const scrollPast = (page: Page, place: number) =>
  expect
    .poll(
      async () => {
        await scrollBy(page, 300);
        return getScrollPosition(page);
      },
      { timeout: 20_000 },
    )
    .toBeGreaterThan(place);

/** Resolves to the scroll position once scrolling has ended. */
async function waitForScrollEnd(page: Page) {
  let place = -1;
  const getScrolledDistance = async () => {
    const before = place;
    place = await getScrollPosition(page);
    return place - before;
  };
  await expect.poll(getScrolledDistance).toBe(0);
  return place;
}

test('going back from a product returns to the same place in the filtered and sorted list', async ({ page }) => {
  await page.goto('/?env=vka_local');
  await page.getByRole('menuitem', { name: 'Jeans', exact: true }).click();
  await page.getByRole('menuitem', { name: 'All Jeans' }).click();
  await expectTitle(page, /^All Jeans \(40\)$/i);
  await page.screenshot({ path: 'screenshots/list.png' });

  await page.getByRole('button', { name: 'Filter products' }).click();
  await page.getByRole('button', { name: 'Color' }).click();
  await page.getByRole('checkbox', { name: 'Blue' }).click();
  await expectTitle(page, /^Filter \(1\)$/i);
  await page.screenshot({ path: 'screenshots/list-filter.png' });
  await page.getByRole('button', { name: 'show 28' }).click();
  await expectTitle(page, /^All Jeans \(28\)$/i);

  await page.getByRole('button', { name: 'Sort products' }).click();
  await page.getByRole('radio', { name: 'Price: Low to High' }).click();
  await expect(page.getByTestId('ProductList.SortButton.ID')).toHaveText('Sort by: Price: Low to High');
  const prices = await readPrices(page);
  expect(prices.length).toBeGreaterThan(3);
  expect(prices).toEqual(prices.toSorted((a, b) => a - b));

  // Scrolls past the end of the first page, which loads the second one.
  await scrollPast(page, 1500);
  const place = await waitForScrollEnd(page);
  await page.mouse.click(100, 500);
  await expect(page).toHaveURL(/#ProductDisplayScreen$/);
  await page.goBack();
  await expect(page).toHaveURL(/#ProductListScreen$/);
  await expectTitle(page, /^All Jeans \(28\)$/i);
  await expect(page.getByRole('button', { name: 'Remove Blue' })).toBeVisible();
  expect(await getScrollPosition(page)).toBe(place);
});

test('a tap on the dots over a product picture opens the product', async ({ page }) => {
  await openProductList(page, 'men_jeans?headerTitle=Jeans');
  // `force` taps even though the dots let taps through to the picture.
  await page.getByTestId('ProductDisplay.PageIndicator.ID').first().click({ force: true });
  await expect(page).toHaveURL(/#ProductDisplayScreen$/);
});

test('a search with a misspelt word finds the right products', async ({ page }) => {
  await page.goto('/?env=vka_local');
  await page.getByRole('link', { name: 'Search products' }).click();
  const field = page.getByRole('searchbox');
  await expect(field).toBeFocused();
  await expect(page.getByText('TOP SEARCHES')).toBeVisible();
  await page.screenshot({ path: 'screenshots/search.png' });
  await field.fill('jakcet');
  await field.press('Enter');
  await expectTitle(page, /^jakcet \([1-9]\d*\)$/i);
  await expect(page.getByRole('link', { name: /jacket/i }).first()).toBeVisible();
});

test('if a filter matches nothing, the list says so and offers to clear it', async ({ page }) => {
  await openProductList(page, 'men_jeans?headerTitle=Jeans&facets=:relevance:color:Ultraviolet');
  await expect(page.getByRole('heading', { name: 'WE COULD NOT FIND ANYTHING FOR "Jeans"' })).toBeVisible();
  await page.screenshot({ path: 'screenshots/list-empty.png' });
  await page.getByRole('button', { name: 'clear all' }).click();
  await expectTitle(page, /^Jeans \(40\)$/i);
});

test('a link with a filter but no category opens its products, and the keyboard stays closed', async ({ page }) => {
  await openProductList(page, '?headerTitle=New%20Blues&facets=:relevance:color:Blue');
  await expectTitle(page, /^New Blues \([1-9]\d*\)$/i);
  const field = page.getByRole('searchbox');
  await expect(field).toHaveValue('');
  await expect(field).not.toBeFocused();
});

test('on a slow connection, no change of the filters is lost', async ({ page }) => {
  await openProductList(page, 'men_jeans?headerTitle=Jeans&facets=:relevance:color:Blue:color:Black');
  const black = page.getByRole('button', { name: 'Remove Black' });
  await expect(black).toBeVisible();
  let answer = () => {};
  const isAnswered = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/categories/*/products?*', (route) => isAnswered.then(() => route.continue()));
  await black.click();
  await page.getByRole('button', { name: 'Filter products' }).click();
  await page.getByRole('button', { name: 'Color' }).click();
  await page.getByRole('checkbox', { name: 'Grey' }).check();
  await page.getByRole('checkbox', { name: 'White' }).check();
  answer();
  await page.getByRole('button', { name: /^show \d+$/ }).click();
  await expect(black).toBeHidden();
  for (const name of ['Blue', 'Grey', 'White'])
    await expect(page.getByRole('button', { name: `Remove ${name}` })).toBeVisible();
});

test('if the next page of a list cannot be loaded offline, the error popup opens, and scrolling down again loads the page', async ({
  page,
  context,
  consoleErrors,
}) => {
  await openProductList(page, 'men_jeans?headerTitle=Jeans');
  await expectTitle(page, /^Jeans \(40\)$/i);
  const message = page.getByText('Please check your Internet connection and try again.');
  // A list that is still sliding in opens no popup. This waits until it has stopped.
  await page.getByRole('button', { name: 'Filter products' }).click({ trial: true });
  await context.setOffline(true);
  await scrollBy(page, 1000);
  await expect(message).toBeVisible();
  await page.screenshot({ path: 'screenshots/list-offline.png' });

  await context.setOffline(false);
  await page.getByRole('button', { name: 'continue' }).click();
  await expect(message).toBeHidden();
  await scrollBy(page, -1000);
  await scrollPast(page, 1500);
  // The browser logs an error for each request that failed offline.
  expect(consoleErrors.splice(0).filter((text) => !text.includes('ERR_INTERNET_DISCONNECTED'))).toEqual([]);
});

test('product photos that failed to load appear once the connection is back', async ({ page, consoleErrors }) => {
  await page.route('**/pictures/**', (route) => route.abort());
  await openProductList(page, 'men_jeans?headerTitle=Jeans');
  await expectTitle(page, /^Jeans \(40\)$/i);
  const pictures = page.getByTestId(/^Search\.ProductImage/).locator('img');
  await expect.poll(() => consoleErrors.length).toBeGreaterThan(3);
  await expect(pictures).toHaveCount(0);
  await page.unroute('**/pictures/**');
  await expect(pictures).not.toHaveCount(0);
  expect(consoleErrors.splice(0).filter((text) => !text.includes('ERR_FAILED'))).toEqual([]);
});

test('in a wide window, the app has the size of a phone, and a menu still opens over its button', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 900 });
  await openProductList(page, 'men_jeans');
  const button = page.getByTestId('ProductList.SortButton.ID');
  const place = await button.boundingBox();
  await button.click();
  await expect(page.getByRole('radio').first()).toBeVisible();
  const menu = await page.getByRole('radiogroup').boundingBox();
  expect(menu?.x).toBeLessThan(place?.x ?? 0);
  expect(menu?.width).toBeLessThan(390);
  expect(Math.abs((menu?.y ?? 0) - (place?.y ?? 0))).toBeLessThan(20);
});

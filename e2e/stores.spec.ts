import type { Page } from '@playwright/test';
import { Catalogue } from '../backend/catalogue/catalogue.ts';
import { items } from '../backend/catalogue/range.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { expect, test } from './test.ts';
import { comeBackAsMember } from './visitors.ts';

const { ProductDisplay: product, SelectStore: list, SelectYourStore: search } = automationIds;

// Browsers report what a member does not have as errors of the page.
test.afterEach(({ consoleErrors }) => {
  expect(consoleErrors.splice(0).filter((text) => !/status of 40[04]/.test(text))).toEqual([]);
});

const open = (page: Page, path: string, more = '') =>
  page.goto(`/?env=vka_local&link=${encodeURIComponent(`vell://app${path}`)}${more}`);
const picture = (page: Page, name: string) => page.screenshot({ path: `screenshots/stores-${name}.png`, scale: 'css' });

const catalogue = new Catalogue();
/** A shirt that the store has in one of its sizes. */
function shirtIn(store: string) {
  const shirt = items
    .filter(({ style }) => style.line.garment === 'shirt' && style.sale === 'normal')
    .flatMap(({ variants }) => variants)
    .find((variant) => catalogue.stockInStore(variant, store) > 4);
  if (!shirt) throw new Error(`Store ${store} has no shirts`);
  return shirt;
}

test('a store is chosen for a product, by the name of a town', async ({ page, backEnd }) => {
  const shirt = shirtIn('1101');
  await comeBackAsMember(page, backEnd);
  await open(page, `/shop/product/${shirt.item.code}`, '&location=denied');
  await page.getByRole('combobox', { name: `select ${shirt.size.label}`, exact: true }).click();
  await page.getByTestId(list.SelectYourStoreLink).click();
  await picture(page, 'search');
  await page.getByTestId(search.SearchYourStore).fill('San');
  await picture(page, 'suggestions');
  await page.getByRole('button', { name: 'San Francisco, CA' }).click();
  await page.getByTestId(search.SearchButton).click();
  await expect(page.getByText('Vell’s Market Street')).toBeVisible();
  await picture(page, 'list');
  await page.getByRole('radio', { name: /Market Street/ }).click();
  await page.getByTestId(search.ChangeToThisStoreButton).click();
  await expect(page.getByTestId(product.StoreName)).toHaveText('Vell’s Market Street');
  await picture(page, 'chosen');
});

test('Europe: stores around the phone or a town, one of which becomes the own', async ({ page, backEnd }) => {
  await comeBackAsMember(page, backEnd);
  await page.goto('/?env=vke_local&locale=en-GB&location=denied&link=vell%3A%2F%2Fapp%2FfindMyStore');
  await page.getByRole('button', { name: 'Close' }).last().click();
  await picture(page, 'europe-refused');
  await page.getByTestId(search.SearchYourStore).fill('Lond');
  await page.getByRole('button', { name: /^London/ }).click();
  await expect(page.getByRole('link', { name: /Regent Street/ })).toBeVisible();
  await picture(page, 'europe');
  await page.getByRole('link', { name: /Regent Street/ }).click();
  await picture(page, 'europe-details');
  await page.getByRole('button', { name: 'set as my store' }).click();
  await expect(page.getByRole('button', { name: 'my store', exact: true })).toBeVisible();
});

import type { Page } from '@playwright/test';
import { Catalogue } from '../backend/catalogue/catalogue.ts';
import { items } from '../backend/catalogue/styles.ts';
import { signIns } from '../backend/members/seeds.ts';
import { Phone } from '../backend/testing.ts';
import type { Cart } from '../src/records/cart.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { expect, test } from './test.ts';
import { prepareMember } from './visitors.ts';

const {
  AccountSettingsScreen: settings,
  BottomTabs: tabs,
  NavigationBar: bar,
  NoSavedStore: noStore,
  ProductDisplay: product,
  ProfileScreen: profile,
  RemovePreferredStore: removal,
  SelectStore: list,
  SelectYourStore: search,
  SortFilter: filter,
  StoreDetails: details,
} = automationIds;

// The browser logs an error for each request for data that the member does not have.
test.afterEach(({ consoleErrors }) => {
  expect(consoleErrors.splice(0).filter((text) => !/status of 40[04]/.test(text))).toEqual([]);
});

const openAppWithLink = (page: Page, path: string, more = '') =>
  page.goto(`/?env=vka_local&link=${encodeURIComponent(`vell://app${path}`)}${more}`);
const saveScreenshot = (page: Page, name: string) =>
  page.screenshot({ path: `screenshots/stores-${name}.png`, scale: 'css' });

const catalogue = new Catalogue();
/** Returns a size of a shirt that the store has in stock. */
function findShirtInStore(store: string) {
  const shirt = items
    .filter(({ style }) => style.line.garment === 'shirt' && style.saleState === 'normal')
    .flatMap(({ variants }) => variants)
    .find((variant) => catalogue.stockInStore(variant, store) > 4);
  if (!shirt) throw new Error(`Store ${store} has no shirts`);
  return shirt;
}

const setPreferredStore = (phone: Phone, store: string) =>
  phone.sendRequest('PATCH', `/mule/vma/consumer/v1/vellUSSite/users/current/preferredStore/${store}`);

const getChosenStore = (page: Page) => page.getByTestId(product.StoreName);
const getConfirmButton = (page: Page) => page.getByTestId(search.ChangeToThisStoreButton);

test('a store chosen on the product page is the preferred store everywhere, until it is removed', async ({
  page,
  backEnd,
}) => {
  const shirt = findShirtInStore('1101');
  await prepareMember(page, backEnd);
  await openAppWithLink(page, `/shop/product/${shirt.item.code}`, '&location=denied');
  await page.getByRole('radio', { name: `select ${shirt.size.label}`, exact: true }).click();
  await page.getByTestId(list.SelectYourStoreLink).click();
  await page.getByTestId(search.SearchYourStore).fill('San');
  await saveScreenshot(page, 'search');
  await page.getByRole('button', { name: 'San Francisco, CA' }).click();
  await page.getByTestId(search.SearchButton).click();
  await page.getByRole('radio', { name: /Market Street/ }).click();
  await saveScreenshot(page, 'list');
  await getConfirmButton(page).click();
  await expect(getChosenStore(page)).toHaveText('Market Street');

  await getChosenStore(page).click();
  await expect(page.getByTestId(details.StockStatus)).toHaveText('IN STOCK');
  await expect(page.getByTestId(details.Distance)).toHaveCount(0);
  await saveScreenshot(page, 'details');
  await page.getByTestId(bar.BackButton).last().click();

  await page.getByTestId(tabs.Account).click();
  await page.getByTestId(profile.SettingsButton).click();
  await page.getByTestId(settings.PreferredPickupStore).click();
  await expect(page.getByTestId(details.RecommendedStoreName)).toHaveText('Market Street');
  await page.getByTestId(details.RemoveButton).click();
  await saveScreenshot(page, 'remove');
  await page.getByTestId(removal.RemoveButton).click();
  await expect(page.getByTestId(noStore.AddStoreButton)).toBeVisible();
  await saveScreenshot(page, 'none');
  await page.getByTestId(bar.CloseButton).last().click();
  await page.getByTestId(tabs.Shop).click();
  await expect(page.getByTestId(list.SelectYourStoreLink)).toBeVisible();
});

test('changing the store in the filter also changes it in the list and in the bag', async ({ page, backEnd }) => {
  const phone = new Phone(backEnd);
  await phone.signIn(signIns.regular);
  await phone.sendToShop('POST', '/carts');
  await setPreferredStore(phone, '1101');
  const body = {
    product: { code: findShirtInStore('1101').code },
    quantity: 1,
    deliveryPointOfService: { storeId: '1101' },
  };
  await phone.sendToShop('POST', '/carts/current/entries', { body });
  await prepareMember(page, backEnd);
  await openAppWithLink(page, '/shop/products/men_jeans?headerTitle=Jeans');
  await page.getByTestId(automationIds.Search.FilterButton).click();
  const store = page.getByTestId(filter.PickUpInStoreContainer);
  await page.getByTestId(filter.PickUpStoreCheckBox).click();
  await expect(store).toContainText(/Market Street \(\d+\)/);
  await saveScreenshot(page, 'filter');

  await page.getByTestId(filter.ChangePickUpStorLink).click();
  await page.getByTestId(list.DistancePicker).click();
  await page.getByRole('combobox', { name: 'Distance' }).selectOption({ label: '50 mi' });
  await page.getByRole('button', { name: 'Done' }).click();
  await page.getByRole('radio', { name: /Valley Fair/ }).click();
  await getConfirmButton(page).click();
  await saveScreenshot(page, 'change');
  await page.getByTestId(search.ChangeStoreButton).click();
  await expect(store).toContainText(/Valley Fair \(\d+\)/);
  const { body: bag } = await phone.sendToShop<Cart>('GET', '/carts/current');
  expect(bag.entries?.map(({ deliveryPointOfService }) => deliveryPointOfService?.name)).toEqual(['1102']);

  await page.getByTestId(automationIds.Filter.ShowButton).click();
  await saveScreenshot(page, 'filtered');
  await page.getByTestId(tabs.Bag).click();
  await page.getByRole('link', { name: /Valley Fair/ }).click();
  await expect(page.getByTestId(details.RecommendedStoreName)).toHaveText('Valley Fair');
  await saveScreenshot(page, 'from-bag');
});

test('Europe: the app lists nearby stores, and one can become the preferred store', async ({ page, backEnd }) => {
  await prepareMember(page, backEnd);
  await page.goto('/?env=vke_local&locale=en-GB&location=granted&link=vell%3A%2F%2Fapp%2FfindMyStore');
  await expect(page.getByRole('link', { name: /Regent Street/ })).toBeVisible();
  await saveScreenshot(page, 'europe');
  await page.getByRole('link', { name: /Regent Street/ }).click();
  await saveScreenshot(page, 'europe-details');
  await page.getByRole('button', { name: 'set as my store' }).click();
  await expect(page.getByRole('button', { name: 'my store', exact: true })).toBeVisible();
});

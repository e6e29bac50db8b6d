import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareMember, prepareSession } from './visitors.ts';

const { BottomTabs: tabs, FavoritesScreen: ids, LoginScreen: login } = automationIds;

const saveScreenshot = (page: Page, name: string) => takeScreenshot(page, `favourites-${name}`);

const shops = [
  { place: 'Austin', env: 'vka_local', locale: 'en-US', price: /^\$\d/ },
  { place: 'London', env: 'vke_local', locale: 'en-GB', price: /^£\d/ },
  { place: 'Bengaluru', env: 'merak_local', locale: 'en-IN', price: /^₹/ },
];

for (const { place, env, locale, price } of shops)
  test(`${place}: a favourite goes into the bag in its saved size or in a size chosen now, and can be removed`, async ({
    page,
    backEnd,
    consoleErrors,
  }) => {
    // The first 9 digits are the code of a colour without a size, so this favourite has no saved size.
    const colour = findInStock('hoodie').slice(0, 9);
    const phone = new Phone(backEnd);
    await phone.signIn(signIns.regular);
    await phone.sendRequest('POST', `/mule/vma/consumer/v1/vellUSSite/users/current/favorites/add/${colour}`);
    await prepareMember(page, backEnd);
    await page.goto(`/?env=${env}&locale=${locale}`);
    await page.getByTestId(tabs.Favorites).click();
    const count = page.getByTestId(ids.FavoriteItemCounter);
    await expect(count).toHaveText(/^\d+ items$/);
    const before = Number.parseInt((await count.textContent()) ?? '', 10);
    await expect(page.getByText(price).filter({ visible: true }).first()).toBeVisible();
    await saveScreenshot(page, place);

    const buttons = page.getByRole('button', { name: 'add to bag' });
    await buttons.nth(1).click();
    await expect(page.getByText(/^Item added to bag/)).toBeVisible();
    await buttons.first().click();
    await expect(page.getByRole('dialog', { name: 'add to bag' }).getByTestId('AddToBagProduct')).toBeVisible();
    await saveScreenshot(page, `${place}-size`);
    await page.keyboard.press('Escape');

    await page
      .getByRole('button', { name: /^Remove from favou?rites/ })
      .first()
      .click();
    await expect(count).toHaveText(`${before - 1} items`);
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
  });

test('if saving a favourite requires a new sign-in, it is saved afterwards, and the bag shows it', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  await prepareMember(page, backEnd);
  const link = encodeURIComponent('vell://app/shop/products/men_jeans?headerTitle=Jeans');
  await page.goto(`/?env=vka_local&link=${link}`);
  const heart = page.getByRole('button', { name: /^Add to favorites/ }).first();
  await expect(heart).toBeVisible();
  const name = (await heart.getAttribute('aria-label'))?.replace('Add to favorites, ', '') ?? '';
  await new Phone(backEnd).control({
    next: [
      { route: 'POST *favorites/add/*', expiredToken: true },
      { route: 'POST *oauth/token', status: 401, body: {} },
    ],
  });
  await heart.click();
  await page.getByTestId(login.EmailInput).last().fill(signIns.regular.uid);
  await page.getByTestId(login.PasswordInput).last().fill(signIns.regular.password);
  await page.keyboard.press('Enter');
  await expect(page.getByTestId(login.EmailInput)).toHaveCount(0);
  await expect(page.getByRole('button', { name: `Remove from favorites, ${name}` })).toBeVisible();

  await page.getByTestId(tabs.Bag).click();
  await expect(page.getByRole('heading', { name: 'YOUR FAVORITES' })).toBeVisible();
  await expect(page.getByRole('button', { name: `Remove from favorites, ${name}` }).first()).toBeVisible();
  await saveScreenshot(page, 'bag');
  await page.getByRole('link', { name: 'SEE ALL' }).click();
  await expect(page.getByTestId(ids.FavoriteItemCounter)).toBeVisible();
  expect(consoleErrors.splice(0).filter((error) => !/status of 40[01]/.test(error))).toEqual([]);
});

test('the bag shows a single favourite as large as one of two', async ({ page, backEnd }) => {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.newcomer)).body;
  const jacket = findInStock('jacket').slice(0, 9);
  await phone.sendRequest('POST', `/mule/vma/consumer/v1/vellUSSite/users/current/favorites/add/${jacket}`);
  await phone.sendToShop('POST', '/carts');
  await prepareSession(page, refresh_token, { uid: signIns.newcomer.uid });
  await page.goto('/?env=vka_local');
  await page.getByTestId(tabs.Bag).click();
  const picture = page.getByTestId('Recommendation.RecommendedItemImage.0.ID').filter({ visible: true });
  await expect(picture).toHaveCSS('width', '190px');
});

test('if the favourites cannot be loaded, the screen offers a retry instead of an empty list', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  await prepareMember(page, backEnd);
  const list = /\/favorites\?/;
  await page.route(list, (route) => route.abort());
  await page.goto('/?env=vka_local');
  await page.getByTestId(tabs.Favorites).click();
  const retry = page.getByRole('button', { name: 'Try again' });
  await expect(retry).toBeVisible();
  await expect(page.getByTestId(ids.NothingSavedYetText)).toHaveCount(0);
  await saveScreenshot(page, 'failed');
  await page.unroute(list);
  await retry.click();
  await expect(page.getByTestId(ids.FavoriteItemCounter)).toHaveText(/^[1-9]\d* items$/);
  await expect(retry).toBeHidden();
  expect(consoleErrors.splice(0).filter((error) => !error.includes('ERR_FAILED'))).toEqual([]);
});

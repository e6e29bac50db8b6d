import { takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareGuest } from './visitors.ts';

test.beforeEach(({ page }) => prepareGuest(page));

test('going back from a category returns to its menu, and then to the shop', async ({ page }) => {
  const entry = (name: string) => page.getByRole('menuitem', { name, exact: true });
  const back = page.getByRole('button', { name: 'Return to previous screen' });
  await page.goto('/?env=vka_local');
  await entry('Women').click();
  await expect(entry('Dresses')).toBeVisible();
  await takeScreenshot(page, 'shop');

  await entry('Jeans').press('Enter');
  await expect(page.getByRole('heading', { name: 'Jeans' })).toBeVisible();
  await entry('Valencia Straight').click();
  await expect(page.getByRole('heading', { name: /^Valencia Straight/i })).toBeVisible();
  await expect(page.getByText('Valencia Straight Jeans').filter({ visible: true }).first()).toBeVisible();

  await back.click();
  await expect(entry('Valencia Straight')).toBeVisible();
  await page.screenshot({ path: 'screenshots/shop-menu.png', scale: 'css' });
  await back.click();
  await expect(entry('Dresses')).toBeVisible();

  // The app remembers the chosen department after a reload.
  await page.reload();
  await expect(entry('Dresses')).toBeVisible();
});

test('if the shop’s menus cannot be loaded, the shopper can try again', async ({ page, consoleErrors }) => {
  const navigation = /content_type=vma_navigation_v1/;
  await page.route(navigation, (route) => route.fulfill({ status: 503 }));
  await page.goto('/?env=vka_local');
  const retry = page.getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  await page.unroute(navigation);
  await retry.click();
  await expect(page.getByRole('menuitem', { name: 'Jeans', exact: true })).toBeVisible();
  // The browser logs an error for the failed request.
  expect(consoleErrors.splice(0)).toEqual([expect.stringContaining('503')]);
});

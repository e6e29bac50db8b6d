import { expect, test } from './test.ts';

// Pictures are drawn when they are first asked for.
test.describe.configure({ timeout: 90_000 });

// Somebody who has answered the questions of the first start.
test.beforeEach(({ page }) =>
  page.addInitScript(() => {
    for (const question of ['push_permission', 'location_permission', '@app_tracking_transparency'])
      localStorage.setItem(question, 'false');
  }),
);

test('from the shop through a menu to a category, and back to where one was', async ({ page }) => {
  const entry = (name: string) => page.getByRole('menuitem', { name, exact: true });
  const back = page.getByRole('button', { name: 'Return to previous screen' });
  await page.goto('/?env=vka_local');
  await entry('Women').click();
  await expect(entry('Dresses')).toBeVisible();
  await page.waitForFunction('[...document.images].every(({ complete }) => complete)');
  await page.screenshot({ path: 'screenshots/shop.png', scale: 'css' });

  await entry('Jeans').press('Enter');
  await expect(page.getByRole('heading', { name: 'Jeans' })).toBeVisible();
  await entry('Valencia Straight').click();
  await expect(page.getByRole('heading', { name: /^Valencia Straight/i })).toBeVisible();
  await expect(page.getByText('Valencia Straight Jeans').first()).toBeVisible();

  await back.click();
  await expect(entry('Valencia Straight')).toBeVisible();
  await page.screenshot({ path: 'screenshots/shop-menu.png', scale: 'css' });
  await back.click();
  await expect(entry('Dresses')).toBeVisible();

  // The department is remembered.
  await page.reload();
  await expect(entry('Dresses')).toBeVisible();
});

test('the shop says when its menus cannot be loaded, and tries again', async ({ page, consoleErrors }) => {
  const navigation = /content_type=vma_navigation_v1/;
  await page.route(navigation, (route) => route.fulfill({ status: 503 }));
  await page.goto('/?env=vka_local');
  const retry = page.getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  await page.unroute(navigation);
  await retry.click();
  await expect(page.getByRole('menuitem', { name: 'Jeans', exact: true })).toBeVisible();
  // The browser reports the refused call by itself.
  expect(consoleErrors.splice(0)).toEqual([expect.stringContaining('503')]);
});

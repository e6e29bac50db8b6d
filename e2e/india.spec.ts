import { expect, test } from './test.ts';
import { prepareGuest } from './visitors.ts';

test('a new member in India gets into the shop', async ({ page }) => {
  await prepareGuest(page);
  await page.goto('/?env=merak_local');
  const join = page.getByRole('button', { name: 'JOIN NOW' });
  await join.click();
  await page.getByLabel('First Name').fill('Priya');
  await page.getByLabel('Phone').fill('9876543210');
  await page.getByLabel('Email').fill('priya@example.com');
  await page.getByLabel('Password').first().fill('Cotton-2026');
  await page.getByLabel('Birthday').fill('25122000');
  await page.screenshot({ path: 'screenshots/india-join.png' });
  await join.last().click();
  await expect(page.getByText('Welcome, Priya!')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Shop', includeHidden: true })).toHaveCount(1);
});

import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import { Phone } from '../backend/testing.ts';
import { expect, test } from './test.ts';
import { prepareGuest } from './visitors.ts';

/** Returns the app's whole Redux state, as the developer menu shows it, and the browser's storage. */
async function readAllData(page: Page) {
  await page.getByRole('button', { name: 'development menu' }).click();
  await page.getByRole('button', { name: 'VellsDevMenuScreen' }).click();
  await page.getByRole('button', { name: 'Redux Store' }).click();
  const reduxState = await page.getByText('"appGlobal"').innerText();
  return reduxState + (await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }])));
}

test.beforeEach(async ({ page }) => {
  await prepareGuest(page);
  await page.goto('/?env=vka_local');
  await page.getByRole('tab', { name: 'Profile' }).click();
});

test('after a sign-in and a log-out, the app has no personal data left', async ({ page, backEnd }) => {
  // Creates a bag, because the browser would report an error for a member without one.
  const phone = new Phone(backEnd);
  await phone.signIn(signIns.regular);
  await phone.sendToShop('POST', '/carts');

  const email = page.getByRole('textbox', { name: /^email/i });
  await email.fill(signIns.regular.uid);
  await page.getByRole('textbox', { name: /^password/i }).fill(signIns.regular.password);
  await page.screenshot({ path: 'screenshots/profile-guest.png' });
  await page.getByRole('button', { name: 'log in' }).click();
  await expect(page.getByText('Sam Rivera')).toBeVisible();
  await page.screenshot({ path: 'screenshots/profile.png' });

  await page.getByRole('button', { name: 'settings' }).click();
  await page.getByRole('button', { name: 'log out' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'log out' }).click();
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await expect(email).toHaveValue('');
  expect(await readAllData(page)).not.toMatch(/sam@example\.com|Rivera|Larkspur/);
});

test('a guest can use the settings with the keyboard', async ({ page }) => {
  await page.getByRole('button', { name: 'settings' }).press('Enter');
  const management = page.getByRole('link', { name: /^ACCOUNT MANAGEMENT/ });
  await expect(management).toBeVisible();
  await expect(page.getByRole('button', { name: 'log out' })).toHaveCount(0);
  await page.screenshot({ path: 'screenshots/settings-guest.png' });
  await management.press('Enter');
  await expect(page.getByRole('heading', { name: 'ACCOUNT MANAGEMENT' })).toBeVisible();
  await page.getByRole('button', { name: 'Return to previous screen' }).press('Enter');
  await expect(management).toBeFocused();
});

test('closing the form for new members returns to the sign-in', async ({ page }) => {
  await page.getByRole('button', { name: 'join now' }).click();
  await page.getByRole('textbox', { name: /^first name/i }).fill('Sam');
  await page.getByRole('button', { name: 'Close current screen' }).click();
  await expect(page).toHaveURL(/#ProfileScreen$/);
});

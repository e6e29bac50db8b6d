import type { Page } from '@playwright/test';
import { expect, test } from './test.ts';
import { prepareGuest, prepareMember, prepareSession } from './visitors.ts';

const getShopTab = (page: Page) => page.getByRole('tab', { name: 'Shop' });
const connectionMessage = 'Please check your Internet connection and try again.';

test('the first start of the app opens the welcome screen', async ({ page }) => {
  await page.goto('/?env=vka_local');
  await expect(page.getByText('For the best Vell')).toBeVisible();
  await page.screenshot({ path: 'screenshots/start-first.png' });
});

test('the shop opens even if the phone cannot store anything', async ({ page }) => {
  await prepareGuest(page);
  await page.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('The store is full', 'QuotaExceededError');
    };
  });
  await page.goto('/?env=vka_local');
  await expect(page.getByText('Jeans', { exact: true })).toBeVisible();
});

test('a returning guest gets to the shop at once', async ({ page }) => {
  await prepareGuest(page);
  await page.goto('/?env=vka_local');
  await expect(getShopTab(page)).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByText('Jeans', { exact: true })).toBeVisible();
  await page.screenshot({ path: 'screenshots/start-guest.png' });
});

test('a returning member is still signed in', async ({ page, backEnd }) => {
  await prepareMember(page, backEnd);
  const member = page.waitForResponse(/users\/current\?/);
  await page.goto('/?env=vka_local');
  expect((await member).status()).toBe(200);
  await expect(getShopTab(page)).toBeVisible();
});

test('the editions don’t share data in the same browser', async ({ page, backEnd }) => {
  await prepareMember(page, backEnd);
  await page.goto('/?env=vka_local');
  await expect(getShopTab(page)).toBeVisible();
  await page.goto('/?env=vke_local');
  await expect(page.getByRole('button', { name: 'Join now' })).toBeVisible();
  const member = page.waitForResponse(/users\/current\?/);
  await page.goto('/?env=vka_local');
  expect((await member).status()).toBe(200);
  await expect(getShopTab(page)).toBeVisible();
});

test('without a connection, the app shows a message when it starts, and the shopper can try again', async ({
  page,
  consoleErrors,
}) => {
  await prepareGuest(page);
  await page.route('**/vma/**', (route) => route.abort());
  await page.goto('/?env=vka_local');
  const tryAgain = page.getByRole('button', { name: 'Continue' });
  await expect(page.getByText(connectionMessage)).toBeVisible();
  await page.screenshot({ path: 'screenshots/start-offline.png' });

  // There is still no connection, so the message appears again.
  const secondTry = page.waitForRequest(/\/vma\//);
  await tryAgain.click();
  await secondTry;
  await expect(page.getByText(connectionMessage)).toBeVisible();

  await page.unroute('**/vma/**');
  await tryAgain.click();
  await expect(getShopTab(page)).toBeVisible();
  // The browser logs an error for each request without an answer.
  expect(consoleErrors.splice(0).filter((text) => !text.includes('net::ERR_FAILED'))).toEqual([]);
});

test('a member without a connection stays signed in', async ({ page, backEnd, consoleErrors }) => {
  await prepareMember(page, backEnd);
  await page.route('**/vma/**', (route) => route.abort());
  await page.goto('/?env=vka_local');
  await expect(page.getByText(connectionMessage)).toBeVisible();
  await page.unroute('**/vma/**');
  const member = page.waitForResponse(/users\/current\?/);
  await page.getByRole('button', { name: 'Continue' }).click();
  expect((await member).status()).toBe(200);
  consoleErrors.splice(0);
});

test('if the session has expired, the app asks the member to sign in when it starts', async ({
  page,
  consoleErrors,
}) => {
  await prepareSession(page, 'long gone');
  await page.goto('/?env=vka_local');
  await expect(page).toHaveURL(/#LoginScreen$/);
  await page.screenshot({ path: 'screenshots/start-expired.png' });
  await expect(getShopTab(page)).toHaveCount(0);
  // The back end has refused the old session, so the browser logs an error.
  expect(consoleErrors.splice(0)).toHaveLength(1);
});

test('a password reset link also works if the old session has expired', async ({ page, consoleErrors }) => {
  await prepareSession(page, 'long gone');
  await page.goto(`/?env=vka_local&os=ios&link=${encodeURIComponent('vell://app/pwreset?token=abc')}`);
  await expect(page).toHaveURL(/#ForgotPWChangePasswordScreen$/);
  consoleErrors.splice(0);
});

test('a member who declines to sign in again can use the shop as a guest', async ({ page, consoleErrors }) => {
  await prepareSession(page, 'long gone');
  await page.goto('/?env=vka_local');
  await expect(page).toHaveURL(/#LoginScreen$/);
  // The loading screen opens after a short delay. The test waits for this delay, and then checks that the loading
  // screen does not cover the shop.
  await page.waitForTimeout(500);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'confirm' }).click();
  await expect(getShopTab(page)).toBeVisible();
  await page.waitForTimeout(500);
  await expect(page.getByText('Jeans', { exact: true })).toBeVisible();
  consoleErrors.splice(0);
});

/**
 * Simulates which app versions the shop still accepts. Versions below `forced_version` must be upgraded, and those
 * below `soft_upgrade_version` may be.
 */
const setRequiredVersions = (page: Page, forced_version: string, soft_upgrade_version: string) =>
  page.route(/content_type=vma_maintenance_page_v1/, (route) =>
    route.fulfill({
      headers: { 'access-control-allow-origin': '*' },
      json: {
        entries: [
          {
            configuration: { forced_version, soft_upgrade_version },
            user_message: { headline_text: 'Time for an update', copy: 'This version no longer works with our shop.' },
          },
        ],
      },
    }),
  );

test('a version that is too old only shows the upgrade message', async ({ page }) => {
  await setRequiredVersions(page, '99.0.0', '99.0.0');
  await prepareGuest(page);
  await page.goto('/?env=vka_local');
  await expect(page.getByText('This version no longer works')).toBeVisible();
  await page.screenshot({ path: 'screenshots/start-upgrade.png' });
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Okay' }).click();
  expect(await page.evaluate(`stage.calls('links', 'open').map(({ args }) => args[0])`)).toEqual([
    expect.stringContaining('/app/id'),
  ]);
  await expect(page.getByText('This version no longer works')).toBeVisible();
});

test('an invitation to upgrade can be declined', async ({ page }) => {
  await setRequiredVersions(page, '1.0.0', '99.0.0');
  await page.goto('/?env=vke_local&locale=en-GB');
  await expect(page.getByText('Time for an update')).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('button', { name: 'Join now' })).toBeVisible();
  await expect(page.getByText('Time for an update')).toHaveCount(0);
  await page.screenshot({ path: 'screenshots/start-intro.png' });
});

test('a build without its settings shows an error, also after a restart, because the app remembers its environment', async ({
  page,
}) => {
  for (const address of ['/?env=merak_store', '/']) {
    await page.goto(address);
    await expect(page.getByText('Environment Error.')).toBeVisible();
  }
});

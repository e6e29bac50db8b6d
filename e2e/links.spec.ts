import type { Page } from '@playwright/test';
import { items } from '../backend/catalogue/styles.ts';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { Phone } from '../backend/testing.ts';
import { expectScreen, press } from './screen.ts';
import { expect, test } from './test.ts';
import { emitPhoneEvent, fillStorage, openLink, prepareGuest, prepareMember, prepareSession } from './visitors.ts';

type GlobalWithStage = { stage: { calls(): object[] } };

const product = items.find(({ style }) => style.saleState === 'normal')?.code;

const getStartUrl = (path: string) => `/?env=vka_local&link=${encodeURIComponent(`vell://app${path}`)}`;

test('links open the right screen for a guest, both when they start the app and while it runs', async ({ page }) => {
  await prepareGuest(page);
  await page.goto(getStartUrl('/landingPage/trucker'));
  await expectScreen(page, 'LandingPageScreen');

  await openLink(page, `/shop/men/jeans/p/${product}`);
  await expectScreen(page, 'ProductDisplayScreen');
  await openLink(page, '/profile');
  await expectScreen(page, 'ProfileScreen');
  await emitPhoneEvent(page, 'shortcuts', 'press', { type: '.findastore' });
  await expectScreen(page, 'SelectStoreScreen');
});

async function logIn(page: Page, backEnd: BackEnd) {
  const { uid, password } = signIns.regular;
  const phone = new Phone(backEnd);
  await phone.signIn({ uid, password });
  await phone.sendToShop('POST', '/carts');

  // The profile tab behind this screen has the same form, so `last` picks the form in front.
  const inFront = (id: string) => page.getByTestId(`LoginScreen.${id}.ID`).last();
  await inFront('EmailInput').fill(uid);
  await inFront('PasswordInput').fill(password);
  await inFront('LoginButton').click();
}

test('a link to a page for members opens after the guest has signed in', async ({ page, backEnd }) => {
  await prepareGuest(page);
  await page.goto(getStartUrl('/orderHistory'));
  await expectScreen(page, 'LoginScreen');
  await logIn(page, backEnd);
  await expectScreen(page, 'OrderHistoryScreen');
});

test('if guests may not browse, a link opens after the guest has signed in', async ({ page, backEnd }) => {
  await prepareGuest(page);
  const noGuests = { feature: 'app_gated_checkout', enabled: false };
  await fillStorage(page, { DEV_TOOLS_FEATURE_FLAG_OVERRIDES: JSON.stringify([noGuests]) });
  await page.goto(getStartUrl('/contactUs'));
  await expectScreen(page, 'IntroScreen');
  await page.getByRole('button', { name: 'log in', exact: true }).click();
  await expectScreen(page, 'LoginScreen');
  await logIn(page, backEnd);
  await expectScreen(page, 'ContactUsScreen');
});

test('a member who opens the app with a link to the orders sees them', async ({ page, backEnd }) => {
  await prepareMember(page, backEnd);
  await page.goto(getStartUrl('/orderHistory'));
  await expectScreen(page, 'OrderHistoryScreen');
});

test('India: the screen of a link stays open, although the app start usually opens the shop', async ({
  page,
  backEnd,
}) => {
  const { refresh_token = '' } = (await new Phone(backEnd).signIn(signIns.indian)).body;
  await prepareSession(page, refresh_token, { uid: signIns.indian.uid });
  const member = page.waitForResponse(/customers\/|users\/current/);
  await page.goto(getStartUrl('/discover').replace('vka', 'merak'));
  await member;
  await page.waitForTimeout(1000);
  await expectScreen(page, 'DiscoverScreen');
});

test('a password reset link opens its screen, and its token is never logged', async ({ page }) => {
  const consoleMessages: string[] = [];
  page.on('console', (message) => consoleMessages.push(message.text()));
  await prepareGuest(page);
  await page.goto(getStartUrl(`/pwreset?token=${encodeURIComponent('s3cr3t+/=')}`));
  await expectScreen(page, 'ForgotPWChangePasswordScreen');
  const records = await page.evaluate(() => JSON.stringify((globalThis as unknown as GlobalWithStage).stage.calls()));
  expect(records + consoleMessages.join()).not.toContain('s3cr3t');
});

test('a link opens the shop’s web pages in the app and others in the browser, but never runs a script', async ({
  page,
  baseURL,
}) => {
  await prepareGuest(page);
  await page.goto(getStartUrl('/discover'));
  await expectScreen(page, 'DiscoverScreen');
  await openLink(page, `/webview/${encodeURIComponent('javascript:alert(document.domain)')}`);
  await openLink(page, `/webview/${encodeURIComponent(`${baseURL}/_control`)}`);
  await expect(page.getByText('A phone would leave the app for')).toBeVisible();
  await press(page, 'OK');
  await expectScreen(page, 'DiscoverScreen');
  await openLink(page, `/webview/${encodeURIComponent(`${baseURL?.replace('localhost', 'shop.localhost')}/`)}`);
  await expectScreen(page, 'WebViewScreen');
});

test('after closing the intro without signing in, a guest can still follow links', async ({ page }) => {
  await prepareGuest(page);
  await page.goto(getStartUrl('/profile'));
  await expectScreen(page, 'ProfileScreen');
  // Switches off browsing for guests, while this guest is already in the shop.
  await page.getByRole('button', { name: 'development menu' }).last().click();
  await page.getByRole('button', { name: 'VellsDevMenuScreen' }).click();
  await page.getByRole('button', { name: 'Feature Flag Overrides' }).click();
  await page.getByRole('button', { name: 'ADD OVERRIDE app_gated_checkout' }).click();
  await page.getByRole('button', { name: 'close', exact: true }).click();
  await expectScreen(page, 'ProfileScreen');

  await openLink(page, '/orderHistory');
  await expectScreen(page, 'IntroScreen');
  await page.keyboard.press('Escape');
  await expectScreen(page, 'ProfileScreen');
  await openLink(page, `/shop/product/${product}`);
  await expectScreen(page, 'ProductDisplayScreen');
});

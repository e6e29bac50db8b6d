import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { Phone } from '../backend/testing.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { expect, test } from './test.ts';
import { emitPhoneEvent, openLink, prepareGuest, prepareMember, prepareSession } from './visitors.ts';

const {
  BottomTabs: tabs,
  ContactUsScreen: contact,
  LoginScreen: login,
  ProfileScreen: profile,
  ResetPasswordScreen: reset,
} = automationIds;

/** Opens the profile as a member, whose session then ends while the app is in the background. */
async function openProfileWithExpiredSession(page: Page, backEnd: BackEnd) {
  await prepareMember(page, backEnd);
  await page.goto('/?env=vka_local');
  await page.getByTestId(tabs.Account).click();
  await expect(page.getByTestId(profile.FirstName)).toHaveText(/Sam/);
  await emitPhoneEvent(page, 'device', 'appState', 'background');
  await new Phone(backEnd).control({
    next: [
      { route: 'GET */users/current', expiredToken: true },
      { route: 'POST *oauth/token', status: 401, body: {} },
    ],
  });
  await emitPhoneEvent(page, 'device', 'appState', 'active');
  await expect(page).toHaveURL(/#LoginScreen$/);
}

// The browser logs an error for each refused request: with the old session, for a missing bag or for a missing page.
test.afterEach(({ consoleErrors }) => {
  expect(consoleErrors.splice(0).filter((text) => !/status of 40[014]/.test(text))).toEqual([]);
});

test('if a member declines to sign in again, their data is removed from the phone', async ({ page, backEnd }) => {
  await openProfileWithExpiredSession(page, backEnd);
  await page.screenshot({ path: 'screenshots/session-expired.png', scale: 'css' });
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'confirm' }).click();
  await expect(page.getByRole('tab', { name: 'Shop' })).toHaveAttribute('aria-selected', 'true');
  await page.getByTestId(tabs.Account).click();
  await expect(page.getByTestId(login.EmailInput).last()).toHaveValue('');
  await expect(page.getByText('Sam')).toHaveCount(0);
  await expect(page.getByText('An error occurred')).toHaveCount(0);
});

test('if another member signs in after the session has ended, they only see their own data', async ({
  page,
  backEnd,
}) => {
  await openProfileWithExpiredSession(page, backEnd);
  await page.getByTestId(login.EmailInput).last().fill(signIns.newcomer.uid);
  await page.getByTestId(login.PasswordInput).last().fill(signIns.newcomer.password);
  await page.keyboard.press('Enter');
  await expect(page.getByTestId(login.EmailInput)).toHaveCount(0);
  await page.getByTestId(tabs.Account).click();
  await expect(page.getByTestId(profile.FirstName)).toHaveText(/Nina/);
  await expect(page.getByText('Sam')).toHaveCount(0);
});

test('Europe: a member who has to sign in again can reset a forgotten password through the email', async ({
  page,
  backEnd,
}) => {
  const { uid } = signIns.european;
  await prepareSession(page, 'long gone', { uid, more: { country: 'GB' } });
  await page.goto('/?env=vke_local');
  await page.getByTestId(login.EmailInput).fill(uid);
  await page.getByTestId(login.PasswordInput).fill('Cotton-2025');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert').filter({ hasText: 'password are incorrect' })).toBeInViewport();
  await page.getByTestId(login.ForgotPassword).click();
  // The member must be logged out. Otherwise the link would ask for the forgotten password.
  await expect(page.getByRole('button', { name: 'join now' })).toBeVisible();
  await expect(page.getByText(/link to ella@example.com/)).toBeVisible();
  const { emails } = await new Phone(backEnd).control({});
  await openLink(page, `/pwreset?token=${new URL(emails.at(-1)?.link ?? '').searchParams.get('token')}`);
  await page.getByTestId(reset.NewPasswordInput).fill('Linen-2027');
  await page.getByTestId(reset.ConfirmPasswordInput).fill('Linen-2027');
  await page.keyboard.press('Enter');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await expect(page.getByTestId(profile.FirstName)).toHaveText('Ella');
});

test('another site never gets the token of a password reset link', async ({ page, backEnd }) => {
  await prepareMember(page, backEnd);
  await page.goto('/?env=vka_local');
  await expect(page.getByRole('tab', { name: 'Shop' })).toBeVisible();
  const requestedUrls: string[] = [];
  page.on('request', (request) => requestedUrls.push(request.url()));
  const foreign = `${backEnd.origin.replace('localhost', 'elsewhere.localhost')}/pwreset`;
  const link = { params: { '+clicked_branch_link': true, $deeplink_path: foreign, token: 'secret-of-the-letter' } };
  await emitPhoneEvent(page, 'deepLinks', 'link', link);
  await expect(page.getByText(new URL(foreign).host)).toBeVisible();
  expect(requestedUrls.filter((url) => url.includes('secret-of-the-letter'))).toEqual([]);
});

test('the chat does not contain the messages of the previous member', async ({ page }) => {
  const reportingScript = `<script>(parent.found ??= []).push(localStorage.getItem('botonicState'))</script>`;
  await page.route(/webview-\w+\.html/, (route) =>
    route.fulfill({
      contentType: 'text/html',
      headers: { 'access-control-allow-origin': '*' },
      body: `<!doctype html><html lang="en"><title>Chat</title><p>How can we help?</p>${reportingScript}</html>`,
    }),
  );
  await prepareGuest(page);
  await page.goto(`/?env=vka_local&link=${encodeURIComponent('vell://app/contactUs')}`);
  // In the browser, web pages use the same storage as the app. This message is left from the previous member.
  await page.evaluate(() => localStorage.setItem('botonicState', 'words of Sam'));
  await page.getByTestId(contact.InAppCTA).click();
  await expect(page.frameLocator('iframe').getByText('How can we help?')).toBeVisible();
  await page.screenshot({ path: 'screenshots/chat.png', scale: 'css' });
  expect(await page.evaluate(() => (globalThis as unknown as { found: unknown }).found)).toEqual([null]);
});

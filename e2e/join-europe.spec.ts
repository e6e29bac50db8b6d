import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import { Phone } from '../backend/testing.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { expectScreen } from './screen.ts';
import { expect, test } from './test.ts';
import { emitPhoneEvent, openLink, prepareGuest, removeFocus } from './visitors.ts';

const {
  CreateAccountScreen: joining,
  LoginScreen: login,
  OptionalRegistrationScreen: welcome,
  ProfileScreen: profile,
  ResetPasswordScreen: reset,
} = automationIds;

const saveScreenshot = (page: Page, name: string) =>
  page.screenshot({ path: `screenshots/europe-${name}.png`, scale: 'css' });

test.beforeEach(async ({ page }) => {
  await prepareGuest(page);
  await page.goto('/?env=vke_local&locale=en-GB');
});

// The browser logs an error for each wrong password, and for the missing bag of a new member.
test.afterEach(({ consoleErrors }) => {
  expect(consoleErrors.splice(0).filter((text) => !/status of 40\d/.test(text))).toEqual([]);
});

test('a member signs in after a wrong password, and the owner of a locked account gets an email', async ({ page }) => {
  await page.getByRole('button', { name: 'log in' }).click();
  const signIn = async ({ uid, password }: { uid: string; password: string }) => {
    await page.getByTestId(login.EmailInput).last().fill(uid);
    await page.getByTestId(login.PasswordInput).last().fill(password);
    await page.keyboard.press('Enter');
  };
  await signIn({ ...signIns.european, password: 'Cotton-2025' });
  await expect(page.getByRole('alert').filter({ hasText: 'password are incorrect' })).toBeInViewport();
  await saveScreenshot(page, 'login');
  await signIn(signIns.locked);
  await expect(page.getByText(/We sent an email with a verification link to lee@example.com/)).toBeVisible();
  await page.getByRole('button', { name: 'Close current screen' }).last().click();
  await signIn(signIns.european);
  await page.getByRole('tab', { name: 'Profile' }).click();
  await expect(page.getByTestId(profile.FirstName)).toHaveText('Ella');
});

test('a new member is asked for a birthday, can skip it, and is welcomed by name', async ({ page }) => {
  await page.getByRole('button', { name: 'join now' }).click();
  await page.getByTestId(joining.FirstNameInput).fill('Emil');
  await page.getByTestId(joining.LastNameInput).fill('Berg');
  await page.getByTestId(joining.UserNameInput).fill('emil@example.com');
  await page.getByTestId(joining.PasswordInput).fill('Linen-2027');
  await saveScreenshot(page, 'join');
  await removeFocus(page);
  await page.getByTestId(joining.CreateAccountButton).click();
  await expect(page.getByTestId(welcome.BirthdayInput)).toBeVisible();
  await page.getByTestId(welcome.NotNowCTA).click();
  await expect(page.getByText(/WELCOME, Emil!/)).toBeVisible();
});

test('a member who forgot the password gets in through the link in the email', async ({ page, backEnd }) => {
  const { uid, password } = signIns.european;
  await page.getByRole('button', { name: 'log in' }).click();
  await page.getByTestId(login.EmailInput).fill(uid);
  await page.getByTestId(login.PasswordInput).fill(password);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('tab', { name: 'Profile' })).toBeVisible();
  await openLink(page, '/pwreset');
  await page.getByText('Forgot password?').click();
  await page.getByTestId(reset.SendButton).click();

  // The member is logged out, and nothing covers the intro screen.
  await expect(page.getByRole('button', { name: 'join now' })).toBeVisible();
  await expectScreen(page, 'IntroScreen');
  const [letter] = (await new Phone(backEnd).control({})).emails;
  await emitPhoneEvent(page, 'links', 'url', { url: letter?.link });
  await page.getByTestId(reset.NewPasswordInput).fill('Linen-2027');
  await page.getByTestId(reset.ConfirmPasswordInput).fill('Linen-2027');
  await page.keyboard.press('Enter');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await expect(page.getByTestId(profile.FirstName)).toHaveText('Ella');
});

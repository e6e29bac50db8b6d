import type { Locator, Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import type { BaseStore } from '../src/records/baseStore.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { expectScreen } from './screen.ts';
import { expect, test } from './test.ts';
import { fillStorage, openLink, prepareGuest, removeFocus, waitUntilButtonsRespond } from './visitors.ts';

const {
  AccountManagementScreen: management,
  AccountSettingsScreen: settings,
  BottomTabs: tabs,
  CountryAndLanguageScreen: locale,
  CreateAccountScreen: joining,
  LoginScreen: login,
  LogOutScreen: logOut,
  OnboardingLaunchQuiz: quiz,
  ProfileScreen: profile,
  ResetPasswordScreen: reset,
} = automationIds;

const { newcomer, regular, locked } = signIns;
const newPassword = 'Linen-2027';

test.beforeEach(({ page }) => prepareGuest(page));

// The browser logs an error for each refused request. Only other errors fail the test.
test.afterEach(({ consoleErrors }) => {
  const others = consoleErrors.splice(0).filter((text) => !/status of (400|500)/.test(text));
  expect(others).toEqual([]);
});

const openAppWithLink = (page: Page, path: string) =>
  page.goto(`/?env=vka_local&link=${encodeURIComponent(`vell://app${path}`)}`);
type GlobalWithStage = { stage: { calls(): object[] } };

/**
 * Screens that are covered stay in the DOM, so a test id can exist several times. The last element belongs to the
 * screen in front.
 */
const getFrontElement = (page: Page, id: string): Locator => page.getByTestId(id).last();
const saveScreenshot = (page: Page, name: string) =>
  page.screenshot({ path: `screenshots/account-${name}.png`, scale: 'css' });

async function signIn(page: Page, { uid, password }: { uid: string; password: string }) {
  await getFrontElement(page, login.EmailInput).fill(uid);
  await getFrontElement(page, login.PasswordInput).fill(password);
  await page.keyboard.press('Enter');
}

const getSignInError = (page: Page) => page.getByRole('alert').filter({ hasText: 'password are incorrect' });

test('a link to a page for members opens that page after the sign-in', async ({ page }) => {
  await openAppWithLink(page, '/orderHistory');
  await expectScreen(page, 'LoginScreen');
  await saveScreenshot(page, 'login');

  await signIn(page, { ...regular, password: 'Cotton-2025' });
  await expect(getSignInError(page)).toBeInViewport();
  await expect(getFrontElement(page, login.EmailInput)).toHaveValue(regular.uid);
  await expect(getFrontElement(page, login.PasswordInput)).toHaveValue('');
  await saveScreenshot(page, 'login-refused');
  await signIn(page, locked);
  await expect(getSignInError(page)).toBeInViewport();

  await signIn(page, regular);
  await expectScreen(page, 'OrderHistoryScreen');
});

test('a guest who joins after following a link gets to the linked page, even if the email subscription fails', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  await openAppWithLink(page, '/orderHistory');
  await getFrontElement(page, login.JoinNowButton).click();
  const field = (name: keyof typeof joining) => getFrontElement(page, joining[name]);
  await field('CreateAccountButton').click();
  await expect(page.getByText('Please enter your first name.')).toBeInViewport();
  await saveScreenshot(page, 'join-incomplete');

  await field('FirstNameInput').fill('Kim');
  await field('LastNameInput').fill('Park');
  await field('UserNameInput').fill(regular.uid);
  await field('PasswordInput').fill(newPassword);
  // The first Enter moves the focus to the birthday field, and the second one sends the form.
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('birthday')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByText('The email address you entered is already in use.')).toBeInViewport();
  await saveScreenshot(page, 'join-refused');

  await new Phone(backEnd).control({ next: { route: 'POST *optinemail', status: 500, times: 5 } });
  await field('UserNameInput').fill('kim@example.com');
  await field('PasswordInput').fill(newPassword);
  await removeFocus(page);
  await field('CreateAccountButton').click();
  await getFrontElement(page, quiz.NotNowCTA).click();
  await expectScreen(page, 'OrderHistoryScreen');
  // A new member has no purchases in stores, so the back end answers with 404.
  await expect.poll(() => consoleErrors.splice(0).join()).toContain('404');
});

test.describe('if guests may not browse, the intro leads to the shop', () => {
  test.beforeEach(async ({ page }) => {
    await page.route('**/basestores/**', async (route) => {
      const response = await route.fetch();
      const store = (await response.json()) as BaseStore;
      const features = store.features?.filter(({ feature }) => feature !== 'app_gated_checkout');
      await route.fulfill({ response, json: { ...store, features } });
    });
    await page.goto('/?env=vka_local');
  });
  // Checks again after a while, because no screen of the app start may reappear over the shop.
  test.afterEach(async ({ page }) => {
    await expect(page.getByTestId(tabs.Shop)).toBeVisible();
    await waitUntilButtonsRespond();
    await expect(page.getByTestId(tabs.Shop)).toBeVisible();
    await expect(page.getByTestId(login.EmailInput)).toHaveCount(0);
  });

  test('after the sign-in', async ({ page }) => {
    await page.getByRole('button', { name: 'log in' }).click();
    await signIn(page, regular);
  });

  test('after joining', async ({ page }) => {
    await page.getByRole('button', { name: 'join now' }).click();
    await getFrontElement(page, joining.FirstNameInput).fill('Kim');
    await getFrontElement(page, joining.LastNameInput).fill('Park');
    await getFrontElement(page, joining.UserNameInput).fill('kim@example.com');
    await getFrontElement(page, joining.PasswordInput).fill(newPassword);
    await removeFocus(page);
    await getFrontElement(page, joining.CreateAccountButton).click();
  });
});

test('a member who forgot the password chooses a new one through the link in the email', async ({ page, backEnd }) => {
  await openAppWithLink(page, '/profile');
  await getFrontElement(page, login.EmailInput).fill(newcomer.uid);
  await getFrontElement(page, login.ForgotPassword).click();
  await expect(getFrontElement(page, reset.EmailInput)).toHaveValue(newcomer.uid);
  await saveScreenshot(page, 'forgotten');
  await getFrontElement(page, reset.SendButton).click();
  await expect(page.getByText('Reset password email sent')).toBeVisible();

  const { emails } = await new Phone(backEnd).control({});
  const token = new URL(emails.at(-1)?.link ?? '').searchParams.get('token') ?? '';
  await openLink(page, `/pwreset?token=${token}`);
  await getFrontElement(page, reset.NewPasswordInput).fill(newPassword);
  await getFrontElement(page, reset.ConfirmPasswordInput).fill(newPassword.toLowerCase());
  await getFrontElement(page, reset.ResetPasswordButton).click();
  await expect(page.getByText('Your new passwords do not match')).toBeVisible();
  await saveScreenshot(page, 'new-password');
  await getFrontElement(page, reset.ConfirmPasswordInput).fill(newPassword);
  await page.keyboard.press('Enter');
  await expect(page.getByText('Your password has been successfully updated.')).toBeVisible();
  await page.getByTestId(tabs.Account).click();
  await expect(page.getByTestId(profile.FirstName)).toHaveText(/Nina/);

  const records = await page.evaluate(() => JSON.stringify((globalThis as unknown as GlobalWithStage).stage.calls()));
  for (const secret of [token, newPassword]) expect(records).not.toContain(secret);
});

test('after changing the password, the member signs in with the new one and returns to the same screen', async ({
  page,
}) => {
  await openAppWithLink(page, '/profile');
  await signIn(page, regular);
  await page.getByTestId(profile.SettingsButton).click();
  await getFrontElement(page, settings.AccountManagement).click();
  await getFrontElement(page, management.Password).click();
  const change = async (oldPassword: string) => {
    await page.getByLabel('Enter Current Password').fill(oldPassword);
    await page.getByLabel('Enter New Password').first().fill(newPassword);
    await page.getByLabel('Re-Enter New Password').fill(newPassword);
    await page.keyboard.press('Enter');
  };
  await change('Cotton-2025');
  await expect(page.getByRole('alert').filter({ hasText: /./ })).toBeInViewport();
  await expect(page.getByLabel('Enter Current Password')).toHaveValue('');
  await saveScreenshot(page, 'password-refused');

  await change(regular.password);
  await expect(page.getByText('Password changed successfully.')).toBeVisible();
  await signIn(page, { ...regular, password: newPassword });
  await expectScreen(page, 'AccountManagementScreen');
});

const chooseOption = async (page: Page, field: string, name: string) => {
  await getFrontElement(page, field).click();
  await page.getByRole('combobox').last().selectOption({ label: name });
  await page.getByRole('button', { name: /^(done|terminé)$/i }).click();
};

test('a guest switches to Canada and to French, and gets the old bag again after switching back', async ({
  page,
  backEnd,
}) => {
  const guest = await new Phone(backEnd).becomeGuest();
  const { guid } = (await guest.sendToShop<{ guid: string }>('POST', '/carts')).body;
  await guest.sendToShop('POST', `/carts/${guid}/entries`, {
    body: { product: { code: findInStock('trousers') }, quantity: 2 },
  });
  await fillStorage(page, { guest_cart_guid: guid });
  const bagIsRead = () => page.waitForResponse((reply) => reply.url().includes(`/carts/${guid}`) && reply.ok());
  const openChoice = async () => {
    await page.getByTestId(tabs.Account).click();
    await getFrontElement(page, locale.CountryFlag).click();
  };
  const save = () => getFrontElement(page, locale.SaveButton).click();

  await openAppWithLink(page, '/profile');
  await openChoice();
  await chooseOption(page, joining.CountryInput, 'Canada');
  await saveScreenshot(page, 'country');
  await save();
  await expect(getFrontElement(page, locale.SaveButton)).toHaveCount(0);

  await openChoice();
  await chooseOption(page, joining.LanguageInput, 'French');
  await expect(page.getByText('Choisissez votre langue')).toBeVisible();
  await saveScreenshot(page, 'language');
  await save();
  await expect(getFrontElement(page, login.PasswordInput)).toHaveAccessibleName(/mot de passe/i);

  await openChoice();
  await chooseOption(page, joining.CountryInput, 'États-Unis');
  const home = bagIsRead();
  await save();
  await home;
  await page.getByTestId(tabs.Account).click();
  await expect(getFrontElement(page, login.PasswordInput)).toHaveAccessibleName(/password/i);
});

test('after a member has logged out, the next person sees none of their data', async ({ page }) => {
  await openAppWithLink(page, '/profile');
  await signIn(page, regular);
  await expect(page.getByTestId(profile.FirstName)).toHaveText(/Sam/);
  await page.getByTestId(profile.SettingsButton).click();
  await getFrontElement(page, logOut.LogOutButton).click();
  await page
    .getByRole('button', { name: /^(yes|log out|continue)$/i })
    .last()
    .click();

  await page.getByTestId(tabs.Account).click();
  await expect(getFrontElement(page, login.EmailInput)).toHaveValue('');
  await expect(page.getByText('Sam')).toHaveCount(0);
  await signIn(page, newcomer);
  await expect(page.getByTestId(profile.FirstName)).toHaveText(/Nina/);
});

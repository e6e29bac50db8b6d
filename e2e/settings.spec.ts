import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import { Phone } from '../backend/testing.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { expect, test } from './test.ts';
import { prepareMember, waitUntilButtonsRespond } from './visitors.ts';

const {
  AccountManagementScreen: management,
  AccountSettingsScreen: settings,
  BottomTabs: tabs,
  DeteleAccountScreen: deletion,
  EmailSettingsScreen: emailIds,
  LoginScreen: login,
  NetworkErrorPopup: popup,
  PaymentMethodsScreen: cards,
  PersonalInformationScreen: personal,
  ProfileScreen: profile,
} = automationIds;

const saveScreenshot = (page: Page, name: string) =>
  page.screenshot({ path: `screenshots/settings-${name}.png`, scale: 'css' });
const closeScreen = (page: Page) => page.getByRole('button', { name: 'Close current screen' }).last().click();

test.beforeEach(async ({ page, backEnd }) => {
  await prepareMember(page, backEnd);
  await page.goto('/?env=vka_local&os=ios&link=vell://app/profile');
  await page.getByTestId(profile.SettingsButton).click();
});

// The browser logs an error for each refused request and lost answer.
test.afterEach(({ consoleErrors }) => {
  const others = consoleErrors.splice(0).filter((text) => !/status of (40\d|500)|ERR_EMPTY_RESPONSE/.test(text));
  expect(others).toEqual([]);
});

test('a changed name appears on the profile at once', async ({ page }) => {
  await page.getByTestId(settings.AccountManagement).click();
  await page.getByTestId(management.PersonalInformation).click();
  await page.getByTestId(personal.FirstNameInput).fill('Samuel');
  await saveScreenshot(page, 'personal');
  await page.getByTestId(personal.SaveButton).click();
  await expect(page.getByText('Personal Information changed')).toBeVisible();
  await expect(page.getByTestId(personal.SaveButton)).toHaveCount(0);
  await page.getByRole('button', { name: 'Return to previous screen' }).last().click();
  await page.getByRole('button', { name: 'Return to previous screen' }).last().click();
  await expect(page.getByTestId(profile.FirstName)).toHaveText('Samuel Rivera');
});

test('a saved card is removed, even if the answer is lost', async ({ page, backEnd }) => {
  await page.getByTestId(settings.PaymentMethods).click();
  const remove = page.getByRole('button', { name: /^Remove payment method/ });
  await expect(remove).toHaveCount(2);
  await saveScreenshot(page, 'cards');
  await new Phone(backEnd).control({ next: { route: 'DELETE *paymentdetails*', loseAnswer: true } });
  await remove.last().click();
  await page.getByRole('dialog').getByRole('button', { name: 'remove', exact: true }).click();
  await expect(page.getByText('Payment Removed')).toBeVisible();
  await expect(remove).toHaveCount(1);
  await expect(page.getByTestId(cards.OtherPaymentMethods).getByText('4444')).toHaveCount(0);
});

test('if unsubscribing from emails fails, the screen still shows the member as subscribed', async ({
  page,
  backEnd,
}) => {
  await page.getByTestId(settings.CommunicationSettings).click();
  const turn = page.getByTestId(emailIds.SubscribeOrUnsubscribeCTA);
  await expect(turn).toHaveText('UNSUBSCRIBE');
  await new Phone(backEnd).control({ next: { route: 'POST *optinemail', status: 500 } });
  await turn.click();
  await page.getByTestId(popup.NetworkErrorButton).click();
  await expect(turn).toHaveText('UNSUBSCRIBE');
  await waitUntilButtonsRespond();
  await turn.click();
  await expect(turn).toHaveText('SUBSCRIBE');
  await saveScreenshot(page, 'letters');
  await closeScreen(page);
});

test('deleting an account needs a confirmation, and leaves no personal data on the phone', async ({
  page,
  context,
}) => {
  await page.getByTestId(settings.AccountManagement).click();
  await page.getByTestId(management.DeleteAccount).click();
  await expect(page.getByRole('heading', { name: 'ARE YOU SURE?' })).toBeVisible();
  await saveScreenshot(page, 'delete');
  await page.getByTestId(deletion.DeleteRequestCTA).click();
  const address = await page.getByText(/\/webform\//).innerText();
  await page.getByRole('button', { name: 'OK' }).click();

  const browser = await context.newPage();
  await browser.goto(address);
  await browser.getByLabel('Email').fill(signIns.regular.uid);
  await browser.getByRole('button', { name: 'Delete' }).click();
  await expect(browser.getByText('There is no account')).toBeVisible();
  await browser.close();

  await page.reload();
  await expect(page).toHaveURL(/#LoginScreen$/);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'confirm' }).click();
  await page.getByTestId(tabs.Account).click();
  await expect(page.getByTestId(login.EmailInput).last()).toHaveValue('');
  const left = await page.evaluate(() => JSON.stringify([{ ...localStorage }, document.cookie]));
  expect(left).not.toMatch(/sam@example\.com|Rivera|Larkspur/);
});

import type { Page } from '@playwright/test';
import { Phone } from '../backend/testing.ts';
import type { AddressList } from '../src/records/address.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { expect, test } from './test.ts';
import { comeBackAsMember, takeBreath } from './visitors.ts';

const {
  AccountSettingsScreen: settings,
  ProfileScreen: profile,
  ProfileShippingAddress: list,
  ShippingAddressScreen: form,
  ShippingDetails: check,
} = automationIds;

const picture = (page: Page, name: string) =>
  page.screenshot({ path: `screenshots/addresses-${name}.png`, scale: 'css' });

test.beforeEach(async ({ page, backEnd }) => {
  await comeBackAsMember(page, backEnd);
  await page.goto('/?env=vka_local');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByTestId(profile.SettingsButton).click();
  await page.getByTestId(settings.ShippingInformation).click();
});

test('a suggestion fills in a new address, and what is wrong is said until it is right', async ({ page }) => {
  await picture(page, 'list');
  await page.getByTestId(list.AddNewAddressButton).click();
  // What is known of the member stands there already.
  await expect(page.getByTestId(form.FirstName)).toHaveValue('Sam');
  await expect(page.getByTestId(form.Phone)).toHaveValue('4155550142');
  await page.getByTestId(form.SaveButton).click();
  await expect(page.getByText('State is a required field')).toBeVisible();
  await picture(page, 'refused');

  await page.getByTestId(form.Address).pressSequentially('200 Cong');
  await picture(page, 'suggestions');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(page.getByTestId(form.Zip)).toHaveValue('78701');
  await expect(page.getByTestId(form.State)).toHaveText(/Texas/);
  await expect(page.getByRole('alert').getByText(/./)).toHaveCount(0);

  await page.getByTestId(form.LastName).fill('O’Brien');
  await page.getByTestId(form.Address).fill("5 St. Mary's Rd");
  await takeBreath();
  await page.getByTestId(form.SaveButton).click();
  await page.getByRole('radio', { name: /5 St. Mary's Road/ }).press('Enter');
  await picture(page, 'check');
  await page.getByTestId(check.UseVerifiedCTA).click();
  await expect(page.getByText('Sam O’Brien')).toBeVisible();
  await expect(page.getByText("5 St. Mary's Road")).toBeVisible();
});

test('the second address is changed, made the default and removed, and the first stays as it is', async ({
  page,
  backEnd,
}) => {
  const phone = new Phone(backEnd);
  await phone.signIn({ uid: 'sam@example.com', password: 'Cotton-2026' });
  const saved = async () => (await phone.shop<AddressList>('GET', '/addresses')).body.addresses;
  const [first, second] = await saved();

  await page.getByRole('button', { name: 'Edit Sam, 77 Harbor Avenue' }).press('Enter');
  await expect(page.getByTestId(form.Address)).toHaveValue('77 Harbor Avenue');
  await page.getByTestId(form.Address).fill('The blue house');
  await page.getByTestId(form.MakeDefaultCheckbox).click();
  await page.getByTestId(form.UpdateChangesButton).click();
  // The service doesn't know it, the postman does.
  await expect(page.getByTestId(check.AddressError)).toBeVisible();
  await picture(page, 'unknown');
  await page.getByTestId(check.UseEnteredAddressCTA).click();
  await expect(page.getByTestId(form.DefaultAddress).locator('..')).toContainText('The blue house');
  expect(await saved()).toMatchObject([
    { ...first, defaultAddress: false },
    { id: second?.id, phone: second?.phone, line1: 'The blue house', defaultAddress: true, avsVerified: false },
  ]);

  await page.getByRole('button', { name: 'Edit Sam, The blue house' }).click();
  await page.getByTestId(form.RemoveAddressButton).click();
  await page.getByRole('dialog').getByRole('button', { name: 'confirm' }).click();
  await expect(page.getByText('The blue house')).toHaveCount(0);
  expect((await saved()).map(({ id }) => id)).toEqual([first?.id]);
});

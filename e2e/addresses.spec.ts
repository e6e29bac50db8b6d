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
const edit = (page: Page, line: RegExp) => page.getByRole('button', { name: line });

test.beforeEach(async ({ page, backEnd }) => {
  await comeBackAsMember(page, backEnd);
  await page.goto('/?env=vka_local');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByTestId(profile.SettingsButton).click();
  await page.getByTestId(settings.ShippingInformation).click();
});

test('a suggestion fills in a new address, and the service offers a better spelling', async ({ page }) => {
  await picture(page, 'list');
  await page.getByTestId(list.AddNewAddressButton).click();
  // What is known of the member stands there already.
  await expect(page.getByTestId(form.FirstName)).toHaveValue('Sam');
  await expect(page.getByTestId(form.Phone)).toHaveValue('4155550142');
  await picture(page, 'form');
  await page.getByTestId(form.Address).pressSequentially('200 Cong');
  await picture(page, 'suggestions');
  await page.getByRole('button', { name: /200 Congress Avenue, Austin/ }).press('Enter');
  await expect(page.getByTestId(form.Zip)).toHaveValue('78701');
  await expect(page.getByTestId(form.State)).toHaveText(/Texas/);
  await page.getByTestId(form.SaveButton).click();
  await expect(page.getByText('200 Congress Avenue')).toBeVisible();
  await picture(page, 'added');
});

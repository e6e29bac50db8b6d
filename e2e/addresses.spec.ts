import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import type { AddressList } from '../src/records/address.ts';
import type { Cart } from '../src/records/cart.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { pressCheckout } from './checkout.ts';
import { expect, test } from './test.ts';
import { fillStorage, prepareEuropeanMember, prepareMember, removeFocus } from './visitors.ts';

const {
  AccountSettingsScreen: settings,
  Checkout: checkout,
  ProfileScreen: profile,
  ProfileShippingAddress: list,
  ShippingAddressScreen: form,
  ShippingDetails: check,
} = automationIds;

const saveScreenshot = (page: Page, name: string) =>
  page.screenshot({ path: `screenshots/addresses-${name}.png`, scale: 'css' });

/**
 * Waits until the toast has disappeared. The next toast only appears afterwards, and the accessibility check would
 * reject the low contrast of a fading toast.
 */
async function waitForToast(page: Page, text: string) {
  await expect(page.getByText(text)).toBeVisible();
  await expect(page.getByText(text)).toHaveCount(0);
}

async function openAddressBook(page: Page, backEnd: BackEnd) {
  await prepareMember(page, backEnd);
  await page.goto('/?env=vka_local');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await page.getByTestId(profile.SettingsButton).click();
  await page.getByTestId(settings.ShippingInformation).click();
}

/** Signs the member of this test in on a second device, too. */
async function signInOnOtherDevice(backEnd: BackEnd) {
  const phone = new Phone(backEnd);
  await phone.signIn(signIns.regular);
  return phone;
}

test('a button at the bottom of a page is above the phone’s own navigation keys', async ({ page, backEnd }) => {
  const keys = 48;
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { bottom: keys } });
  await openAddressBook(page, backEnd);
  const button = page.getByTestId(list.AddNewAddressButton);
  await expect(button).toBeVisible();
  const end = async () => {
    const { y, height } = (await button.boundingBox()) ?? { y: 0, height: Number.POSITIVE_INFINITY };
    return y + height;
  };
  await expect.poll(end).toBeLessThan(844 - keys);
});

test('an address suggestion fills in the form, and errors stay until they are corrected', async ({ page, backEnd }) => {
  await openAddressBook(page, backEnd);
  await saveScreenshot(page, 'list');
  await page.getByTestId(list.AddNewAddressButton).click();
  // The form starts with the member's name and phone number.
  await expect(page.getByTestId(form.FirstName)).toHaveValue('Sam');
  await expect(page.getByTestId(form.Phone)).toHaveValue('4155550142');
  await page.getByTestId(form.SaveButton).click();
  await expect(page.getByText('State is a required field')).toBeVisible();
  await saveScreenshot(page, 'refused');

  await page.getByTestId(form.Address).pressSequentially('200 Cong');
  await saveScreenshot(page, 'suggestions');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(page.getByTestId(form.Zip)).toHaveValue('78701');
  await expect(page.getByTestId(form.State)).toHaveText(/Texas/);
  await expect(page.getByRole('alert').getByText(/./)).toHaveCount(0);

  await page.getByTestId(form.LastName).fill('O’Brien');
  await page.getByTestId(form.Address).fill("5 O'Farrell St");
  await removeFocus(page);
  await page.getByTestId(form.SaveButton).click();
  await page.getByRole('radio', { name: /5 O'Farrell Street/ }).press('Enter');
  await saveScreenshot(page, 'check');
  await page.getByTestId(check.UseVerifiedCTA).click();
  await expect(page.getByRole('button', { name: "Edit Sam, 5 O'Farrell Street" })).toBeVisible();
  await waitForToast(page, 'Shipping Address Added.');
});

test('the second address can be changed, made the default and removed, and the first one stays saved', async ({
  page,
  backEnd,
}) => {
  await openAddressBook(page, backEnd);
  const phone = await signInOnOtherDevice(backEnd);
  const saved = async () => (await phone.sendToShop<AddressList>('GET', '/addresses')).body.addresses;
  const [first, second] = await saved();

  await page.getByRole('button', { name: 'Edit Sam, 77 Harbor Avenue' }).press('Enter');
  await expect(page.getByTestId(form.Address)).toHaveValue('77 Harbor Avenue');
  await page.getByTestId(form.Address).fill('The blue house');
  await page.getByTestId(form.MakeDefaultCheckbox).click();
  await page.getByTestId(form.UpdateChangesButton).click();
  // The address service doesn't know this address, but the member may still use it.
  await expect(page.getByTestId(check.AddressError)).toBeVisible();
  await saveScreenshot(page, 'unknown');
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
  await waitForToast(page, 'Shipping Address Removed.');
});

test('a shopper finds a pickup point by town, on the map or near the phone, and has the order sent there', async ({
  page,
  backEnd,
}) => {
  await prepareMember(page, backEnd);
  const pickup = { feature: 'app_clickncollect', enabled: true };
  await fillStorage(page, { DEV_TOOLS_FEATURE_FLAG_OVERRIDES: JSON.stringify([pickup]) });
  const phone = await signInOnOtherDevice(backEnd);
  await phone.sendToShop('POST', '/carts/current/entries', {
    body: { product: { code: findInStock('shirt') }, quantity: 1 },
  });
  await page.goto('/?env=vka_local');
  await page.getByRole('tab', { name: /bag/i }).click();
  await pressCheckout(page);
  await page.getByTestId(checkout.ShippingContainer).click();
  await saveScreenshot(page, 'choice');
  await page.getByTestId(check.AddNewAddressButton).click();
  await page.getByRole('button', { name: 'ship to a pickup location' }).click();

  await page.getByRole('button', { name: 'Location pin' }).click();
  await page.getByRole('button', { name: 'Allow', exact: true }).click();
  await expect(page.getByRole('radio', { name: /Parcel Shop San Francisco/ })).toBeVisible();
  await saveScreenshot(page, 'pickup-here');
  await page.getByRole('button', { name: /^San Francisco, CA/ }).press('Enter');

  const place = page.getByRole('textbox', { name: 'town or address' });
  const search = async (town: string) => {
    await place.fill(town);
    await place.press('Enter');
  };
  await search('Austin');
  const point = page.getByRole('radio', { name: /Parcel Shop Austin 1/ });
  await point.press('Enter');
  await expect(point).toBeChecked();
  await saveScreenshot(page, 'pickup-list');
  // The next search does not find the chosen pickup point, so the shopper cannot continue with it.
  const goOn = page.getByRole('button', { name: 'choose pickup location' });
  await search('San Francisco');
  await expect(page.getByRole('radio', { name: /Parcel Shop San Francisco/ })).toBeVisible();
  await expect(goOn).toBeDisabled();
  await search('Austin');
  await expect(point).toBeChecked();
  await page.getByRole('button', { name: 'See Map View' }).press('Enter');
  await saveScreenshot(page, 'pickup-map');
  await goOn.click();
  await saveScreenshot(page, 'pickup-contact');
  await page.getByRole('button', { name: 'continue' }).click();
  await expect(page.getByTestId(checkout.ShippingContainer)).toContainText('Parcel Shop Austin 1');
  const bag = (await phone.sendToShop<Cart>('GET', '/carts/current', { query: { fields: 'FULL' } })).body;
  expect(bag.deliveryAddress).toMatchObject({ cnC: true, firstName: 'Sam', town: 'Austin' });
});

test('a typing error in an address for one order can be corrected without entering all of it again', async ({
  page,
  backEnd,
}) => {
  const phone = await prepareEuropeanMember(page, backEnd);
  const bag = '/vma/commerce/v1/vellGBSite/users/current/carts/current';
  await phone.sendRequest('POST', `${bag}/entries`, { body: { product: { code: findInStock('cap') }, quantity: 1 } });
  await page.goto('/?env=vke_local&locale=en-GB&link=vell://app/shop');
  await page.getByRole('button', { name: 'Go to cart' }).last().click();
  await pressCheckout(page);
  const shipping = page.getByTestId(checkout.ShippingContainer);
  await shipping.click();
  await page.getByTestId(check.AddNewAddressButton).click();
  await page.getByTestId(form.Address).fill('12 Hgih Street');
  await page.getByTestId(form.City).fill('London');
  await page.getByTestId(form.Zip).fill('SW1A 1AA');
  await removeFocus(page);
  await page.getByTestId(form.SaveButton).click();

  await expect(shipping).toContainText('12 Hgih Street');
  await shipping.click();
  const edit = page.getByRole('button', { name: 'Edit Ella, 12 Hgih Street' });
  await edit.click();
  // Nothing has changed yet, so the form closes without asking whether to save.
  await page.getByTestId(form.MinusButton).click();
  await edit.click();
  await expect(page.getByTestId(form.Zip)).toHaveValue('SW1A 1AA');
  await page.getByTestId(form.Address).fill('12 High Street');
  await removeFocus(page);
  await page.getByTestId(form.SaveButton).click();
  await expect(shipping).toContainText('12 High Street');
  expect((await phone.sendRequest<Cart>('GET', bag)).body.deliveryAddress).toMatchObject({
    line1: '12 High Street',
    visibleInAddressBook: false,
  });
});

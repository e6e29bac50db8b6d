import type { Page } from '@playwright/test';
import { findInStock, Phone } from '../backend/testing.ts';
import { press, takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareMember, removeFocus, waitUntilButtonsRespond } from './visitors.ts';

const openAppWithLink = (page: Page, link: string) =>
  page.goto(`/?env=vka_local&link=${encodeURIComponent(`vell://app${link}`)}`);

const saveScreenshot = (page: Page, name: string) => takeScreenshot(page, `gift-cards-${name}`);

test('the balance of a gift card is shown, but not for a wrong PIN', async ({ page, backEnd, consoleErrors }) => {
  await prepareMember(page, backEnd);
  await openAppWithLink(page, '/gift-card');
  const field = (name: string) => page.getByTestId(`GiftCardsAccountScreen.${name}.ID`);
  const check = async (number: string, pin: string) => {
    await field('GiftCardNumber').fill(number);
    await field('GiftCardPin').fill(pin);
    await removeFocus(page);
    await field('CheckBlanceBtn').click();
  };
  await check('600649000000000000025', '1234');
  await expect(page.getByText('Your remaining balance is $25.00')).toBeVisible();
  await expect(field('GiftCardPin')).toHaveValue('');
  await check('600649000000000000000', '1234');
  await expect(page.getByText('Your remaining balance is $0.00')).toBeVisible();
  await saveScreenshot(page, 'balance');
  await check('600649000000000000025', '4321');
  await expect(page.getByText(/Invalid gift card number or PIN/)).toBeVisible();
  await expect(page.getByText(/Your remaining balance/)).toBeHidden();
  expect(consoleErrors.splice(0)).toEqual([expect.stringContaining('400')]);
});

const getGreetingField = (name: string, page: Page) => page.getByTestId(`EGiftCardScreen.${name}.ID`);

async function fillInGreeting(page: Page) {
  await getGreetingField('To', page).fill('Ann');
  await getGreetingField('From', page).fill('Sam');
  await getGreetingField('GiftMessage', page).fill('Happy birthday!');
  await getGreetingField('Email', page).fill('ann@example.com');
  await getGreetingField('ConfirmEmail', page).fill('ann@example.com');
  await removeFocus(page);
}

async function payWithSavedCard(page: Page) {
  await page.getByTestId(/Checkout\.(PlaceOrder|OrderWith|BuyWith)Button/).click();
  await page.getByLabel('cvv').fill('123');
  await press(page, 'continue');
  await expect(page.getByTestId('OrderConfirmationDetails.OrderNumber.ID')).toBeVisible();
}

async function openCheckout(page: Page) {
  const button = page.getByRole('button', { name: 'checkout', exact: true });
  await expect(button).toHaveAttribute('aria-busy', 'false');
  await button.click();
}

test('an e-gift card is ordered and emailed, and then pays for a part of a shirt', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  // This test places two orders, so it needs more time.
  test.setTimeout(180_000);
  await prepareMember(page, backEnd);
  await openAppWithLink(page, '/gift-card');
  await press(page, 'shop e-gift cards');
  const buy = getGreetingField('BuyNowBtn', page);
  await buy.click();
  await expect(page.getByText('Please enter a valid name for the recipient.')).toBeVisible();
  await fillInGreeting(page);
  await buy.click();
  await expect(page.getByText('Select a value before adding to bag.')).toBeInViewport();
  await page.getByRole('radio', { name: 'select $50' }).click();
  await saveScreenshot(page, 'greeting');
  await waitUntilButtonsRespond();
  await buy.click();
  await expect(page.getByText('Your item has been added to cart')).toBeVisible();

  await openCheckout(page);
  await page.getByText('ann@example.com').click();
  await getGreetingField('To', page).fill('Anna');
  await press(page, 'use delivery option');
  await payWithSavedCard(page);
  await expect(page.getByText('THANK YOU FOR YOUR ORDER, Sam')).toBeVisible();
  await expect(page.getByText('ann@example.com')).toBeVisible();
  await saveScreenshot(page, 'ordered');
  const phone = new Phone(backEnd);
  const { emails } = await phone.control({});
  const [, number = '', pin = ''] = /Number (\d+), PIN (\d+)/.exec(emails.at(-1)?.text ?? '') ?? [];

  await openAppWithLink(page, `/shop/product/${findInStock('shirt')}`);
  await press(page, 'add to bag');
  await expect(page.getByText('Item Added to Bag for Ship')).toBeVisible();
  await openAppWithLink(page, '/cart');
  await openCheckout(page);
  await page.getByTestId('Checkout.PaymentContainer.ID').click();
  const row = (name: string) => page.getByTestId(`PaymentDetails.${name}.ID`);
  await row('AddGiftCard').click();
  await row('GiftCardNumberInput').fill(number);
  await row('GiftCardPinInput').fill(pin);
  await row('ArrowButton').click();
  await expect(row('GiftCardPrice')).toHaveText('$50.00');
  await page
    .getByRole('checkbox', { name: /^Credit or Debit Card \d/ })
    .first()
    .click();
  await press(page, 'use this payment option');
  await payWithSavedCard(page);
  // After an order, the shopper has no bag. A request for a missing bag fails with 400, and the browser logs an error.
  expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
});

test('a plastic gift card needs an amount, and cannot be in the same bag as an e-gift card', async ({
  page,
  backEnd,
}) => {
  await prepareMember(page, backEnd);
  await openAppWithLink(page, '/gift-card');
  await press(page, 'shop gift cards');
  await press(page, 'add to bag');
  await expect(page.getByText('Select a value before adding to bag.')).toBeVisible();
  await page.getByRole('radio', { name: 'select $75' }).click();
  await press(page, 'QTY 1');
  await page.getByTestId('QuantitySelection.Options.1.ID').click();
  await saveScreenshot(page, 'plastic');
  await press(page, 'add to bag');
  await expect(page.getByText('Your item has been added to cart')).toBeVisible();
  const subTotal = page.getByRole('dialog').getByTestId('Cart.OrderPriceSubtotal.ID');
  await expect(subTotal).toContainText('$150.00');

  await openAppWithLink(page, '/gift-card');
  await press(page, 'shop e-gift cards');
  await page.getByRole('radio', { name: 'select $50' }).click();
  await fillInGreeting(page);
  await getGreetingField('BuyNowBtn', page).click();
  await expect(page.getByText(/Please remove these items before adding an eGift card/)).toBeVisible();
  await saveScreenshot(page, 'refused');
});

import type { Page } from '@playwright/test';
import { expect, test } from './test.ts';

async function openCatalogueEntry(page: Page, name: string) {
  await page.goto('/?env=vka_local');
  await page.keyboard.press('Control+Shift+S');
  await page.getByRole('button', { name: 'Open the catalogue' }).click();
  await page.keyboard.press('Control+Shift+S');
  await page.getByTestId('Catalogue.Ground').getByRole('button', { name, exact: true }).click();
  await page.getByRole('heading', { name, exact: true }).waitFor();
}

const saveScreenshot = (page: Page, name: string) =>
  page.screenshot({ path: `screenshots/forms/${name}.png`, scale: 'css', animations: 'disabled' });

test('a long form can be filled in, corrected and sent with the keyboard only', async ({ page }) => {
  test.setTimeout(180_000);
  await openCatalogueEntry(page, 'Long form');
  const field = (name: string) => page.getByTestId(`LongForm.${name}`);
  const errors = page.getByRole('alert').filter({ hasText: /./ });
  const { keyboard } = page;

  // The form is empty, so every required field shows an error, and the first one gets the focus.
  await field('Send').focus();
  await keyboard.press('Enter');
  await expect(field('firstName')).toBeFocused();
  await expect(errors).toHaveCount(11);
  await expect(errors.first()).toHaveText('First name is a required field');
  await expect(errors.first()).toBeInViewport();
  await saveScreenshot(page, 'refused');

  const write = async (name: string, text: string) => {
    await expect(field(name)).toBeFocused();
    await keyboard.type(text);
    await keyboard.press('Enter');
  };
  await write('firstName', 'Mary Ann');
  await write('lastName', "O'Brien");
  await write('email', 'taken@example');
  await expect(page.getByText('Please enter a valid email address.')).toBeVisible();
  await expect(field('newPassword')).toBeFocused();
  await keyboard.type('Abcdefg1');
  await expect(page.getByText('• One special character')).toBeVisible();
  await saveScreenshot(page, 'password');
  await write('newPassword', '!');
  await write('birthday', '31022000');
  await expect(field('birthday')).toHaveValue('31/02/2000');
  await expect(page.getByText('Birthday is invalid')).toBeVisible();
  await write('line1', "12 O'Brien St, Apt #4");
  await write('city', 'New York');

  // The next field is a picker. It opens by itself, and returns the focus to its field when it closes.
  await expect(page.getByRole('combobox', { name: 'State' })).toBeFocused();
  await saveScreenshot(page, 'picker');
  await keyboard.press('ArrowDown');
  await keyboard.press('Shift+Tab');
  await keyboard.press('Enter');
  await expect(field('state')).toHaveText(/New York/);
  await expect(field('state')).toBeFocused();

  await keyboard.press('Tab');
  await write('zip', '1000');
  await expect(page.getByText('ZIP is invalid')).toBeVisible();
  await write('phone', '(415)555-1234');
  // Adds missing digits in the middle of the card number.
  await expect(field('cardNumber')).toBeFocused();
  await keyboard.type('6011009425');
  for (const _sign of '94 25') await keyboard.press('ArrowLeft');
  await write('cardNumber', '099013');
  await expect(field('cardNumber')).toHaveValue('6011 0009 9013 9425');
  await expect(page.getByText('Please enter a valid credit card.')).toBeVisible();
  await write('expiration', '1230');
  await write('cvv', '123');
  await expect(field('terms')).toBeFocused();
  await keyboard.press('Space');
  await expect(field('terms')).toBeChecked();

  // The form ignores a second press within half a second, so this repeats the press until `assertion` succeeds.
  const sendUntil = (assertion: () => Promise<void>) =>
    expect(async () => {
      await field('Send').focus();
      await keyboard.press('Enter');
      await assertion();
    }).toPass({ intervals: [600] });
  const focused = (name: string) => () => expect(field(name)).toBeFocused({ timeout: 1000 });
  const retype = async (text: string) => {
    await keyboard.press('ControlOrMeta+A');
    await keyboard.type(text);
  };
  // Each attempt to send moves the focus to the first remaining error.
  for (const [name, text] of [
    ['email', 'taken@example.com'],
    ['birthday', '29022000'],
    ['zip', '10001'],
    ['cardNumber', '4111111111111111'],
  ] as const) {
    await sendUntil(focused(name));
    await retype(text);
  }
  await sendUntil(focused('email'));
  await expect(page.getByText('The email address you entered is already in use.')).toBeInViewport();
  await saveScreenshot(page, 'taken');
  await retype('mary.ann@example.com');
  await sendUntil(() => expect(field('Sent')).toBeVisible({ timeout: 1000 }));
  expect(JSON.parse(await field('Sent').innerText())).toEqual({
    firstName: 'Mary Ann',
    lastName: "O'Brien",
    email: 'mary.ann@example.com',
    newPassword: 'Abcdefg1!',
    birthday: '29/02/2000',
    line1: "12 O'Brien St, Apt #4",
    city: 'New York',
    state: { code: 'NY', name: 'New York' },
    zip: '10001',
    phone: '(415)555-1234',
    cardNumber: '4111 1111 1111 1111',
    expiration: '12/30',
    cvv: '123',
    terms: true,
  });
  await saveScreenshot(page, 'sent');
});

test('a form in a popup keeps its field and its buttons above the keyboard', async ({ page }) => {
  await openCatalogueEntry(page, 'Everything that opens');
  await page.getByRole('button', { name: 'Order cancellation' }).click();
  const dialog = page.getByRole('dialog', { name: 'Please select' });
  await page.evaluate(`stage.emit('keyboard', 'height', 300)`);
  await dialog.getByRole('checkbox', { name: 'Other reason' }).click();
  const message = dialog.getByRole('textbox');
  await message.click();
  const free = { top: 0, bottom: 844 - 300 - 40 };
  await expect
    .poll(async () => {
      const { y = 0, height = 0 } = (await message.boundingBox()) ?? {};
      return y >= free.top && y + height <= free.bottom;
    })
    .toBe(true);
  await saveScreenshot(page, 'popup-keyboard');
  const { y = 0, height = 0 } = (await dialog.boundingBox()) ?? {};
  expect(y + height).toBe(free.bottom);
});

import { findInStock, Phone } from '../backend/testing.ts';
import { takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareGuest, prepareMember, waitUntilButtonsRespond } from './visitors.ts';

const shops = [
  { place: 'Austin', env: 'vka_local', locale: 'en-US', price: /^\$\d/, added: 'Item Added to Bag for Ship' },
  { place: 'Berlin', env: 'vke_local', locale: 'de-DE', price: /^[\d.,]+\s€$/, added: 'Liegt jetzt im Warenkorb' },
  { place: 'Warsaw', env: 'vke_local', locale: 'pl-PL', price: /^[\d.,\s]+\szł$/, added: 'Produkt jest w koszyku' },
  { place: 'Bengaluru', env: 'merak_local', locale: 'en-IN', price: /^₹/, added: 'Item added to bag' },
];

for (const { place, env, locale, price, added } of shops)
  test(`${place}: the product page asks for a size, and a double click adds the product once`, async ({
    page,
    backEnd,
    consoleErrors,
  }) => {
    const shirt = findInStock('shirt');
    // Guests may browse only in the Americas.
    await (env === 'vka_local' ? prepareGuest(page) : prepareMember(page, backEnd));
    const link = encodeURIComponent(`vell://app/shop/product/${shirt.slice(0, 9)}`);
    await page.goto(`/?env=${env}&locale=${locale}&link=${link}`);
    await expect(page.getByTestId('ProductDisplay.ProductTitle.ID')).toBeVisible();
    // Looks only at visible prices, because the tabs in the background have products, too.
    await expect(page.getByText(price).filter({ visible: true }).first()).toBeVisible();
    await takeScreenshot(page, `product-${place}`);

    const button = page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true });
    await button.click();
    await expect(page.getByRole('alert')).toBeInViewport();
    await page.getByRole('radio', { name: new RegExp(`(^|\\s)${shirt.slice(10)}(\\s|$)`) }).click();
    await waitUntilButtonsRespond();
    await page.screenshot({ path: `screenshots/product-${place}-chosen.png`, scale: 'css' });
    await button.dblclick();
    await expect(page.getByRole('alert').filter({ hasText: added })).toBeVisible();
    // Until the member has a bag in this country, requests for it fail with 400, and the browser logs an error.
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
    const { log } = await new Phone(backEnd).control({});
    const requests = log.filter(({ method, path }) => method === 'POST' && path.endsWith('/entries'));
    expect(requests.map(({ body, status }) => [status, body])).toMatchObject([
      [200, { product: { code: shirt }, quantity: 1 }],
    ]);
  });

test('India: the product page says whether the shop delivers to a pin code', async ({ page, backEnd }) => {
  const shirt = findInStock('shirt');
  await prepareMember(page, backEnd);
  await page.goto(`/?env=merak_local&link=${encodeURIComponent(`vell://app/shop/product/${shirt}`)}`);
  const line = page.getByTestId('ProductDisplay.RadioButtonSubtext.ID');
  await expect(line).toHaveText('In stock to ship. Ineligible for delivery to this pin code.');
  await page.getByTestId('ProductDisplay.ChangeLink.ID').click();
  const field = page.getByRole('textbox', { name: 'Pin Code' });
  await field.fill('01234');
  await field.press('Enter');
  await expect(page.getByText('Please enter a valid pin code.')).toBeVisible();
  await field.fill('560001');
  await field.blur();
  await expect(line).toHaveText('In stock to ship. Eligible for delivery.');
  await expect(page.getByText('560001')).toBeInViewport();
  await page.screenshot({ path: 'screenshots/product-pin-code.png', scale: 'css' });
});

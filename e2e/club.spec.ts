import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import { findInStock } from '../backend/testing.ts';
import type { Cart } from '../src/records/cart.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { scanCode } from './scan.ts';
import { expect, test } from './test.ts';
import { prepareEuropeanMember, prepareMember } from './visitors.ts';

const { Cart: bag, ProfileScreen: profile } = automationIds;

const saveScreenshot = (page: Page, name: string) =>
  page.screenshot({ path: `screenshots/club-${name}.png`, scale: 'css' });
const getCoinButton = (page: Page, index: number) =>
  page.getByTestId(bag.CoinButton.replace('{{index}}', String(index)));

test('a member in London sees coins and benefits, and a till can scan the codes of the member card and of a voucher', async ({
  page,
  backEnd,
}) => {
  const phone = await prepareEuropeanMember(page, backEnd);
  await page.goto('/?env=vke_local&link=vell://app/profile');
  await expect(page.getByTestId(profile.NumberOfCoins)).toHaveText('710 COINS');
  await expect(page.getByText('Earn 90 coins to unlock a £20 Voucher')).toBeVisible();
  await expect(page.getByText('10% off for a friend of denim')).toBeVisible();
  await saveScreenshot(page, 'europe');

  await page.getByTestId(profile.MemberIDLink).click();
  const card = page.getByTestId(profile.VellsCard).last();
  await expect(card).toBeInViewport();
  expect(await scanCode(card.locator('img').last(), 'digits', 90)).toBe('70000047');

  await getCoinButton(page, 0).dblclick();
  const voucher = page.getByRole('img', { name: /£5/ });
  await expect(voucher).toHaveCount(1);
  expect(await scanCode(voucher.locator('svg').last().locator('..'), 'bars', 90)).toBe('COINS5');
  await saveScreenshot(page, 'voucher');
  await page.getByRole('button', { name: 'Close current screen' }).click();
  await expect(voucher).toHaveCount(0);
  await expect(getCoinButton(page, 2)).toBeDisabled();
  // The till deducts the coins, not the app. So the app has only requested the codes.
  const { log } = await phone.control({});
  expect(log.filter(({ method, path }) => method === 'POST' && /loyalty|voucher/.test(path))).toMatchObject([
    { path: expect.stringContaining('qrcode') },
    { path: expect.stringContaining('qrcode') },
    { path: expect.stringContaining('qrcode') },
  ]);
});

test('two presses on a coin voucher apply it once, even if the connection breaks', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  const phone = await prepareEuropeanMember(page, backEnd);
  const site = '/vma/commerce/v1/vellGBSite/users/current/carts/current';
  const shirts = { product: { code: findInStock('shirt') }, quantity: 3 };
  await phone.sendRequest('POST', `${site}/entries`, { body: shirts });
  await page.goto(`/?env=vke_local&locale=en-GB&link=vell://app/shop/product/${shirts.product.code}`);
  await page.getByRole('button', { name: 'Go to cart' }).last().click();
  await phone.control({ next: { route: 'POST *voucher/apply', drop: true } });
  await getCoinButton(page, 0).dblclick();
  await expect(getCoinButton(page, 0)).toBeChecked();
  await expect(page.getByRole('alert')).toHaveText(['COINS5 applied.']);
  await saveScreenshot(page, 'coins');

  const { log } = await phone.control({});
  expect(log.filter(({ path, status }) => path.endsWith('/voucher/apply') && status === 200)).toHaveLength(1);
  const applied = async () => (await phone.sendRequest<Cart>('GET', site)).body.appliedVouchers;
  expect(await applied()).toMatchObject([{ code: 'COINS5' }]);

  // If a second voucher cannot be applied, the shopper keeps the first one.
  await phone.control({ next: { route: 'POST *voucher/apply', status: 502, body: {} } });
  await getCoinButton(page, 1).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(getCoinButton(page, 0)).toBeChecked();
  expect(await applied()).toMatchObject([{ code: 'COINS5' }]);
  // The browser logs an error for the lost answer and for the failed request.
  consoleErrors.splice(0);
});

test('an American member has a QR code that can be scanned, and can open a benefit', async ({ page, backEnd }) => {
  await prepareMember(page, backEnd);
  await page.goto('/?env=vka_local&link=vell://app/profile');
  const code = page.getByTestId(profile.QrCodeImage);
  expect(await scanCode(code.locator('svg'), 'fields')).toBe(signIns.regular.uid);
  await saveScreenshot(page, 'america');
  await code.click();
  const large = page.getByRole('img', { name: `ID: ${signIns.regular.uid}` });
  await expect(large).toBeInViewport();
  expect(await scanCode(large, 'fields')).toBe(signIns.regular.uid);
  await page.getByRole('button', { name: 'Close current screen' }).click();

  await page.getByTestId(profile.VKABenefitContainer).click();
  await expect(page.getByRole('link', { name: /Your birthday treat/ })).toBeVisible();
  await saveScreenshot(page, 'benefits');
});

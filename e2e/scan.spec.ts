import { items } from '../backend/catalogue/styles.ts';
import { expect, test } from './test.ts';
import { fillStorage, prepareMember } from './visitors.ts';

test('a scanned label opens its product, and an unknown label leads back to the camera', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  const { style, variants } = items.find((item) => item.style.saleState === 'normal') ?? {};
  await prepareMember(page, backEnd);
  // Simulates a shopper in a store: the phone has already reported the visit to the app.
  const geofence = { description: 'Market Street', externalId: '4321' };
  const visit = { events: [{ type: 'user.entered_geofence', geofence }] };
  await fillStorage(page, { RADAR_DATA: JSON.stringify(visit), 'permission:camera': 'granted' });
  await page.goto('/?env=vka_local');
  await page.getByRole('tab', { name: 'Shop' }).click();
  await page.getByRole('button', { name: 'Tap to Scan' }).click();
  await expect(page.getByRole('heading', { name: 'SCAN TO START' })).toBeVisible();
  await page.screenshot({ path: 'screenshots/scan-start.png', scale: 'css' });
  await page.getByRole('button', { name: 'tap to scan', exact: true }).last().click();

  const code = page.getByRole('textbox', { name: 'Code' });
  await code.fill('000000000000');
  await code.press('Enter');
  await expect(page.getByRole('heading', { name: 'BARCODE NOT RECOGNIZED' })).toBeVisible();
  await page.screenshot({ path: 'screenshots/scan-unknown.png', scale: 'css' });
  await page.getByRole('button', { name: 'scan another item' }).click();
  await expect(page.getByRole('heading', { name: 'BARCODE NOT RECOGNIZED' })).toBeHidden();
  await code.fill(variants?.[0]?.upc ?? '');
  await code.press('Enter');
  await expect(page.getByTestId('ProductDisplay.ProductTitle.ID')).toHaveText(new RegExp(style?.name ?? 'none', 'i'));
  await expect(code).toBeHidden();
  // The unknown code leads to an error 404, which the browser logs.
  expect(consoleErrors.splice(0).filter((error) => !error.includes('404'))).toEqual([]);
});

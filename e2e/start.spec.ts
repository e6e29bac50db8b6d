import { expect, test } from './test.ts';

for (const [environment, text] of [
  ['vka_local', 'Americas'],
  ['vke_local', 'Europe'],
  ['merak_local', 'Asia'],
  ['merak_store', 'Environment Error.'],
] as const) {
  test(`${environment} opens, and is remembered`, async ({ page }) => {
    await page.goto(`/?env=${environment}`);
    await expect(page.getByText(text)).toBeVisible();
    await page.screenshot({ path: `screenshots/start-${environment}.png` });
    await page.goto('/');
    await expect(page.getByText(text)).toBeVisible();
  });
}

import { expect, test } from './test.ts';

for (const [environment, edition] of [
  ['vka_local', 'Americas'],
  ['vke_local', 'Europe'],
  ['merak_local', 'Asia'],
]) {
  test(`${environment} opens, and is remembered`, async ({ page }) => {
    await page.goto(`/?env=${environment}`);
    await expect(page.getByText(`${edition}`)).toBeVisible();
    await page.screenshot({ path: `screenshots/start-${environment}.png` });
    await page.goto('/');
    await expect(page.getByText(`${edition}`)).toBeVisible();
  });
}

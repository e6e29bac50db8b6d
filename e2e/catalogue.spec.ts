import { expect, test } from './test.ts';

for (const scheme of ['Light', 'Dark'])
  test(`every entry of the catalogue draws in the ${scheme.toLowerCase()} scheme`, async ({ page }) => {
    // Some thirty pictures of whole pages take their time.
    test.setTimeout(180_000);
    await page.goto('/?env=merak_store');
    await page.keyboard.press('Control+Shift+S');
    await page.getByRole('button', { name: 'Open the catalogue' }).click();
    await page.keyboard.press('Control+Shift+S');
    await page.getByRole('heading', { name: 'Catalogue' }).waitFor();
    if (scheme === 'Dark') await page.getByRole('button', { name: 'Dark', exact: true }).click();

    const ground = page.getByTestId('Catalogue.Ground');
    const names = await ground.getByRole('button').allInnerTexts();
    expect(names.length).toBeGreaterThan(20);
    for (const name of names) {
      await ground.getByRole('button', { name, exact: true }).click();
      await expect(page.getByRole('heading', { name, exact: true }).first()).toBeVisible();
      await page.waitForFunction('[...document.images].every(({ complete }) => complete)');
      await page.screenshot({
        path: `screenshots/catalogue/${name}-${scheme}.png`.replaceAll(/[ ,]+/g, '-'),
        scale: 'css',
      });
      await page.getByRole('button', { name: 'Back', exact: true }).click();
    }
  });

import type { Locator, Page } from '@playwright/test';
import { expect, test } from './test.ts';
import { drag } from './touch.ts';

/** How to change each kind of control, by its accessibility role. */
const changeControlByRole: Record<string, (control: Locator) => Promise<unknown>> = {
  switch: (control) => control.click(),
  checkbox: (control) => control.click(),
  radio: (control) => control.click(),
  combobox: (control) => control.selectOption({ index: 1 }),
  textbox: (control) => control.fill('12'),
  slider: (control) => control.press('ArrowRight'),
};

/**
 * Changes all controls that a person could reach. Counts them again each time, because one control may remove others.
 */
async function changeAllControls(ground: Locator) {
  for (const [role, change] of Object.entries(changeControlByRole)) {
    const all = ground.getByRole(role as 'switch', { disabled: false }).filter({ visible: true });
    for (let at = 0; at < (await all.count()); at += 1) await change(all.nth(at));
  }
  await expect(ground).toBeVisible();
}

async function openCatalogue(page: Page) {
  await page.goto('/?env=merak_store');
  await page.keyboard.press('Control+Shift+S');
  await page.getByRole('button', { name: 'Open the catalogue' }).click();
  await page.keyboard.press('Control+Shift+S');
  await page.getByRole('heading', { name: 'Catalogue' }).waitFor();
  return page.getByTestId('Catalogue.Ground');
}

/** Four tests share the components, because taking a screenshot of each component takes time. */
const testPartIndexes = [0, 1, 2, 3];
const testCases = ['Light', 'Dark'].flatMap((scheme) => testPartIndexes.map((share) => ({ scheme, share })));

for (const { scheme, share } of testCases)
  test(`the catalogue shows every component in the ${scheme.toLowerCase()} colour scheme, part ${share + 1}`, async ({
    page,
  }) => {
    const ground = await openCatalogue(page);
    if (scheme === 'Dark') await page.getByRole('button', { name: 'Dark', exact: true }).click();

    const names = await ground.getByRole('button').allInnerTexts();
    expect(names.length).toBeGreaterThan(20);
    for (const name of names.filter((_, at) => at % testPartIndexes.length === share)) {
      await ground.getByRole('button', { name, exact: true }).click();
      await expect(page.getByRole('heading', { name, exact: true }).first()).toBeVisible();
      await page.waitForFunction('[...document.images].every(({ complete }) => complete)');
      await page.screenshot({
        path: `screenshots/catalogue/${name}-${scheme}.png`.replaceAll(/[ ,]+/g, '-'),
        scale: 'css',
      });
      if (scheme === 'Light') await changeAllControls(ground);
      await page.getByRole('button', { name: 'Back', exact: true }).click();
    }
  });

test('two fingers open a gallery; one finger changes its picture, and closes it', async ({ page }) => {
  await openCatalogue(page);
  await page.getByRole('button', { name: 'Zoom carousel', exact: true }).click();
  const previous = page.getByRole('button', { name: 'Show previous' });
  await expect(page.getByRole('button', { name: 'Show next' })).toBeVisible();
  await expect(previous).toBeHidden();

  const [middle, left, right] = [
    { x: 190, y: 200 },
    { x: 60, y: 200 },
    { x: 320, y: 200 },
  ];
  await drag(page, 'Catalogue.Ground', [middle, left], [{ x: 200, y: 200 }, right]);
  const gallery = page.getByRole('dialog', { name: 'Zoom' });
  await expect(gallery.getByRole('button', { name: 'Next' })).toBeVisible();

  await drag(page, 'Catalogue.Ground', [
    { x: 300, y: 300 },
    { x: 100, y: 300 },
  ]);
  await expect(gallery.getByRole('button', { name: 'Previous' })).toBeVisible();
  await drag(page, 'Catalogue.Ground', [
    { x: 190, y: 300 },
    { x: 190, y: 500 },
  ]);
  await expect(gallery).toBeHidden();
  // The carousel has moved to the picture that was last open in the gallery.
  await expect(previous).toBeVisible();
});

test('the controls of a video work, and a card of the feed opens its page, which has a link', async ({ page }) => {
  const ground = await openCatalogue(page);
  await ground.getByRole('button', { name: 'Video', exact: true }).click();
  const film = ground.locator('video').first();
  await ground.getByRole('button', { name: 'Show video controls' }).first().click();
  await ground.getByRole('button', { name: 'Unmute video audio' }).click();
  await expect(film).toHaveJSProperty('muted', false);
  await ground.getByRole('button', { name: 'Pause video' }).click();
  await expect(film).toHaveJSProperty('paused', true);
  await page.getByRole('button', { name: 'Back', exact: true }).click();

  await ground.getByRole('button', { name: 'Feed of cards', exact: true }).click();
  await ground.getByRole('button', { name: 'Denim for all days' }).click();
  await expect(ground.getByText('A page of its own')).toBeInViewport({ ratio: 1 });
  await ground.getByRole('link', { name: 'Shop now' }).click();
  await expect(ground.getByRole('status')).toHaveText('Leads to vell://app/shop');
});

import type { Page } from '@playwright/test';
import { expect, test } from './test.ts';
import { comeBack, comeBackAsMember, takeBreath } from './visitors.ts';

const havePictures = (page: Page) => page.waitForFunction('[...document.images].every(({ complete }) => complete)');
const shoot = async (page: Page, name: string) => {
  await havePictures(page);
  await page.screenshot({ path: `screenshots/discover-${name}.png`, scale: 'css' });
};

const editions = {
  Austin: 'env=vka_local',
  Berlin: 'env=vke_local&locale=de-DE',
  Bengaluru: 'env=merak_local&locale=en-IN',
};
for (const [place, query] of Object.entries(editions))
  test(`${place}: the first tab shows what is new, and its products open`, async ({ page, backEnd, consoleErrors }) => {
    await (place === 'Austin' ? comeBack(page) : comeBackAsMember(page, backEnd));
    await page.goto(`/?${query}`);
    await page.getByRole('tab').first().click();
    await expect(page.getByRole('link', { name: /denim days are here/ })).toBeVisible();
    await shoot(page, place);
    const product = page.getByRole('link', { name: /sneakers/i }).first();
    await product.scrollIntoViewIfNeeded();
    await shoot(page, `${place}-products`);
    await product.click();
    await expect(page.getByTestId('ProductDisplay.ProductTitle.ID')).toHaveText(/sneakers/i);
    // Who has no bag in a country yet gets one there, and the browser reports that there was none.
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
  });

test('cards open stories: one to scroll through, whose links lead to the shop, and one to leaf through', async ({
  page,
}) => {
  await comeBack(page);
  await page.goto(`/?env=vka_local&link=${encodeURIComponent('vell://app/discover')}`);
  const isPlaying = () => page.evaluate(() => [...document.querySelectorAll('video')].map(({ paused }) => !paused));
  const trucker = page.getByRole('button', { name: 'Read the story' });
  await page.mouse.move(200, 400);
  await expect(async () => {
    await page.mouse.wheel(0, 300);
    await expect(trucker).toBeInViewport({ timeout: 500 });
  }).toPass();
  await expect.poll(isPlaying).toContain(true);
  await shoot(page, 'film');
  await trucker.click();

  const story = page.getByRole('dialog');
  await expect(story.getByText('Two pockets, seven buttons')).toBeAttached();
  await expect.poll(isPlaying).not.toContain(true);
  await takeBreath();
  await takeBreath();
  await shoot(page, 'story');
  const all = story.getByRole('button', { name: 'shop trucker jackets' });
  await expect(async () => {
    await page.mouse.wheel(0, 400);
    await expect(all).toBeInViewport({ timeout: 500 });
  }).toPass();
  await shoot(page, 'story-end');
  await all.click();
  await expect(page).toHaveURL(/#ProductListScreen$/);
  await page.getByRole('button', { name: 'Return to previous screen' }).click();

  const fits = page.getByRole('button', { name: 'See the fits' });
  await page.mouse.move(200, 400);
  await expect(async () => {
    await page.mouse.wheel(0, 300);
    await expect(fits).toBeInViewport({ timeout: 500 });
  }).toPass();
  await fits.click();
  await shoot(page, 'pages');
  await page.getByRole('link', { name: /wide leg, high rise/ }).click({ position: { x: 200, y: 200 } });
  const last = page.getByRole('link', { name: /straight from waist to hem/ });
  await expect(last).toBeInViewport({ ratio: 0.9 });
  await takeBreath();
  await last.click({ position: { x: 200, y: 200 } });
  await expect(page).toHaveURL(/#DiscoverScreen$/);
});

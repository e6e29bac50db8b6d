import type { Page } from '@playwright/test';
import { expect } from './test.ts';

export const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();

/** Waits until this screen is in front. The page's address ends with the name of the front screen. */
export const expectScreen = (page: Page, name: string) => expect(page).toHaveURL(new RegExp(`#${name}$`));

/** Saves a screenshot for people to look at, once all images have loaded. */
export async function takeScreenshot(page: Page, name: string) {
  await page.waitForFunction('[...document.images].every(({ complete }) => complete)');
  await page.screenshot({ path: `screenshots/${name}.png`, scale: 'css' });
}

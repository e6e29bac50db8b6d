import type { Page } from '@playwright/test';
import { expect } from './test.ts';

// What every test does with the screen in front.

export const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();

/** The page's address names the screen. */
export const expectScreen = (page: Page, name: string) => expect(page).toHaveURL(new RegExp(`#${name}$`));

/** For people to look at, once everything on it has loaded. */
export async function takePicture(page: Page, name: string) {
  await page.waitForFunction('[...document.images].every(({ complete }) => complete)');
  await page.screenshot({ path: `screenshots/${name}.png`, scale: 'css' });
}

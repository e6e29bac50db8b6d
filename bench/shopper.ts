import type { Browser, Page } from '@playwright/test';
import { prepareGuest } from '../e2e/visitors.ts';

/** Opens the app as a shopper who has already answered the permission dialogs. */
export async function openApp(browser: Browser, address: string): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await prepareGuest(page);
  await page.goto(address);
  return page;
}

export const getJeansListUrl = (origin: string): string =>
  `${origin}/?env=vka_local&link=${encodeURIComponent('vell://app/shop/products/men_jeans?headerTitle=Jeans')}`;

/** Returns from a product to the list. */
export async function goBack(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Return to previous screen' }).click();
  await page.getByTestId('ProductDisplay.ProductTitle.ID').waitFor({ state: 'detached' });
}

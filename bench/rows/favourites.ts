import type { Browser } from '@playwright/test';
import { signIns } from '../../backend/members/seeds.ts';
import { Phone } from '../../backend/testing.ts';
import { prepareSession } from '../../e2e/visitors.ts';
import type { Favourites } from '../../src/records/favourites.ts';
import { measureInTurns, type Row } from '../row.ts';
import { scrollDown } from '../scrolling.ts';

async function measureScrolling(browser: Browser, origin: string, count: number): Promise<number> {
  const phone = new Phone({ origin, close: async () => {} });
  const { refresh_token = '' } = (await phone.signIn(signIns.regular)).body;
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await prepareSession(page, refresh_token);
  // Repeats the member's favourites until the list has `count` of them.
  await page.route(/\/favorites\?/, async (route) => {
    const response = await route.fetch();
    const list = (await response.json()) as Favourites;
    const entries = Array.from({ length: count }, (_, at) => {
      const { product } = list.entries[at % list.entries.length] as Favourites['entries'][number];
      return { entryNumber: at, product: { ...product, code: String(100_000_000 + at) + product.code.slice(9) } };
    });
    await route.fulfill({ response, json: { ...list, entries } });
  });
  await page.goto(`${origin}/?env=vka_local`);
  await page.getByRole('tab', { name: /favorites/i }).click();
  await page.getByText(`${count} items`).waitFor();
  await page.waitForTimeout(1000);
  return (await scrollDown(page)).work;
}

export default {
  title: 'Work for scrolling down ten screens of 500 favourites / of 50',
  unit: 'ms',
  measure: ({ browser, origin }) =>
    measureInTurns(
      5,
      () => measureScrolling(browser, origin, 500),
      () => measureScrolling(browser, origin, 50),
    ),
} satisfies Row;

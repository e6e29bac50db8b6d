import type { Browser, Page } from '@playwright/test';
import { Catalogue } from '../../backend/catalogue/catalogue.ts';
import { items } from '../../backend/catalogue/styles.ts';
import { signIns } from '../../backend/members/seeds.ts';
import { Phone } from '../../backend/testing.ts';
import { prepareSession } from '../../e2e/visitors.ts';
import { measureInTurns, type Row } from '../row.ts';

const catalogue = new Catalogue();
const variantsInStock = items
  .filter(({ style }) => style.saleState === 'normal' && !style.line.giftCard)
  .flatMap(({ variants }) => variants.find((variant) => catalogue.stockOnline(variant) >= 10) ?? []);

async function openBag(browser: Browser, origin: string, member: { uid: string; password: string }, rows: number) {
  const phone = new Phone({ origin, close: async () => {} });
  const { refresh_token = '' } = (await phone.signIn(member)).body;
  await phone.sendToShop('POST', '/carts');
  for (const { code } of variantsInStock.slice(0, rows))
    await phone.sendToShop('POST', '/carts/current/entries', { body: { product: { code }, quantity: 1 } });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await prepareSession(page, refresh_token);
  await page.goto(`${origin}/?env=vka_local`);
  await page.getByRole('tab', { name: /bag/i }).click();
  await page.locator('[data-testid="Cart.OrderCheckOut.ID"][aria-busy="false"]').waitFor();
  return page;
}

/**
 * Chooses another quantity. Resolves to the milliseconds from the release of the button until the new total is visible,
 * measured in the page.
 */
async function measureQuantityChange(page: Page, quantity: number): Promise<number> {
  await page
    .getByTestId(/^Cart.ProductQuantityButton/)
    .first()
    .click();
  const option = page.getByTestId(`QuantitySelection.Options.${quantity}.ID`);
  await option.waitFor();
  await page.evaluate(() => {
    const sum = () => document.querySelector('[data-testid="Cart.OrderPriceTotal.ID"]')?.textContent;
    const before = sum();
    const measured = new Promise<number>((resolve) => {
      const start = () => {
        const startTime = performance.now();
        const waitForChange = () =>
          requestAnimationFrame(sum() === before ? waitForChange : () => resolve(performance.now() - startTime));
        waitForChange();
      };
      document.addEventListener('pointerup', start, { capture: true, once: true });
    });
    Object.assign(globalThis, { measured });
  });
  await option.click();
  const time = await page.evaluate<number>('measured');
  // Waits until the quantity sheet has closed, and the stock is loaded.
  await page.waitForTimeout(1500);
  return time;
}

export default {
  title: 'One quantity changed in a bag of 50 / of 5',
  unit: 'ms',
  async measure({ browser, origin }) {
    const large = await openBag(browser, origin, signIns.regular, 50);
    const small = await openBag(browser, origin, signIns.newcomer, 5);
    let turn = 0;
    const next = () => 2 + (Math.floor(turn++ / 2) % 2);
    const times = await measureInTurns(
      9,
      () => measureQuantityChange(large, next()),
      () => measureQuantityChange(small, next()),
    );
    await Promise.all([large.close(), small.close()]);
    return times;
  },
} satisfies Row;

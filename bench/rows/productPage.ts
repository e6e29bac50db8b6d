import type { Locator, Page } from '@playwright/test';
import { measureInTurns, type Row } from '../row.ts';
import { getJeansListUrl, goBack, openApp } from '../shopper.ts';

/**
 * Taps `target`. Resolves to the milliseconds from the release of the button until the page has one more element that
 * matches `awaited`, measured in the page.
 */
async function measureTap(page: Page, target: Locator, awaited: string): Promise<number> {
  await page.evaluate((selector) => {
    const count = () => document.querySelectorAll(selector).length;
    const before = count();
    const measured = new Promise<number>((resolve) => {
      const start = () => {
        const startTime = performance.now();
        const waitForChange = () =>
          requestAnimationFrame(count() > before ? () => resolve(performance.now() - startTime) : waitForChange);
        waitForChange();
      };
      document.addEventListener('pointerup', start, { capture: true, once: true });
    });
    Object.assign(globalThis, { measured });
  }, awaited);
  await target.click();
  return page.evaluate<number>('measured');
}

export default {
  title: 'Tap to a product page / to an empty page',
  unit: 'ms',
  async measure({ browser, origin }) {
    const shop = await openApp(browser, getJeansListUrl(origin));
    const tile = shop.getByTestId(/^Search\.ProductTitle/).first();
    await tile.waitFor();
    const trial = await openApp(browser, `${origin}/?env=vka_local`);
    await trial.getByRole('tablist').waitFor();
    await trial.keyboard.press('Control+Shift+S');
    await trial.getByRole('button', { name: 'Walk through the trial pages' }).click();
    await trial.getByRole('button', { name: 'Close', exact: true }).click();

    const times = await measureInTurns(
      9,
      async () => {
        const time = await measureTap(shop, tile, '[data-testid="ProductDisplay.ProductTitle.ID"]');
        await goBack(shop);
        return time;
      },
      async () => {
        const time = await measureTap(
          trial,
          trial.getByRole('button', { name: 'push', exact: true }),
          '[id^="screen-"]',
        );
        await trial.getByRole('button', { name: 'pop', exact: true }).click();
        // Waits until the transition is over.
        await trial.waitForTimeout(600);
        return time;
      },
    );
    await Promise.all([shop.close(), trial.close()]);
    return times;
  },
} satisfies Row;

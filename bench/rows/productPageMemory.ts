import type { Row } from '../row.ts';
import { getJeansListUrl, goBack, openApp } from '../shopper.ts';

export default {
  title: 'Memory after 30 product pages / after one',
  unit: 'MB',
  async measure({ browser, origin }) {
    const page = await openApp(browser, getJeansListUrl(origin));
    const tiles = page.getByTestId(/^Search\.ProductTitle/);
    await tiles.first().waitFor();
    const session = await page.context().newCDPSession(page);

    const visit = async (position: number) => {
      await tiles.nth(position).click();
      await page.getByTestId('ProductDisplay.ProductQuantitySelector.ID').waitFor();
      await goBack(page);
    };
    const memory = async () => {
      await session.send('HeapProfiler.collectGarbage');
      return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6;
    };
    await visit(0);
    const reference = await memory();
    for (let count = 1; count < 30; count++) await visit(count % 4);
    const ours = await memory();
    await page.close();
    return { ours, reference };
  },
} satisfies Row;

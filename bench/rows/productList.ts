import type { Browser, Page } from '@playwright/test';
import type { ProductList } from '../../src/records/search.ts';
import { inTurns, type Row } from '../row.ts';

/** Answers with that many products at once, made of those that the shop has. */
const fillList = (page: Page, count: number) =>
  page.route(/\/categories\/men_jeans\/products\?/, async (route) => {
    const response = await route.fetch();
    const list = (await response.json()) as ProductList;
    const products = Array.from({ length: count }, (_, at) => ({
      ...(list.products[at % list.products.length] as ProductList['products'][number]),
      code: String(100_000_000 + at),
    }));
    const pagination = { ...list.pagination, totalPages: 1, totalResults: count };
    await route.fulfill({ response, json: { ...list, products, pagination } });
  });

const steps = 24;

/** Milliseconds of work for the same way down a list, and the megabytes that the script holds at its end. */
async function scroll(browser: Browser, origin: string, count: number): Promise<{ work: number; memory: number }> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.addInitScript(() => {
    for (const question of ['@app_tracking_transparency', 'push_permission', 'location_permission'])
      localStorage.setItem(question, 'true');
  });
  await fillList(page, count);
  const link = encodeURIComponent('vell://app/shop/products/men_jeans?headerTitle=Jeans');
  await page.goto(`${origin}/?env=vka_local&link=${link}`);
  await page.getByRole('heading', { name: `Jeans (${count})` }).waitFor();

  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  const spent = async () =>
    (await session.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0;
  const before = await spent();
  await page.mouse.move(200, 500);
  for (let step = 0; step < steps; step++) {
    await page.mouse.wheel(0, 320);
    await page.waitForTimeout(50);
  }
  const work = ((await spent()) - before) * 1000;
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await page.close();
  return { work, memory: usedSize / 1e6 };
}

export default {
  what: 'Work for scrolling down ten screens of a list of 500 products / of 50',
  unit: 'ms',
  async measure({ browser, origin }) {
    const memories: number[] = [];
    const ours = async () => {
      const { work, memory } = await scroll(browser, origin, 500);
      memories.push(memory);
      return work;
    };
    const times = await inTurns(5, ours, async () => (await scroll(browser, origin, 50)).work);
    return { ...times, memory: memories.sort((a, b) => a - b)[2] };
  },
} satisfies Row;

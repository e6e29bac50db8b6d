import type { Browser, Page } from '@playwright/test';
import type { ProductList } from '../../src/records/search.ts';
import { measureInTurns, type Row } from '../row.ts';
import { scrollDown } from '../scrolling.ts';
import { getJeansListUrl, openApp } from '../shopper.ts';

/** Repeats the shop's products until the list has `count` of them, all on one page. */
const repeatProducts = (page: Page, count: number) =>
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

async function measureScrolling(browser: Browser, origin: string, count: number) {
  const page = await openApp(browser, 'about:blank');
  await repeatProducts(page, count);
  await page.goto(getJeansListUrl(origin));
  await page.getByRole('heading', { name: `Jeans (${count})` }).waitFor();
  return scrollDown(page);
}

export default {
  title: 'Work for scrolling down ten screens of a list of 500 products / of 50',
  unit: 'ms',
  async measure({ browser, origin }) {
    const memories: number[] = [];
    const ours = async () => {
      const { work, memory } = await measureScrolling(browser, origin, 500);
      memories.push(memory);
      return work;
    };
    const times = await measureInTurns(5, ours, async () => (await measureScrolling(browser, origin, 50)).work);
    return { ...times, memory: memories.sort((a, b) => a - b)[2] };
  },
} satisfies Row;

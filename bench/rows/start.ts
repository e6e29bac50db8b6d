import type { Browser } from '@playwright/test';
import { prepareGuest } from '../../e2e/visitors.ts';
import { measureInTurns, type Row } from '../row.ts';

/** CSS selectors. `drawn`: the page shows anything at all. `usable`: the open tab has a button. */
const selectors = {
  drawn: '#root > *',
  usable: '#root:has([role="tablist"]) [id^="screen-"]:not([inert]) [role="button"]',
};

/**
 * Opens a new page. Resolves to the milliseconds until an element matches `selector`, and to the script's memory in
 * megabytes.
 */
async function measureStart(
  browser: Browser,
  address: string,
  selector: string,
): Promise<{ time: number; memory: number }> {
  const page = await browser.newPage();
  await prepareGuest(page);
  await page.addInitScript((sign) => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector(sign)) return;
      performance.mark('there');
      console.debug('there');
      observer.disconnect();
    }).observe(document, { childList: true, subtree: true, attributeFilter: ['inert'] });
  }, selector);
  // The page itself reports when the element appears. Asking for the element would run Playwright's own script in the
  // middle of the app start.
  const appearance = page.waitForEvent('console', (message) => message.text() === 'there');
  await page.goto(address, { waitUntil: 'commit' });
  await appearance;
  const time = await page.evaluate(() => performance.getEntriesByName('there')[0]?.startTime ?? Number.NaN);
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await page.close();
  return { time, memory: usedSize / 1e6 };
}

export default {
  title: 'From navigation to the first usable tab / the same build without the app',
  unit: 'ms',
  async measure({ browser, origin }) {
    const memories: number[] = [];
    const ours = async () => {
      const { time, memory } = await measureStart(browser, `${origin}/?env=vka_local`, selectors.usable);
      memories.push(memory);
      return time;
    };
    const reference = async () => (await measureStart(browser, `${origin}/?bench=empty`, selectors.drawn)).time;
    const times = await measureInTurns(7, ours, reference);
    return { ...times, memory: memories.sort((a, b) => a - b)[3] };
  },
} satisfies Row;

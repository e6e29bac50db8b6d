import type { Browser } from '@playwright/test';
import { inTurns, type Row } from '../row.ts';

/** Opens a new page: milliseconds until something of ours is drawn, and the memory that its script then holds. */
async function start(browser: Browser, address: string): Promise<{ time: number; memory: number }> {
  const page = await browser.newPage();
  await page.addInitScript(() => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector('#root > *')) return;
      performance.mark('drawn');
      observer.disconnect();
    }).observe(document, { childList: true, subtree: true });
  });
  await page.goto(address);
  const mark = await page.waitForFunction(() => performance.getEntriesByName('drawn')[0]?.startTime);
  const time = (await mark.jsonValue()) ?? Number.NaN;
  const session = await page.context().newCDPSession(page);
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await page.close();
  return { time, memory: usedSize / 1e6 };
}

export default {
  what: 'Start in the browser / the same build without the app',
  unit: 'ms',
  async measure({ browser, origin }) {
    let memory = 0;
    const ours = async () => {
      const run = await start(browser, `${origin}/?env=vka_local`);
      memory = run.memory;
      return run.time;
    };
    const reference = async () => (await start(browser, `${origin}/?bench=empty`)).time;
    return { ...(await inTurns(15, ours, reference)), memory };
  },
} satisfies Row;

import type { Page } from '@playwright/test';

const steps = 24;

/**
 * Scrolls a fixed distance down the page, and closes it. Resolves to the milliseconds of work and the script's memory
 * in megabytes.
 */
export async function scrollDown(page: Page): Promise<{ work: number; memory: number }> {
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

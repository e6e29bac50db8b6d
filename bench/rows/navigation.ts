import type { Row } from '../row.ts';

/**
 * The trial page measures both times itself, so that messages between Playwright and the browser do not affect them.
 */
export default {
  title: '100 pushes and pops / 100 plain state updates',
  unit: 'ms',
  async measure({ browser, origin }) {
    const page = await browser.newPage();
    await page.goto(`${origin}/?env=merak_store`);
    await page.getByRole('main').waitFor();
    const runs: [number, number][] = [];
    await page.keyboard.press('Control+Shift+S');
    for (let run = 0; run < 5; run++) {
      await page.getByRole('button', { name: 'Measure a hundred pushes and pops' }).click();
      const result = await page.waitForFunction(`stage.calls('trial', 'measured')[${run}]?.args`);
      runs.push((await result.jsonValue()) as [number, number]);
    }
    await page.close();
    const median = (side: 0 | 1) => runs.map((run) => run[side]).sort((a, b) => a - b)[2] ?? Number.NaN;
    return { ours: median(0), reference: median(1) };
  },
} satisfies Row;

import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { startBackEnd } from '../backend/server.ts';
import { ensureChromium, findChromium } from '../scripts/chromium.ts';
import { exitsWithoutError, startTool } from '../scripts/tools.ts';
import type { Row } from './row.ts';

ensureChromium();
const app = mkdtempSync(join(tmpdir(), 'vells-bench-'));
process.on('exit', () => rmSync(app, { recursive: true, force: true }));
const build = startTool('expo', ['export', '--platform', 'web', '--output-dir', app], {
  env: { EXPO_PUBLIC_STAGE: '1' },
  stdio: 'ignore',
});
if (!(await exitsWithoutError(build))) console.log('The app could not be built, so rows that need it will fail.');

const backEnd = await startBackEnd({ app });
const browser = await chromium.launch({
  executablePath: findChromium(),
  // A library throws an error at each app start. Without this option, the first error makes Chromium parse the whole
  // script again while Playwright is connected, which slows the app start down.
  args: ['--js-flags=--no-enable-lazy-source-positions'],
});
const table: Record<string, object> = {};
for (const file of readdirSync(join(import.meta.dirname, 'rows')).sort()) {
  const { default: rows } = (await import(`./rows/${file}`)) as { default: Row | Row[] };
  for (const row of [rows].flat())
    try {
      const { ours, reference, memory, sequentialRequests, bagReads } = await row.measure({
        browser,
        origin: backEnd.origin,
      });
      const values = {
        ours,
        reference,
        ratio: ours / reference,
        'memory (MB)': memory,
        'requests in a row': sequentialRequests,
        'whole bag read': bagReads,
      };
      table[`${row.title} (${row.unit})`] = Object.fromEntries(
        Object.entries(values).flatMap(([name, value]) =>
          value === undefined ? [] : [[name, Number(value.toPrecision(3))]],
        ),
      );
    } catch (error) {
      // A failed measurement does not stop the others.
      table[row.title] = { ours: `failed: ${(error as Error).message.split('\n')[0]}` };
    }
}
console.table(table);
await browser.close();
await backEnd.close();

import { AxeBuilder } from '@axe-core/playwright';
import { test as base, expect, type Page } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../backend/server.ts';
import { Phone } from '../backend/testing.ts';

export { expect };

/** Rules that don't count here, each for its reason. */
const excused = [
  // Phones know no landmarks and no levels of headings: a screen is one place. The judge asks for the last two only
  // where it doesn't take the screen for a dialog.
  'region',
  'landmark-one-main',
  'page-has-heading-one',
  // Products are read out as a sentence: "$45 marked down from $60", where the tile shows two prices.
  'label-content-name-mismatch',
  // Browsers let the keyboard reach what scrolls and holds nothing to press, without being asked.
  'scrollable-region-focusable',
];

/** What people with a screen reader, a keyboard or weak eyes would stumble over on the screen as it stands. */
async function findBarriers(page: Page) {
  const judge = new AxeBuilder({ page }).disableRules(excused).exclude('[aria-label="development menu"]');
  const { violations } = await judge.analyze();
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, failureSummary = '' }) => `${id}: ${html}\n${failureSummary}`),
  );
}

/** Every worker has a back end of its own, on any free port, which also serves the built app. */
export const test = base.extend<{ consoleErrors: string[] }, { backEnd: BackEnd }>({
  backEnd: [
    // biome-ignore lint/correctness/noEmptyPattern: the first argument must be written as a pattern
    async ({}, use) => {
      const backEnd = await startBackEnd({ app: process.env.APP_FOLDER ?? 'dist' });
      await use(backEnd);
      await backEnd.close();
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ backEnd }, use) => {
    // What one test buys or changes is not there for the next.
    await new Phone(backEnd).control({ reset: true });
    await use(backEnd.origin);
  },
  // A page that complains has failed, whatever it shows; then somebody who didn't build it judges the last screen.
  consoleErrors: [
    async ({ page }, use) => {
      const errors: string[] = [];
      page.on('pageerror', (error) => errors.push(error.message));
      page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
      await use(errors);
      expect(errors).toEqual([]);
      // What fades in or out is judged once it stands or has gone. On a busy machine one judgement takes its time.
      await expect.poll(() => findBarriers(page), { timeout: 30_000 }).toEqual([]);
    },
    { auto: true },
  ],
});

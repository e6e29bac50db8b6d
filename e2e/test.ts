import { AxeBuilder } from '@axe-core/playwright';
import { test as base, expect, type Page } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../backend/server.ts';
import { Phone } from '../backend/testing.ts';

export { expect };

/** Accessibility rules that don't apply to this app. */
const disabledRules = [
  // Apps on phones have no landmarks and no heading levels.
  'region',
  'landmark-one-main',
  'page-has-heading-one',
  // This rule requires that screen readers read the visible text. But where a tile shows two prices, they read a
  // sentence such as "$45 marked down from $60".
  'label-content-name-mismatch',
  // Chromium already lets the keyboard focus a scrollable area without buttons.
  'scrollable-region-focusable',
];

/** Returns the accessibility problems of the current screen. */
async function findAccessibilityProblems(page: Page) {
  const axeBuilder = new AxeBuilder({ page }).disableRules(disabledRules).exclude('[aria-label="development menu"]');
  const { violations } = await axeBuilder.analyze();
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, failureSummary = '' }) => `${id}: ${html}\n${failureSummary}`),
  );
}

/** Each Playwright worker has its own back end, on any free port. It also serves the built app. */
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
    // Resets the back end, so that a test never sees the changes of an earlier one.
    await new Phone(backEnd).control({ reset: true });
    await use(backEnd.origin);
  },
  // Every test fails if the page reports an error, or if its last screen has accessibility problems.
  consoleErrors: [
    async ({ page }, use) => {
      const errors: string[] = [];
      page.on('pageerror', (error) => errors.push(error.message));
      page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
      await use(errors);
      expect(errors).toEqual([]);
      // Repeats the check until it passes, because an element that is fading in or out fails it. On a busy machine, one
      // check takes several seconds.
      await expect.poll(() => findAccessibilityProblems(page), { timeout: 30_000 }).toEqual([]);
    },
    { auto: true },
  ],
});

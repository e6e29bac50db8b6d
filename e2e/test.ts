import { test as base, expect } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../backend/server.ts';
import { Phone } from '../backend/testing.ts';

export { expect };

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
  // A page that complains has failed, whatever it shows.
  consoleErrors: [
    async ({ page }, use) => {
      const errors: string[] = [];
      page.on('pageerror', (error) => errors.push(error.message));
      page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
      await use(errors);
      expect(errors).toEqual([]);
    },
    { auto: true },
  ],
});

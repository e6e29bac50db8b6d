import { defineConfig } from '@playwright/test';
import { findChromium } from './scripts/chromium.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // A test opens several screens, and the back end draws their pictures during the test.
  timeout: 90_000,
  // On a busy machine, a press is lost if the page is still scrolling.
  retries: 2,
  expect: { timeout: 20_000 },
  reporter: 'list',
  use: {
    // Test machines have no graphics card, and emulating one takes more time than the pages themselves.
    launchOptions: { executablePath: findChromium(), args: ['--disable-gpu'] },
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    trace: 'retain-on-failure',
  },
});

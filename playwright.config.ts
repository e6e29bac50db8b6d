import { defineConfig } from '@playwright/test';
import { findChromium } from './scripts/chromium.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // A test walks through several screens, and the back end draws their pictures meanwhile.
  timeout: 90_000,
  // On a busy machine a page may still be scrolling when a test presses, and the press is lost.
  retries: 2,
  expect: { timeout: 20_000 },
  reporter: 'list',
  use: {
    // Machines that run tests have no graphics card; playing one costs them more than the pages themselves.
    launchOptions: { executablePath: findChromium(), args: ['--disable-gpu'] },
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    trace: 'retain-on-failure',
  },
});

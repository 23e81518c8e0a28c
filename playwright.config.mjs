import { defineConfig } from '@playwright/test';
import { findBrowser } from './scripts/browser.mjs';

export default defineConfig({
  testDir: 'e2e',
  globalSetup: './e2e/setup.mjs',
  outputDir: '.local/e2e',
  fullyParallel: true,
  workers: '75%',
  // These limits only end tests that hang, as a slow machine may need long.
  timeout: 1_800_000,
  expect: { timeout: 30_000, toPass: { timeout: 120_000 } },
  use: {
    actionTimeout: 30_000,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    locale: 'en-KE',
    timezoneId: 'Africa/Nairobi',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findBrowser() },
  },
});

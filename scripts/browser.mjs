import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** Chromium without windows. The end-to-end tests take half the time in it. */
export const SHELL = 'chromium-headless-shell';
const NAMES = [SHELL, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** Returns the browser from CHROMIUM_PATH, or the first one on the PATH. */
export function findBrowser() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const onPath = NAMES.flatMap((name) => folders.map((folder) => join(folder, name)));
  return [process.env.CHROMIUM_PATH, ...onPath].find((file) => file && existsSync(file));
}

/**
 * Starts the browser without a window. Uses `playwright-core`: `@playwright/test` fails if it is
 * loaded twice, and the helpers in `e2e/` load it too.
 */
export async function openBrowser() {
  const { chromium } = await import('playwright-core');
  return chromium.launch({ executablePath: findBrowser() });
}

import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** Chromium without its windows: the journeys take half the time in it. */
export const SHELL = 'chromium-headless-shell';
const NAMES = [SHELL, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The browser named in CHROMIUM_PATH, or the first one on the PATH. */
export function findBrowser() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const onPath = NAMES.flatMap((name) => folders.map((folder) => join(folder, name)));
  return [process.env.CHROMIUM_PATH, ...onPath].find((file) => file && existsSync(file));
}

/** Without a window. Beside the journeys' helpers, their runner would be there twice, and fail. */
export async function openBrowser() {
  const { chromium } = await import('playwright-core');
  return chromium.launch({ executablePath: findBrowser() });
}

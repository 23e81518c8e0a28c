import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  utimes,
} from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import config from '../app.config.js';
import { env, localFolder, root, run } from './setup.mjs';

const SOURCES = [
  'api',
  'app',
  'assets',
  'member-frame',
  'modules',
  'platform',
  'public',
  'screens',
  'services',
  'theme',
  'utils',
  'index.ts',
  'app.config.js',
  'babel.config.js',
  'package.json',
  'package-lock.json',
  'tsconfig.json',
  'metro.config.js',
  'scripts/latest-export.mjs',
  'scripts/export-web.mjs',
  'scripts/export-android.mjs',
];
/**
 * How many exports are kept. A page that is still open loads its screens from the export that it
 * came from.
 */
const MAX_EXPORTS = 4;
const ABANDONED_MS = 10_000;

/**
 * Returns the folder of the exported app. Exports it first if a source file is newer than the last
 * export, or if the settings have changed. Only one export for a folder runs at a time, and other
 * callers wait for its result. `finish` changes the files of a new export.
 */
export async function latestExport(folderName, options, finish = () => {}) {
  const folder = join(localFolder, folderName);
  mkdirSync(folder, { recursive: true });
  const settings = JSON.stringify(config);
  const usedSettings = join(folder, 'settings.json');
  const changedAt = Math.max(...SOURCES.map((name) => newestChange(join(root, name))));
  const unlock = await lock(join(folder, 'lock'));
  try {
    const lastExport = exportsIn(folder)[0];
    const isSame = existsSync(usedSettings) && readFileSync(usedSettings, 'utf8') === settings;
    if (isSame && Number(lastExport) > changedAt) return join(folder, lastExport);
    console.log('Building the app …');
    // Named after the start time, so that a file which changes during the export makes it out of
    // date.
    const name = String(Date.now());
    const unfinished = join(folder, 'unfinished');
    rmSync(unfinished, { recursive: true, force: true });
    await expoExport(unfinished, options);
    finish(unfinished);
    renameSync(unfinished, join(folder, name));
    await writeFile(usedSettings, settings);
    for (const oldExport of exportsIn(folder).slice(MAX_EXPORTS))
      rmSync(join(folder, oldExport), { recursive: true });
    return join(folder, name);
  } finally {
    unlock();
  }
}

async function expoExport(folder, options) {
  const args = ['expo', 'export', ...options, '--output-dir', folder];
  const { code, output } = await run('npx', args, { env: { ...env, CI: '1' } });
  if (code !== 0) throw new Error(`The app could not be built.\n${output}`);
}

/** Returns the finished exports, newest first. */
function exportsIn(folder) {
  return readdirSync(folder)
    .filter((name) => /^\d+$/.test(name))
    .sort((a, b) => Number(b) - Number(a));
}

function newestChange(path) {
  const stats = statSync(path, { throwIfNoEntry: false });
  if (!stats) return 0;
  if (!stats.isDirectory()) return /\.test\.tsx?$/.test(path) ? 0 : stats.mtimeMs;
  // The folder's own time changes when a file is deleted.
  return Math.max(
    stats.mtimeMs,
    ...readdirSync(path).map((name) => newestChange(join(path, name))),
  );
}

/**
 * Waits for the lock, and returns a function that releases it. The owner updates the file every
 * second, so that others can take over the lock of a process that was killed.
 */
async function lock(file) {
  for (;;) {
    try {
      await writeFile(file, '', { flag: 'wx' });
      const timer = setInterval(() => utimes(file, new Date(), new Date(), () => {}), 1_000);
      return () => {
        clearInterval(timer);
        rmSync(file, { force: true });
      };
    } catch (error) {
      if (error.code !== 'EEXIST') throw error;
    }
    const { mtimeMs = Infinity } = statSync(file, { throwIfNoEntry: false }) ?? {};
    if (Date.now() - mtimeMs > ABANDONED_MS) rmSync(file, { force: true });
    await pause(200);
  }
}

import { execFile } from 'node:child_process';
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
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import config from '../app.config.js';

const ROOT = fileURLToPath(new URL('..', import.meta.url));
const SOURCES = [
  ...['api', 'app', 'assets', 'member-frame', 'modules', 'platform', 'public', 'screens'],
  ...['services', 'theme', 'utils', 'index.ts', 'app.config.js', 'babel.config.js'],
  ...['package.json', 'metro.config.js', 'scripts/export-web.mjs'],
];
/** Earlier exports stay for a while: a page that is open still loads its screens from them. */
const KEPT = 4;
const ABANDONED_MS = 10_000;

/**
 * Exports the browser app when a source file is newer than the last export, or when that was built
 * with other settings, and gives the folder that holds it. One export runs at a time; who comes meanwhile waits and shares the result.
 */
export async function exportWeb() {
  const folder = join(ROOT, '.local/web');
  mkdirSync(folder, { recursive: true });
  const settings = JSON.stringify(config);
  const usedSettings = join(folder, 'settings.json');
  const changed = Math.max(...SOURCES.map((name) => newest(join(ROOT, name))));
  const unlock = await lock(join(folder, 'lock'));
  try {
    const last = exportsIn(folder)[0];
    const isSame = existsSync(usedSettings) && readFileSync(usedSettings, 'utf8') === settings;
    if (isSame && Number(last) > changed) return join(folder, last);
    console.log('Building the app …');
    // Named by the moment it began, so a file that changes meanwhile makes it stale.
    const name = String(Date.now());
    const unfinished = join(folder, 'unfinished');
    rmSync(unfinished, { recursive: true, force: true });
    await expoExport(unfinished);
    await keepSharedForLater(join(unfinished, 'index.html'));
    renameSync(unfinished, join(folder, name));
    await writeFile(usedSettings, settings);
    for (const old of exportsIn(folder).slice(KEPT)) rmSync(join(folder, old), { recursive: true });
    return join(folder, name);
  } finally {
    unlock();
  }
}

async function expoExport(into) {
  const expo = join(ROOT, 'node_modules/expo/bin/cli');
  const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
  const args = [expo, 'export', '--platform', 'web', '--output-dir', into];
  try {
    await promisify(execFile)(process.execPath, args, { cwd: ROOT, env, maxBuffer: 2 ** 26 });
  } catch (error) {
    throw new Error(`The app could not be built.\n${error.stdout ?? ''}\n${error.stderr ?? error}`);
  }
}

/**
 * Expo gathers whatever two screens share in one script, which the first page would load without
 * need. A browser leaves a type that it doesn't know alone; `platform/shared.web.ts` fetches it.
 * What the app imports by `import()` at its start must therefore not be what two screens share.
 */
async function keepSharedForLater(page) {
  const html = readFileSync(page, 'utf8');
  const later = html.replace(/(<script src="[^"]*\/__common-[^"]*") defer/, '$1 type="later"');
  await writeFile(page, later);
}

/** The finished exports, the latest first. */
function exportsIn(folder) {
  return readdirSync(folder)
    .filter((name) => /^\d+$/.test(name))
    .sort((a, b) => Number(b) - Number(a));
}

function newest(path) {
  const found = statSync(path, { throwIfNoEntry: false });
  if (!found) return 0;
  if (!found.isDirectory()) return /\.test\.tsx?$/.test(path) ? 0 : found.mtimeMs;
  // A folder's own time tells of files that are gone.
  return Math.max(found.mtimeMs, ...readdirSync(path).map((name) => newest(join(path, name))));
}

/** Who holds the lock touches it every second, for a process that was cut off gives nothing back. */
async function lock(file) {
  for (;;) {
    try {
      await writeFile(file, '', { flag: 'wx' });
      const touching = setInterval(() => utimes(file, new Date(), new Date(), () => {}), 1_000);
      return () => {
        clearInterval(touching);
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

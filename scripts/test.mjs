// npm test: installs what is missing, then runs every check. Prints one line for each, and more if
// it fails.
import { existsSync, readFileSync, rmSync, statSync } from 'node:fs';
import { readdir } from 'node:fs/promises';
import { join, relative } from 'node:path';
import { stripVTControlCharacters } from 'node:util';
import { findBrowser, SHELL } from './browser.mjs';
import { check, checkCode, env, install, localFolder, root, run } from './setup.mjs';

/** The largest size of the Android app's code, in bytes. */
const MAX_BYTECODE_SIZE = 8 * 1024 * 1024;
/** Before version 16.4, Safari can't read a script with a lookbehind in a regular expression. */
const LOOKBEHIND = /\(\?<[!=]/;

const androidFolder = join(localFolder, 'android');
const reportFiles = { jest: join(localFolder, 'jest.json'), e2e: join(localFolder, 'e2e.json') };
/**
 * Filled by the unit and the end-to-end tests from their JSON reports, while the other checks run
 * beside them.
 */
const counts = { passed: 0, failed: 0 };

await install();
/**
 * Not awaited here, so that a slow installation of the browser doesn't hold up the other checks;
 * `endToEndTests` waits for it.
 */
const browser = findOrInstallBrowser();
// If a command ends before it writes its report, the one from an earlier run would be counted
// instead.
for (const file of Object.values(reportFiles)) rmSync(file, { force: true });

const { exportWeb } = await import('./export-web.mjs');

// All checks run at the same time, except the end-to-end tests, which need the browser build.
const outcomes = await Promise.all([
  checkCode(),
  check('unit tests', unitTests),
  check('Android bundle', androidBundle),
  check('browser build', webBuild).then(
    (built) => built && check('end-to-end tests', endToEndTests),
  ),
]);

console.log(`${counts.passed} passed, ${counts.failed} failed`);
process.exit(outcomes.every(Boolean) && counts.failed === 0 ? 0 : 1);

async function unitTests() {
  const args = ['jest', '--ci', '--json', `--outputFile=${reportFiles.jest}`];
  const result = await run('npx', args);
  // Read whatever the exit code is, so that failed tests are counted too. Without a report the
  // counts stay as they are, and the exit code alone decides.
  const report = readReport(reportFiles.jest);
  counts.passed += report?.numPassedTests ?? 0;
  counts.failed += report?.numFailedTests ?? 0;
  return result;
}

async function androidBundle() {
  const args = ['expo', 'export', '-p', 'android', '--source-maps', '--output-dir', androidFolder];
  const result = await run('npx', args);
  if (result.code !== 0) return result;
  const folder = join(androidFolder, '_expo', 'static', 'js', 'android');
  const bytecode = (await readdir(folder)).find((name) => name.endsWith('.hbc'));
  if (!bytecode) return { code: 1, output: 'There is no Hermes bytecode in the Android bundle.' };
  const { size } = statSync(join(folder, bytecode));
  // The limit itself still passes: 8 * 1024 * 1024 is 8,388,608 bytes, and one byte more fails.
  if (size <= MAX_BYTECODE_SIZE) return result;
  return {
    code: 1,
    output: `The Android bytecode weighs ${size} bytes, over ${MAX_BYTECODE_SIZE}.`,
  };
}

async function webBuild() {
  try {
    const folder = join(await exportWeb(), '_expo', 'static', 'js', 'web');
    // Looks at the built scripts, so that expressions from packages are found as well as the app's
    // own.
    const unreadableScripts = (await readdir(folder)).filter((name) =>
      LOOKBEHIND.test(readFileSync(join(folder, name), 'utf8')),
    );
    if (unreadableScripts.length === 0) return { code: 0, output: '' };
    return {
      code: 1,
      output: `Older iPhones can't read the lookbehind in ${unreadableScripts.join(', ')}.`,
    };
  } catch (error) {
    // If this were thrown, `Promise.all` would reject, and the run would end without the results
    // of the other checks.
    return { code: 1, output: String(error) };
  }
}

async function endToEndTests() {
  if (!(await browser)) {
    return { code: 1, output: 'No browser found. Install Chromium, or name one in CHROMIUM_PATH.' };
  }
  // `env` replaces the one that `run` sets, so the shared variables are repeated. The line
  // reporter's text goes to the output, and the JSON to the file.
  const result = await run('npx', ['playwright', 'test', '--reporter=line,json'], {
    env: { ...env, PLAYWRIGHT_JSON_OUTPUT_NAME: reportFiles.e2e },
  });
  const report = readReport(reportFiles.e2e);
  // A flaky test failed at first and passed when it was repeated, so it counts as passed.
  counts.passed += (report?.stats.expected ?? 0) + (report?.stats.flaky ?? 0);
  counts.failed += report?.stats.unexpected ?? 0;
  const failures = failedTests(report);
  // The short list replaces the output only if the report names failures. If Playwright fails
  // before any test, its own output is kept.
  return failures.length > 0 ? { ...result, output: failures.join('\n\n') } : result;
}

/** Returns where and why each test failed, with a screenshot of the page. */
function failedTests({ suites = [], specs = [] } = {}) {
  const failedSpecs = specs.filter(({ ok }) => !ok);
  return [
    ...failedSpecs.flatMap(({ file, line, title, tests }) => {
      // With retries, a test has several results; only the last one is reported.
      const { errors, attachments } = tests.flatMap(({ results }) => results).at(-1);
      const pictures = attachments.flatMap(({ path = '' }) =>
        /\.png$/.test(path) ? relative(root, path) : [],
      );
      const messages = errors.map(({ message }) => stripVTControlCharacters(message));
      return [`e2e/${file}:${line} ${title}`, ...messages, ...pictures].join('\n');
    }),
    ...suites.flatMap(failedTests),
  ];
}

/**
 * Returns `undefined` if there is no file. `failedTests` then uses its defaults and returns an
 * empty list.
 */
function readReport(file) {
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : undefined;
}

/** Returns whether there is a browser. Installs Debian's if it can, otherwise Playwright's own. */
async function findOrInstallBrowser() {
  const { chromium } = await import('@playwright/test');
  const hasBrowser = () => Boolean(findBrowser()) || existsSync(chromium.executablePath());
  if (process.env.CHROMIUM_PATH || findBrowser()?.endsWith(SHELL)) return true;
  // Windows has no `getuid`, and `apt-get` can install only as root. Both results are ignored:
  // `run` doesn't reject if the command is missing, and the search below decides what to do next.
  if (process.getuid?.() === 0) {
    const options = { timeout: 120_000 };
    await run('apt-get', ['-qq', 'update'], options);
    await run('apt-get', ['-qq', 'install', '-y', SHELL], options);
  }
  if (!hasBrowser()) await run('npx', ['playwright', 'install', 'chromium']);
  return hasBrowser();
}

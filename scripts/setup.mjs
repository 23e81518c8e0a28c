import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { accessSync, constants, existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = dirname(dirname(fileURLToPath(import.meta.url)));

/** The commands use the network for packages only. */
export const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };

/** The folder for builds and other files that are kept between runs. */
export const localFolder = join(root, '.local');
const lock = join(root, 'package-lock.json');
const stamp = join(root, 'node_modules', '.installed');

/** Prints a message and ends the process. */
export function giveUp(message) {
  console.error(message);
  process.exit(1);
}

/** Installs the packages if there are none, or if the lock file has changed since. */
export async function install() {
  const [major = 0, minor = 0] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    giveUp(`Brivano needs Node.js 20.19 or newer; this is ${process.version}.`);
  }
  prepareLocalFolder();
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === lockDigest()) return;
  process.stdout.write('Installing the packages (about a minute the first time) ');
  const dots = setInterval(() => process.stdout.write('.'), 2_000);
  let { code, output } = await run('npm', ['ci']);
  // npm may refuse a lock file from another version. `npm install` repairs it.
  if (code !== 0 && /Missing:|Invalid Version|in sync/.test(output)) {
    ({ code, output } = await run('npm', ['install']));
  }
  clearInterval(dots);
  console.log();
  // npm may report success although files are missing.
  if (/ENOSPC/.test(output)) giveUp('The disk is full.');
  if (code !== 0) {
    const [, offline] = /code (ENOTFOUND|EAI_AGAIN|ECONN\w+|ETIMEDOUT)/.exec(output) ?? [];
    giveUp(
      offline ? `The packages can't be fetched (${offline}). Is this machine online?` : output,
    );
  }
  writeFileSync(stamp, lockDigest());
}

const lockDigest = () => createHash('sha256').update(readFileSync(lock)).digest('hex');

function prepareLocalFolder() {
  try {
    mkdirSync(localFolder, { recursive: true });
    accessSync(localFolder, constants.W_OK);
  } catch ({ code, message }) {
    if (code !== 'EACCES') giveUp(message);
    giveUp('The folder .local belongs to another user: delete it with sudo.');
  }
}

/** Ends the process if the port is in use, before minutes are spent on the build. */
export async function needPort(port) {
  const probe = createServer();
  try {
    probe.listen(Number(port), process.env.HOST || '127.0.0.1');
    await once(probe, 'listening');
    probe.close();
  } catch ({ code, message }) {
    const reason = code === 'EADDRINUSE' ? 'it is in use' : message;
    giveUp(`Port ${port} can't be used: ${reason}. Choose another one with PORT=9000.`);
  }
}

/**
 * Returns the program and arguments that start npm or npx. If npm has started this script, runs its
 * code with Node, as Windows has no programs with these names.
 */
export function onNode(command, args) {
  const code = join(dirname(process.env.npm_execpath ?? ''), `${command}-cli.js`);
  return existsSync(code) ? [process.execPath, [code, ...args]] : [command, args];
}

/** Runs a command of the project. Returns its exit code and output. */
export function run(command, args, options = {}) {
  const { quiet = true, ...rest } = options;
  return new Promise((resolve) => {
    const child = spawn(...onNode(command, args), {
      cwd: root,
      env,
      stdio: ['ignore', quiet ? 'pipe' : 'inherit', quiet ? 'pipe' : 'inherit'],
      ...rest,
    });
    let output = '';
    child.stdout?.on('data', (piece) => (output += piece));
    child.stderr?.on('data', (piece) => (output += piece));
    child.on('error', (error) => resolve({ code: 1, output: String(error) }));
    child.on('close', (code) => resolve({ code: code ?? 1, output }));
  });
}

/** Runs a check, and prints its result as soon as it ends, with the output if it failed. */
export async function check(name, work) {
  const startedAt = Date.now();
  const { code, output } = await work();
  const seconds = ((Date.now() - startedAt) / 1000).toFixed(0);
  console.log(`${code === 0 ? 'ok    ' : 'FAILED'} ${name} (${seconds} s)`);
  if (code !== 0) console.log(output.slice(-20_000));
  return code === 0;
}

/** Checks format, lint and types. Returns whether all are right. */
export async function checkCode() {
  const results = await Promise.all([
    check('format and lint', () => run('npx', ['biome', 'check', '.'])),
    check('types for Android', () => run('npx', ['tsc', '-p', 'tsconfig.json'])),
    check('types for the browser', () => run('npx', ['tsc', '-p', 'tsconfig.web.json'])),
  ]);
  return results.every(Boolean);
}

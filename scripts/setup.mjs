import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = dirname(dirname(fileURLToPath(import.meta.url)));

/** Nothing here asks the network for more than packages. */
export const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };

const lock = join(root, 'package-lock.json');
const stamp = join(root, 'node_modules', '.installed');

/** Installs the packages when there are none, or when the lock has changed since. */
export function install() {
  const [major = 0] = process.versions.node.split('.').map(Number);
  if (major < 20) {
    console.error(`Brivano needs Node.js 20 or newer; this is ${process.version}.`);
    process.exit(1);
  }
  const wanted = createHash('sha256').update(readFileSync(lock)).digest('hex');
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return;
  console.log('Installing the packages (about a minute the first time) …');
  const npm = (...args) => spawnSync('npm', args, { cwd: root, env, encoding: 'utf8' });
  let done = npm('ci');
  // A lock written by another version of npm can be refused; installing mends it.
  if (done.status !== 0 && /Missing:|Invalid Version|in sync/.test(done.stderr)) {
    done = npm('install');
  }
  if (done.status !== 0) {
    console.error(done.stderr);
    process.exit(1);
  }
  mkdirSync(dirname(stamp), { recursive: true });
  writeFileSync(stamp, createHash('sha256').update(readFileSync(lock)).digest('hex'));
}

/** Runs a command of the project and gives its exit code and what it printed. */
export function run(command, args, options = {}) {
  const { quiet = true, ...rest } = options;
  return new Promise((done) => {
    const child = spawn(command, args, {
      cwd: root,
      env,
      stdio: ['ignore', quiet ? 'pipe' : 'inherit', quiet ? 'pipe' : 'inherit'],
      ...rest,
    });
    let output = '';
    child.stdout?.on('data', (piece) => (output += piece));
    child.stderr?.on('data', (piece) => (output += piece));
    child.on('error', (error) => done({ code: 1, output: String(error) }));
    child.on('close', (code) => done({ code: code ?? 1, output }));
  });
}

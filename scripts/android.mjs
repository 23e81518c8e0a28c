// npm run android: builds the app and starts it on a connected phone or an emulator.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { env, install, root } from './setup.mjs';

install();
const sdk = process.env.ANDROID_HOME || process.env.ANDROID_SDK_ROOT;
if (!sdk) {
  console.error('The Android SDK is needed: install Android Studio and set ANDROID_HOME.');
  process.exit(1);
}
const adb = join(sdk, 'platform-tools', process.platform === 'win32' ? 'adb.exe' : 'adb');
const port = process.env.PORT || '8080';
if (existsSync(adb) && !process.env.BACKEND_ORIGIN) {
  // The phone then reaches this machine's local server at its own localhost.
  spawnSync(adb, ['reverse', `tcp:${port}`, `tcp:${port}`], { stdio: 'inherit' });
}
const settings = { BACKEND_ORIGIN: `http://localhost:${port}`, ...env };
const { status } = spawnSync('npx', ['expo', 'run:android', ...process.argv.slice(2)], {
  cwd: root,
  env: settings,
  stdio: 'inherit',
});
process.exit(status ?? 1);

// npm run android: builds the app and starts it on a connected phone or an emulator.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { env, giveUp, install, onNode, root } from './setup.mjs';

await install();
const sdk = process.env.ANDROID_HOME || process.env.ANDROID_SDK_ROOT;
if (!sdk) giveUp('The Android SDK is needed: install Android Studio and set ANDROID_HOME.');
const adb = join(sdk, 'platform-tools', process.platform === 'win32' ? 'adb.exe' : 'adb');
const port = process.env.PORT || '8080';
if (existsSync(adb) && !process.env.BACKEND_ORIGIN) {
  // The phone then reaches this machine's local server at its own localhost.
  spawnSync(adb, ['reverse', `tcp:${port}`, `tcp:${port}`], { stdio: 'inherit' });
}
const settings = { BACKEND_ORIGIN: `http://localhost:${port}`, ...env };
const expo = (...args) =>
  spawnSync(...onNode('npx', ['expo', ...args]), { cwd: root, env: settings, stdio: 'inherit' })
    .status ?? 1;
process.exit(
  expo('prebuild', '--platform', 'android', '--no-install') ||
    expo('run:android', '--no-install', ...process.argv.slice(2)),
);

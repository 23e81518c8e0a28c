// npm start: installs and builds what is missing, then starts the local server with the app.
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { env, giveUp, install, needPort, root } from './setup.mjs';

await needPort(process.env.PORT || 8080);
await install();
const { exportWeb } = await import('./export-web.mjs');
const app = await exportWeb().catch((error) => giveUp(error.message));
const server = spawn(
  process.execPath,
  [
    '--import',
    'tsx',
    join(root, 'local-server', 'main.ts'),
    '--app',
    app,
    ...process.argv.slice(2),
  ],
  { cwd: root, env, stdio: 'inherit' },
);
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));
server.on('close', (code) => process.exit(code ?? 0));

// npm run dev: runs the app with fast refresh, and the local server.
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { env, install, needPort, onNode, root } from './setup.mjs';

const port = process.env.PORT || '8080';
/**
 * Number() is needed: with text, '8080' + 1 would give '80801' and not 8081.
 */
const pagePort = String(Number(port) + 1);
await needPort(port);
await needPort(pagePort);
await install();
const settings = { ...env, PORT: port, BACKEND_ORIGIN: `http://localhost:${port}` };
/**
 * Both children write to this terminal and get the same PORT and BACKEND_ORIGIN.
 */
const start = (command, args) =>
  spawn(command, args, { cwd: root, env: settings, stdio: 'inherit' });
const children = [
  start(process.execPath, [
    '--import',
    'tsx',
    '--watch',
    join(root, 'local-server', 'main.ts'),
    '--page',
    `http://localhost:${pagePort}`,
  ]),
  start(...onNode('npx', ['expo', 'start', '--web', '--port', pagePort])),
];
const stop = () => {
  for (const child of children) child.kill();
};
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
// When one process ends, the other is stopped too, so it does not stay behind and hold its port.
for (const child of children) child.on('close', stop);

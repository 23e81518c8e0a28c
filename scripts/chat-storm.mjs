// Sends 1,000 chat messages over a connection that keeps dropping, to a server that is killed
// twice. Prints how many arrived. `npm test` runs the same for a few seconds.
import { spawnSync } from 'node:child_process';
import { env, onNode, root } from './setup.mjs';

const [messages = '1000', restarts = '2'] = process.argv.slice(2);
const { status } = spawnSync(...onNode('npx', ['jest', 'services/chat/chatStorm.test.ts']), {
  cwd: root,
  env: { ...env, STORM_MESSAGES: messages, STORM_RESTARTS: restarts },
  stdio: 'inherit',
});
process.exit(status ?? 1);

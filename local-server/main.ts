import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { startLocalServer } from './start';

const { values } = parseArgs({
  options: {
    /** The folder of the exported app. */
    app: { type: 'string' },
    /** Where else the app is served. */
    page: { type: 'string' },
    fresh: { type: 'boolean', default: false },
  },
});

const port = Number(process.env.PORT || 8080);
const host = process.env.HOST || '127.0.0.1';
// Each port has a state of its own: two servers would write over each other's.
const own = port === 8080 ? '' : String(port);
const stateFile = join(__dirname, '..', '.local', own, 'state.json');

startLocalServer({
  port,
  host,
  stateFile,
  app: values.app,
  fresh: values.fresh,
  lively: true,
}).then(
  ({ url, stop }) => {
    console.log(`
${values.app || values.page ? 'Brivano' : 'The local server'} is running at ${values.page ?? url}

To sign in, press "Log in" and "Use email and password instead". The password is always karibu2026:
  member@example.com    with history, diamonds, cash and chats
  friend@example.com    another member, who chats with the first
  staff@example.com     merchant@example.com     employer@example.com
  reset@example.com     has a temporary password
  verify@example.com    has not confirmed the email address
  new@example.com       has no username yet

Codes that would come by SMS or email are printed here. The last digits of a number decide what
becomes of its M-Pesa prompts, and of what a shop withdraws to it:
          a prompt                                what a shop withdraws
  001     is cancelled                            is refused
  002     is never answered                       comes back after five minutes
  003     fails for want of money                 is refused
  004     is paid, and staff check the order      arrives
  005     is paid a minute later, wanted or not   arrives a minute later
  others  is paid                                 arrives

At a counter the typed code nyota-hair-beauty-counter stands for the QR code of that shop.
"npm start -- --fresh" forgets what happened; Ctrl+C stops.
`);
    for (const signal of ['SIGINT', 'SIGTERM'] as const) {
      process.on(signal, () => void stop().then(() => process.exit(0)));
    }
  },
  (error: Error) => {
    console.error(error.message);
    process.exit(1);
  },
);

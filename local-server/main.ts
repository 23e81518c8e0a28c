/*
 * Starts the local server from the command line and tells the developer how to use it.
 * Command-line options and environment variables settle the port, host and state file, which go to
 * `startLocalServer`. Once that resolves, the address and sign-in help are printed and the stop
 * signals are connected; if it rejects, the process ends with code 1.
 */
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { startLocalServer } from './start';

const { values } = parseArgs({
  options: {
    /** The folder of the exported app. */
    app: { type: 'string' },
    /** The app's address, if another server serves it. */
    page: { type: 'string' },
    fresh: { type: 'boolean', default: false },
  },
});

/**
 * With `||`, an empty PORT also falls back to 8080, which `??` would not do.
 */
const port = Number(process.env.PORT || 8080);
const host = process.env.HOST || '127.0.0.1';
// Each port has its own state file, because two servers would overwrite each other's.
const subfolder = port === 8080 ? '' : String(port);
/**
 * `join` skips an empty part, so port 8080 uses .local/state.json and port 9000 uses
 * .local/9000/state.json.
 */
const stateFile = join(__dirname, '..', '.local', subfolder, 'state.json');

startLocalServer({
  port,
  host,
  stateFile,
  app: values.app,
  fresh: values.fresh,
  lively: true,
}).then(
  ({ url, stop }) => {
    // `page` changes only the printed text and is not passed to the server.
    console.log(`
${values.app || values.page ? 'Brivano' : 'The local server'} is running at ${values.page ?? url}

To sign in, press "Log in" and "Use email and password instead". The password is always karibu2026:
  member@example.com    with history, diamonds, cash and chats
  friend@example.com    another member, who chats with the first
  staff@example.com     checks shops and orders: "Admin console" in the menu
  merchant@example.com  runs a shop: "Sell on Brivano" in the profile, then "Go to your store"
  employer@example.com  pays for tasks: "All screens" in the menu, then "My postings"
  reset@example.com     has a temporary password
  verify@example.com    has not confirmed the email address
  new@example.com       has no username yet

Codes that would come by SMS or email are printed here. The last digits of a phone number
decide what happens to M-Pesa prompts, and to money that a shop withdraws to that number:
          a prompt                                what a shop withdraws
  001     is cancelled                            is refused
  002     is never answered                       comes back after five minutes
  003     fails for lack of money                 is refused
  004     is paid, and staff check the order      arrives
  005     is paid a minute later in any case      arrives a minute later
  others  is paid                                 arrives

At a shop's counter, you can type nyota-hair-beauty-counter instead of scanning a QR code.
"npm start -- --fresh" deletes everything that you did. Ctrl+C stops the server.
`);
    // A signal handler replaces Node's default exit, so the process must end itself, and does so
    // only after `stop` has finished.
    for (const signal of ['SIGINT', 'SIGTERM'] as const) {
      process.on(signal, () => void stop().then(() => process.exit(0)));
    }
  },
  (error: Error) => {
    console.error(error.message);
    process.exit(1);
  },
);

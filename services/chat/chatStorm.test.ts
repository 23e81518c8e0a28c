/** @jest-environment node */
import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtempSync, writeSync } from 'node:fs';
import { type AddressInfo, connect, createServer, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { ChatMessage } from '@/api/chat';
import { type Phone, startPhone, until } from '@/services/testing/phone';
import { pause } from '@/utils/pause';

/**
 * Two members write to each other while their connections are cut and the server is killed.
 * `node scripts/chat-storm.mjs` runs it at full length.
 */
const MESSAGES = Number(process.env.STORM_MESSAGES ?? 60);
const RESTARTS = Number(process.env.STORM_RESTARTS ?? 1);
/**
 * Each writer sends 30 messages by default. Numbers 4, 8 and so on up to 28 are cut, so the two
 * writers make 14 cuts.
 */
const MESSAGES_PER_CUT = 4;
const CONVERSATION = 4001;

/**
 * Every start of the server gets the same state file, as the messages have to outlive a killed
 * process.
 */
const folder = mkdtempSync(join(tmpdir(), 'chat-storm-'));
/**
 * With 0, the system picks a free port at the first start. `startServer` then stores that port
 * here, so later starts reuse it and the proxy still finds the server.
 */
let serverPort = 0;
let child: ChildProcess;

/** The server, in its own process so that the test can kill it. */
async function startServer(): Promise<void> {
  const options = { port: serverPort, stateFile: join(folder, 'state.json') };
  // JSON is also a valid literal in the code, so quotes and backslashes in the path need no extra
  // care.
  const code = `require('./local-server/start').startLocalServer(${JSON.stringify(options)})
    .then(({ url }) => console.log('at ' + url))`;
  child = spawn(process.execPath, ['--require', 'tsx/cjs', '--eval', code], {
    cwd: join(__dirname, '../..'),
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  let output = '';
  child.stdout?.on('data', (chunk) => {
    output += chunk;
  });
  // The output can arrive in pieces. The regex asks for white space after the digits, so it can't
  // match half of a port number.
  await until(() => /at http\S+:(\d+)\s/.test(output));
  serverPort = Number(/:(\d+)\s/.exec(output)?.[1]);
}

async function killServer(): Promise<void> {
  // Listens before the kill, or the event could be missed. SIGKILL leaves the server no chance to
  // finish or store anything.
  const exited = new Promise((done) => child.once('exit', done));
  child.kill('SIGKILL');
  // The old process must be gone before the next one listens on the same port.
  await exited;
}

/** The bad connection, which the test can cut at any moment. */
const wires = new Set<Socket>();
/**
 * The phones only know the port of this proxy. Each of their connections gets its own one to the
 * server.
 */
const proxy = createServer((near) => {
  const far = connect(serverPort, '127.0.0.1');
  for (const [wire, other] of [
    [near, far],
    [far, near],
  ] as const) {
    wires.add(wire);
    wire.pipe(other);
    // A socket without an error listener would throw and end the test run, for example when the
    // server is down and refuses the connection.
    wire.on('error', () => undefined);
    wire.on('close', () => {
      // When one end closes, the other must go too. Otherwise, a phone wouldn't notice that the
      // server was killed.
      wires.delete(wire);
      other.destroy();
    });
  }
});
let cutCount = 0;
function cut(): void {
  cutCount += 1;
  for (const wire of wires) wire.destroy();
}

afterAll(async () => {
  // `close` only stops new connections. The open ones would keep the proxy alive, so they are cut
  // first.
  cut();
  proxy.close();
  await killServer();
});

/**
 * A message without a `messageId` and without failures was neither confirmed nor reported as
 * failed. The test allows none of these.
 */
interface SentMessage {
  clientMessageId: string;
  messageId: number | undefined;
  failures: number;
}

/**
 * Writes one message after another. Sends failed ones again, but gives up every tenth. Cuts the
 * connections during every fourth, not at fixed times: a slow phone might never connect in between.
 */
async function write({ chatSocket }: Phone, name: string, count: number): Promise<SentMessage[]> {
  const messages: SentMessage[] = [];
  for (let number = 1; number <= count; number += 1) {
    const clientMessageId = `storm-${name}-${number}`;
    const message: SentMessage = { clientMessageId, messageId: undefined, failures: 0 };
    messages.push(message);
    for (;;) {
      // Not awaited yet, so that the cut can hit the message on its way. Each retry uses the same
      // `clientMessageId`, by which the server recognises a message that it already has.
      const sending = chatSocket.send({
        conversationId: String(CONVERSATION),
        clientMessageId,
        type: 'text',
        body: `${name} ${number}`,
      });
      // Only the first attempt is cut, or the retries might never get through.
      if (number % MESSAGES_PER_CUT === 0 && message.failures === 0) {
        // Sometimes the message is lost, sometimes the reply.
        await pause(Math.random() * 5);
        cut();
      }
      const { messageId, error } = await sending;
      message.messageId = messageId;
      if (!error) break;
      message.failures += 1;
      // Message 20 is a multiple of both 4 and 10: it is cut during its first attempt, and given
      // up if that fails.
      if (number % 10 === 0) break;
      await until(() => chatSocket.getState() === 'ready');
    }
  }
  return messages;
}

/** Returns the list that a screen would show. */
function openList({ conversation: { OpenConversation, THREAD } }: Phone) {
  const open = new OpenConversation(String(CONVERSATION), THREAD);
  open.open();
  // Reads the state at each call, as the store replaces its list with every change.
  return () => open.get().messages;
}

async function readHistory({ chat }: Phone): Promise<ChatMessage[]> {
  const pages: ChatMessage[][] = [];
  let before: string | number | undefined;
  do {
    const page = await chat.loadHistory(CONVERSATION, before, 100);
    // The pages come newest first, so each older one goes in front.
    pages.unshift(page.messages);
    before = page.nextBefore;
  } while (before);
  return pages.flat();
}

const clientIds = (messages: readonly { clientMessageId?: string }[]) =>
  messages.map(({ clientMessageId }) => clientMessageId);

test('keeps each confirmed message once and in order, whatever happens to the connections and the server', async () => {
  await startServer();
  await new Promise<void>((done) => proxy.listen(0, '127.0.0.1', done));
  const url = `http://127.0.0.1:${(proxy.address() as AddressInfo).port}`;
  const phones = [await startPhone(url, 'member'), await startPhone(url, 'friend')] as const;
  const lists = phones.map(openList);
  for (const device of phones) await device.connect();

  const startedAt = Date.now();
  const writing = Promise.all([
    write(phones[0], 'wanjiku', MESSAGES / 2),
    write(phones[1], 'brian', MESSAGES / 2),
  ]);
  for (let restart = 1; restart <= RESTARTS; restart += 1) {
    // Spreads the kills evenly: 60 messages and one restart give 30, while two restarts give 20
    // and 40.
    const messageCount = (MESSAGES * restart) / (RESTARTS + 1);
    const enoughWritten = until(() => (lists[0]?.().length ?? 0) > messageCount);
    // If the writers finish before the list is long enough, the restart doesn't wait any longer.
    await Promise.race([enoughWritten, writing]);
    await killServer();
    await startServer();
  }
  const written = await writing;
  const seconds = Math.round((Date.now() - startedAt) / 1000);

  for (const { chatSocket } of phones) {
    await until(() => chatSocket.getState() === 'ready');
  }
  const history = await readHistory(phones[0]);
  const historyIds = clientIds(history);
  const acknowledged = written.flat().filter((message) => message.messageId);
  // Compares both ids, so a confirmed id that belongs to a different message also counts as
  // missing.
  const missing = acknowledged.filter(
    ({ clientMessageId, messageId: id }) =>
      history.find((message) => message.id === id)?.clientMessageId !== clientMessageId,
  );
  const duplicateCount = historyIds.length - new Set(historyIds).size;
  const unreported = written.flat().filter((sent) => !sent.messageId && !sent.failures);
  const outOfOrder = written.filter((messages) => {
    const ids = messages.flatMap((message) => message.messageId ?? []);
    // The ids 5, 9, 7 are out of order, as 7 is not above 9. Messages without an id were left out
    // before.
    return ids.some((id, index) => index > 0 && id <= (ids[index - 1] ?? 0));
  });
  const failures = written.flat().reduce((sum, message) => sum + message.failures, 0);
  if (process.env.STORM_MESSAGES) {
    // Writes straight to the standard output, past the console that Jest replaces.
    writeSync(
      1,
      `
${MESSAGES} messages in ${seconds} s, ${cutCount} cuts, ${RESTARTS} kills of the server
acknowledged  ${acknowledged.length}, of these missing ${missing.length}
given up      ${written.flat().length - acknowledged.length}, of these not reported ${unreported.length}
failures      ${failures} reported to their sender
twice         ${duplicateCount}
out of order  ${outOfOrder.length ? 'yes' : 'no'}
`,
    );
  }
  // One comparison for all four, so a failure shows them together.
  expect({ missing, twice: duplicateCount, unreported, outOfOrder }).toEqual({
    missing: [],
    twice: 0,
    unreported: [],
    outOfOrder: [],
  });
  // Without any failure, the cuts would have hit nothing and the test would prove little.
  expect(failures).toBeGreaterThan(0);
  // Both screens show the server's messages since the newest one that they had at the start.
  for (const list of lists) {
    const first = list()[0]?.id ?? 0;
    const expected = clientIds(history.filter(({ id }) => id >= first));
    await until(() => clientIds(list()).join() === expected.join());
  }
  for (const { chatSocket } of phones) chatSocket.disconnect();
});

// Measures a chat that gets 200 messages a minute, on a phone four times slower than this machine.
// Prints how long the phone works for each message, and how long a typed letter takes to appear.
import { io } from 'socket.io-client';
import { tsImport } from 'tsx/esm/api';
import { openBrowser } from './browser.mjs';
import { exportWeb } from './export-web.mjs';

/**
 * Arguments arrive as text, hence the `Number()` calls below.
 */
const [seconds = '60', perMinute = '200'] = process.argv.slice(2);
const CHAT = 4001;

const app = await exportWeb();
const { startLocalServer } = await tsImport('../local-server/start.ts', import.meta.url);
const { openPage, openScreen, sessionOf, signIn } = await tsImport(
  '../e2e/page.ts',
  import.meta.url,
);
/**
 * Port 0 lets the system choose a free one, which `server.url` then contains.
 */
const server = await startLocalServer({ port: 0, app, print: () => {} });
const browser = await openBrowser();
try {
  const page = await browser.newPage({
    viewport: { width: 390, height: 844 },
    baseURL: server.url,
  });
  await signIn(page, 'member');
  await openPage(page);
  await openScreen(page, 'community-thread', { conversationId: CHAT });
  await page.getByText('Connected').waitFor();

  // A second member sends the messages from outside the browser, so that sending them costs the
  // measured page nothing.
  const session = await sessionOf(page.request, 'friend');
  const reply = await page.request.post('/api/v1/auth/chat-token', {
    headers: { Authorization: `Bearer ${session}` },
    data: { params: {} },
  });
  const { chat_token: token } = (await reply.json()).result.data;
  const friend = io(server.url, { path: '/chat-socket', auth: { token } });

  const devtools = await page.context().newCDPSession(page);
  // Counts only the page's own work, not that of other programs on this machine.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  // `TaskDuration` is a running total in seconds, so only the difference between two readings
  // tells the work of a run.
  const readBusyMs = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'TaskDuration').value;
  };
  const run = async (count) => {
    const before = await readBusyMs();
    const delays = [];
    for (let messageNumber = 1; messageNumber <= count; messageNumber += 1) {
      // Starts before the message is sent, so that sending and measuring fall within the interval:
      // 300 ms at 200 a minute. If they take longer, the pace drops.
      const next = new Promise((resolve) => setTimeout(resolve, 60_000 / Number(perMinute)));
      const message = { conversationId: CHAT, clientMessageId: `fast-${Date.now()}`, type: 'text' };
      await friend.emitWithAck('chat:message:send', {
        ...message,
        body: `Message ${messageNumber}`,
      });
      // Playwright sends the function to the page as text, so `typeLetter` can't use anything from
      // this script.
      if (messageNumber % 5 === 0) delays.push(await page.evaluate(typeLetter));
      await next;
    }
    const letters = delays.sort((a, b) => a - b);
    // The median: 100 messages give 20 delays, of which this takes the eleventh.
    return {
      busyPerMessage: ((await readBusyMs()) - before) / count,
      letter: letters[Math.floor(letters.length / 2)],
      slowestLetter: letters.at(-1),
    };
  };
  const total = Math.round((Number(seconds) * Number(perMinute)) / 60);
  // 60 seconds at 200 a minute make 200 messages, 100 in each half. Comparing the halves shows
  // whether the page slows down as the chat grows.
  const half = Math.round(total / 2);
  const firstHalf = await run(half);
  const secondHalf = await run(half);
  // Both runs number from 1, so this text can appear twice, hence `first()`.
  await page.getByText(`Message ${half}`, { exact: true }).first().waitFor();
  const ms = (value) => `${Math.round(value)} ms`.padStart(7);
  console.log(`${total} messages, ${perMinute} a minute, CPU slowed 4 times
                       first half  second half
busy for each message   ${ms(firstHalf.busyPerMessage)}     ${ms(secondHalf.busyPerMessage)}
a typed letter shows in ${ms(firstHalf.letter)}     ${ms(secondHalf.letter)}
the slowest one         ${ms(firstHalf.slowestLetter)}     ${ms(secondHalf.slowestLetter)}`);
  friend.close();
} finally {
  // Also runs after a failure, since an open browser or server could keep the script from ending.
  await browser.close();
  await server.stop();
}

/** Runs in the page. Returns how long a typed letter takes to appear on the screen. */
function typeLetter() {
  const input = document.querySelector('[aria-label="Message input"]');
  const start = performance.now();
  input.focus();
  // Fires the input events that the app listens for, which setting `value` wouldn't do.
  document.execCommand('insertText', false, 'a');
  return new Promise((resolve) => {
    // A frame callback runs before the browser paints; the timeout inside it lets that frame's
    // work count too.
    requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - start)));
  });
}

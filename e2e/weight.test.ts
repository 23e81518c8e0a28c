import type { CDPSession } from '@playwright/test';
import { expect, openPage, quiet, test } from './app';

/** What came over the line since the last question: each reply's bytes, as it was sent, by address. */
function weighing(line: CDPSession) {
  let replies: { id: string; asked: string; bytes: number }[] = [];
  line.on('Network.requestWillBeSent', ({ requestId: id, request: { url, postData = '' } }) => {
    const { pathname, search } = new URL(url);
    replies.push({ id, asked: `${pathname}${search} ${postData}`, bytes: 0 });
  });
  line.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const reply = replies.find(({ id }) => id === requestId);
    if (reply) reply.bytes = encodedDataLength;
  });
  return () => {
    // What the browser has kept weighs nothing. The splash can be over before it asks for its picture.
    const came = replies.filter(({ bytes, asked }) => bytes > 0 && !asked.includes('/splash-'));
    replies = [];
    return {
      bytes: came.reduce((sum, { bytes }) => sum + bytes, 0),
      all: came.map(({ asked, bytes }) => `${bytes} ${asked.slice(0, 150)}`).join('\n'),
      twice: came
        .map(({ asked }) => asked)
        .filter((asked, at, others) => others.indexOf(asked) !== at),
    };
  };
}

test('a member who comes back pays for what is new alone', async ({ app, page }) => {
  const line = await page.context().newCDPSession(page);
  await line.send('Network.enable');
  const weigh = weighing(line);
  /** What a page costs, with the diamonds in the header, which each page reads. */
  const costOf = async (open: () => Promise<unknown>) => {
    weigh();
    await Promise.all([page.waitForResponse('**/api/coin/wallet'), open()]);
    await quiet(page);
    return weigh();
  };
  const home = () => costOf(() => page.getByRole('tab', { name: 'Home' }).click());

  await app.signIn();
  const first = weigh();
  expect(first.bytes, first.all).toBeLessThan(830_000);

  const visits = [
    ...[['community-inbox'], ['wallet'], ['community-wallet'], ['community-courses']],
    ...[['community-merchant', { merchantId: 1 }], ['community-tasks']],
  ] as [string, object?][];
  for (const [key, params] of visits) await app.show(key, params);
  for (const [key, params] of visits) {
    await home();
    const visit = await costOf(() => app.show(key, params));
    expect(visit.twice, `what ${key} asks for twice`).toEqual([]);
    expect(visit.bytes, `${key}\n${visit.all}`).toBeLessThan(5_000);
  }

  const again = await home();
  expect(again.bytes, again.all).toBeLessThan(4_000);

  await app.local({ advanceMs: 60 * 60_000 });
  const start = await costOf(() => openPage(page));
  expect(start.bytes, start.all).toBeGreaterThan(2_000);
  expect(start.bytes, start.all).toBeLessThan(8_500);
});

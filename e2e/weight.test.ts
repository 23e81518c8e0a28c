/*
 * Measures how many bytes the app downloads, as sent over the network, and fails when a page asks
 * for the same thing twice or goes over its limit. Requests and their sizes are collected through
 * a DevTools session, and reading the list empties it, so each measurement covers the time since
 * the one before. The test signs in, opens the pages once, measures a second visit to each, and
 * ends with a new start of the app an hour later.
 */
import type { CDPSession } from '@playwright/test';
import { expect, openPage, quiet, test } from './app';

/** Returns a function that lists the replies since its last call, with their sizes as sent. */
function weighing(devtools: CDPSession) {
  let replies: { id: string; call: string; bytes: number }[] = [];
  devtools.on('Network.requestWillBeSent', ({ requestId: id, request: { url, postData = '' } }) => {
    const { pathname, search } = new URL(url);
    // The body is part of the call, so two requests to one path with different params are not a
    // repeat.
    replies.push({ id, call: `${pathname}${search} ${postData}`, bytes: 0 });
  });
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const reply = replies.find(({ id }) => id === requestId);
    if (reply) reply.bytes = encodedDataLength;
  });
  return () => {
    // Cached replies have no size. The splash may end before its picture is requested, and not
    // every browser loads the icon.
    const loadedReplies = replies.filter(
      ({ bytes, call }) => bytes > 0 && !/\/splash-|^\/favicon\.ico/.test(call),
    );
    replies = [];
    return {
      bytes: loadedReplies.reduce((sum, { bytes }) => sum + bytes, 0),
      details: loadedReplies.map(({ call, bytes }) => `${bytes} ${call.slice(0, 150)}`).join('\n'),
      repeatedCalls: loadedReplies
        .map(({ call }) => call)
        .filter((call, index, others) => others.indexOf(call) !== index),
    };
  };
}

test('loads only new data when the member opens a page again', async ({ app, page }) => {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Network.enable');
  const weigh = weighing(devtools);
  /** Returns the data that a page loads, including the diamonds in the header. */
  const costOf = async (open: () => Promise<unknown>) => {
    // Throws away what was loaded earlier, so that only this page is measured.
    weigh();
    // The wait begins before the page opens; otherwise a quick reply could be missed.
    await Promise.all([page.waitForResponse('**/api/coin/wallet'), open()]);
    await quiet(page);
    return weigh();
  };
  const home = () => costOf(() => page.getByRole('tab', { name: 'Home' }).click());

  await app.signIn();
  const first = weigh();
  expect(first.bytes, first.details).toBeLessThan(837_000);
  expect(first.repeatedCalls).toEqual([]);

  const visits = [
    ['community-inbox'],
    ['wallet'],
    ['community-wallet'],
    ['community-courses'],
    ['community-merchant', { merchantId: 1 }],
    ['community-tasks'],
  ] as [string, object?][];
  // This round is not measured. It fills the caches that the next round relies on.
  for (const [key, params] of visits) await app.show(key, params);
  for (const [key, params] of visits) {
    await home();
    const visit = await costOf(() => app.show(key, params));
    expect(visit.repeatedCalls, `what ${key} asks for twice`).toEqual([]);
    expect(visit.bytes, `${key}\n${visit.details}`).toBeLessThan(5_000);
  }

  const second = await home();
  expect(second.bytes, second.details).toBeLessThan(4_000);

  await app.local({ advanceMs: 60 * 60_000 });
  const start = await costOf(() => openPage(page));
  expect(start.bytes, start.details).toBeGreaterThan(2_000);
  expect(start.bytes, start.details).toBeLessThan(8_500);
});

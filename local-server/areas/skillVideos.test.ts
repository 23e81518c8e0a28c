/** @jest-environment node */
import { quietWorld } from '@/local-server/testWorld';
import { bucketBalance } from './diamonds';

const ANNE = 11;

function setUp() {
  const { world, ask, pass } = quietWorld();
  const start = (video_id: number) => ask(ANNE, '/learn/start', { video_id });
  // The reported watch_duration is far longer than the video on purpose. The server ignores it and
  // goes by its own clock, so the first call in the next test is still refused.
  const complete = (watch_id: unknown, userId = ANNE) =>
    ask(userId, '/learn/complete', { watch_id, watch_duration: 999 });
  return { ask, pass, start, complete, coins: () => bucketBalance(world, ANNE, 'promo') };
}

test('a video pays once, only after enough time, and only the member who started it', () => {
  const { ask, pass, start, complete, coins } = setUp();
  const before = coins();
  const { watch_id } = start(1);
  expect(complete(watch_id)).toHaveProperty('error');
  // Video 1 lasts 60 seconds, so 60,000 * 0.89 = 53,400 ms must have passed. 54,000 is just
  // enough.
  pass(54_000);
  expect(complete(watch_id, 12)).toHaveProperty('error');
  // The first reply may be lost, so a repeated call gets the same one.
  for (let index = 0; index < 2; index += 1) {
    expect(complete(watch_id)).toMatchObject({ success: true, coins_earned: 15 });
  }
  // 10 coins plus the first-watch bonus of 5. The detail reply below offers 10, as the bonus is
  // gone.
  expect(coins() - before).toBe(15);
  expect(start(1)).toHaveProperty('error');
  expect(ask(ANNE, '/learn/video/detail', { video_id: 1 })).toMatchObject({
    already_watched_today: true,
    potential_reward: 10,
  });
});

test('a video watched twice at the same time pays once, and no day pays for more than five videos', () => {
  const { ask, pass, start, complete } = setUp();
  // Both starts succeed, because the daily limit counts paid watches and neither is paid yet.
  const twice = [start(1), start(1)];
  const others = [2, 3, 4, 5, 6].map(start);
  pass(120_000);
  const refused = [...twice, ...others].map(({ watch_id }) => 'error' in complete(watch_id));
  // The second watch of video 1 is refused as a duplicate. Videos 1 to 5 then fill the limit, so
  // video 6 is refused.
  expect(refused).toEqual([false, true, false, false, false, false, true]);
  const stats = () => ask(ANNE, '/learn/stats');
  expect(stats()).toMatchObject({ limit_reached: true, remaining_watches: 0 });
  pass(24 * 60 * 60_000);
  expect(stats()).toMatchObject({ limit_reached: false, remaining_watches: 5 });
});

test('videos that were left open overnight count for the day on which they are paid', () => {
  const { pass, start, complete } = setUp();
  const watches = [1, 1, 1, 2].map(start);
  pass(24 * 60 * 60_000);
  const refused = watches.map(({ watch_id }) => 'error' in complete(watch_id));
  // If the day of the start counted, today would look empty at each call and all four would be
  // paid.
  expect(refused).toEqual([false, true, true, false]);
});

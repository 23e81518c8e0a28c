/** @jest-environment node */

import { potOf } from '@/local-server/areas/wallet';
import { type Ask, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';

const DAY = 86_400_000;

const { server, member } = newServer('member');

test('the earnings of a creator are pending at first, and later the same in both wallets', async () => {
  const { payout, balance } = await member('/api/studio/wallet');
  const { earnings, ...stats } = await member('/api/studio/stats');
  expect(stats).toMatchObject({ taskers: 1, tier: 'Rookie', referrals: 3 });
  // `earnings` is the balance plus the pending amount, so with a balance of 0 it must equal
  // `pending_usd`.
  expect([balance, payout]).toMatchObject([0, { available_usd: 0, pending_usd: earnings }]);
  expect(earnings).toBeGreaterThanOrEqual(0.2);

  // Far enough ahead for the pending earnings to reach the balance.
  server.world.state.aheadMs += 15 * DAY;
  const wallet = await member('/api/studio/wallet');
  expect(wallet.balance).toBeGreaterThanOrEqual(Number(earnings));
  // One tasker at $1 per 10 taskers gives 0.1.
  expect(wallet).toMatchObject({ tasker_bounties: 0.1, payout: { available_usd: wallet.balance } });
  const { wallets } = await member('/api/wallet/balance');
  expect(wallets).toMatchObject({ creator_wallet: wallet.balance });
});

test('a contest pays its winners once, and the next one starts from zero', async () => {
  const { contests } = await member('/api/studio/contests');
  // Third place wins 7,500 cents, which the reply shows as 75.
  expect(contests).toMatchObject([
    { state: 'active', your_rank: 3, your_taskers: 1, your_prize: 75, total_entries: 4 },
  ]);
  // In cents, unlike the prizes in the replies: the 150 below is 15,000 here.
  const winnings = () => potOf(server.world, 103, 'task');
  const before = winnings();
  // The seeded contest ends after 3 days and the next one 7 days later, on day 10. On day 8 the
  // first is closed and the second still runs.
  server.world.state.aheadMs += 8 * DAY;
  // The second request finds the contest marked as paid, so the winnings must not grow again.
  for (const _ of [1, 2]) {
    expect((await member('/api/studio/contests')).contests).toMatchObject([
      { state: 'active', leaderboard: [] },
      { state: 'closed', leaderboard: [{ rank: 1, taskers: 4, prize: 150 }, {}, {}, {}] },
    ]);
  }
  expect(winnings() - before).toBe(15_000);
});

test('in a tie, the member who reached the number first wins', async () => {
  const { earn } = server.world.state;
  const taskerStep = earn.invites.find(({ by }) => by === 11)?.steps?.tasker;
  // Without this, a missing step would skip the change below and make the failure hard to
  // understand.
  expect(taskerStep).toBeDefined();
  // One second later is enough to fall from place 3 to 4, because the number of taskers is the
  // same and the earlier time wins.
  if (taskerStep) taskerStep.at += 1_000;
  expect((await member('/api/studio/contests')).contests).toMatchObject([{ your_rank: 4 }]);
});

test('every open topic leads to something that exists, and pays for the first clip', async () => {
  const { topics } = await member('/api/studio/topics');
  expect(topics).toHaveLength(5);
  for (const topic of topics as object[]) expect(topic).toMatchObject({ is_active: true });
  const publish = async () => {
    const { clip_id } = await member('/api/studio/save-clip', { topic_id: 2, topic_name: 'Quiz' });
    // Sets the video directly instead of uploading one. `publishClip` checks only that the clip
    // has a name for it.
    const clip = server.world.state.studio.clips.find(({ id }) => id === clip_id);
    Object.assign(clip ?? {}, { video: 'car-wash.mp4' });
    await member('/api/studio/publish', { clip_id });
  };
  await publish();
  await publish();
  // Both clips count, but the topic pays its 50 Gold only for the first.
  expect(await member('/api/studio/stats')).toMatchObject({ clips: 2, gold: 50, gold_today: 50 });
  // The two new clips come before clip 5, which is seeded for this topic.
  const reply = await member('/api/studio/challenge-submissions', { challenge_id: 2 });
  expect(reply.submissions).toMatchObject([{ user_id: 11 }, { user_id: 11 }, { id: 5 }]);
  // A topic that was paid for is no longer offered.
  const { topics: topicsAfter } = await member('/api/studio/topics');
  expect(topicsAfter).toContainEqual(expect.objectContaining({ id: 2, is_active: false }));
});

test('a challenge accepts one proof for each activity, and then pays for it', async () => {
  const friend = await signInAs(server, 'friend');
  const url = 'https://www.tiktok.com/@me/video/9';
  const prove = (ask: Ask, activity_id: number, tiktok_url = url) =>
    ask('/api/creator-challenge/submit-proof', {
      activity_id,
      tiktok_url,
      whatsapp_screenshot_b64: 'R0lGODlhAQABAAAAACw=',
    });
  // The host only begins like TikTok's, so the link must not pass as one of its videos.
  expect(await prove(member, 7, 'https://tiktok.com.example.com/9')).toMatchObject({
    success: false,
  });
  // The second one is sent after a lost reply.
  for (const _ of [1, 2]) expect(await prove(member, 7)).toMatchObject({ success: true });
  // Another post for an activity that already has its proof.
  expect(await prove(member, 7, `${url}0`)).toMatchObject({ error: 'already_sent' });
  // Another activity, but the same post with a parameter added.
  expect(await prove(member, 8, `${url}?lang=sw`)).toMatchObject({ error: 'already_sent' });
  // Only the member who sent the proof may repeat it. The same link and activity from someone else
  // are refused.
  expect(await prove(friend, 7)).toMatchObject({ error: 'already_sent' });
  server.world.state.aheadMs += 60_000;
  // The first check moves the proof out of `submitted`, so a second request must not pay another
  // 50.
  for (const _ of [1, 2]) {
    expect(await member('/api/studio/stats')).toMatchObject({ gold: 50 });
  }
});

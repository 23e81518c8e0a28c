/** @jest-environment node */

import type { Ask } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { records } from '@/utils/json';

/**
 * Both tests share this server, so likes, comments and blocks stay for the test that follows.
 */
const { server, member, friend } = newServer('member', 'friend');

const feed = async (ask: Ask, filter: string) =>
  records((await ask('/feed/load', { filter })).activities);

it('counts likes and comments of all members', async () => {
  const [activity] = await feed(member, 'mine');
  const like = { target_model: 'challenge.activity', target_id: activity?.id };
  const likes = Number(activity?.like_count);
  expect(await friend('/like/toggle', like)).toMatchObject({
    is_liked: true,
    like_count: likes + 1,
  });
  await friend('/comment/add', { activity_id: activity?.id, body: ' Safi sana ' });

  // The count includes the friend's like, but `is_liked` tells only whether the viewer likes the
  // activity.
  expect((await feed(member, 'mine'))[0]).toMatchObject({
    is_liked: false,
    like_count: likes + 1,
    comment_count: Number(activity?.comment_count) + 1,
  });
  const { comments } = await member('/comment/list', { activity_id: activity?.id });
  // The spaces around the text were trimmed, and the newest comment comes last.
  expect(records(comments).at(-1)).toMatchObject({
    body: 'Safi sana',
    user: { id: 12 },
    is_mine: false,
  });
  // Liking again takes the like back.
  expect(await friend('/like/toggle', like)).toMatchObject({ is_liked: false, like_count: likes });
});

it('can show only the members that somebody follows, and hides a member from those they blocked', async () => {
  const makers = async (filter: string) =>
    new Set((await feed(friend, filter)).map(({ user }) => (user as { id: number }).id));
  expect(await makers('all')).toContain(14);
  expect(await makers('following')).toContain(11);
  // Member 14 appears under 'all' above, so being missing here comes from the filter.
  expect(await makers('following')).not.toContain(14);
  const [hidden] = await feed(member, 'mine');

  // The member, 11, blocks the friend, 12. The friend then loses even activities whose id they
  // already have.
  server.world.state.chat.blocks.push({ by: 11, who: 12 });
  expect(await makers('all')).not.toContain(11);
  expect(await friend('/comment/list', { activity_id: hidden?.id })).toMatchObject({
    success: false,
  });
  const { events } = await friend('/ticker/events');
  // An empty list would pass the check on the next line without proving anything.
  expect(records(events).length).toBeGreaterThan(0);
  expect(JSON.stringify(events)).not.toContain('Wanjiku');
});

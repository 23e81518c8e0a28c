/** @jest-environment node */

import { newServer } from '@/local-server/testServer';
import { record, records } from '@/utils/json';

const { server, member, friend } = newServer('member', 'friend');

/**
 * The draft passes the length checks of the create route, and "Tips" is a known tag, so it is
 * stored unchanged.
 */
const post = async () => {
  const draft = { title: 'Which pool first?', body: 'I have one dollar to try it.', tags: 'Tips' };
  return (await member('/discussion/create', draft)).thread_id;
};

it('counts each member once, however often they vote', async () => {
  const id = await post();
  await friend('/discussion/reply', { thread_id: id, body: 'The small one.' });
  const reply = records((await member(`/api/discussions/${id}`)).replies)[0];
  // Three rounds by two voters must give 2, not 3. The member is the author, so a vote for one's
  // own discussion counts too.
  for (const ask of [friend, friend, member]) {
    await ask('/discussion/vote', { thread_id: id, vote_type: 'up' });
    await ask('/discussion/vote', { reply_id: reply?.id, vote_type: 'up' });
  }
  // The caller wrote the discussion but not the reply, so is_me is false.
  expect(await member(`/api/discussions/${id}`)).toMatchObject({
    thread: { vote_count: 2, reply_count: 1, category: 'Tips' },
    replies: [{ body: 'The small one.', vote_count: 2, author: 'Brian Otieno', is_me: false }],
  });
});

it('lists the newest first, only the solved ones, or those that match a search', async () => {
  const id = await post();
  const idsOf = async (params: object) =>
    records((await friend('/api/discussions', params)).threads).map((thread) => thread.id);
  expect((await idsOf({ tab: 'new' }))[0]).toBe(id);
  // The search ignores case. Exactly one match is expected, so no discussion with this title may
  // be left from another test.
  expect(await idsOf({ tab: 'all', search: 'WHICH pool' })).toEqual([id]);
  const solved = await idsOf({ tab: 'solved' });
  // Just one seeded discussion names a best reply, its second, which is why the flags below are
  // false, then true.
  expect(solved).toHaveLength(1);
  expect(await friend(`/api/discussions/${solved[0]}`)).toMatchObject({
    thread: { state: 'solved' },
    replies: [{ is_best_answer: false }, { is_best_answer: true }],
  });
});

it('hides a member’s discussions from members whom they blocked', async () => {
  const id = await post();
  // The block is written straight into the state, and the author is the one who blocks. Reading,
  // replying and voting must then all fail with the same refusal as an unknown id.
  server.world.state.chat.blocks = [{ by: 11, who: 12 }];
  const refused = { success: false, error: expect.stringContaining('could not find') };
  expect(await friend(`/api/discussions/${id}`)).toMatchObject(refused);
  expect(await friend('/discussion/reply', { thread_id: id, body: 'Hi' })).toMatchObject(refused);
  expect(await friend('/discussion/vote', { thread_id: id, vote_type: 'up' })).toMatchObject(
    refused,
  );
  const { threads } = await friend('/api/discussions', { tab: 'all' });
  expect(records(threads).map((thread) => record(thread).id)).not.toContain(id);
});

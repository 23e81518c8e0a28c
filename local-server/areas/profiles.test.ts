/** @jest-environment node */

import { newServer } from '@/local-server/testServer';
import { record, records, type Wire } from '@/utils/json';

const MEMBER = 11;
const FRIEND = 12;
const STRANGER = 17;

/**
 * All tests here share this server and nothing resets it, so follows and blocks carry over from
 * one test to the next.
 */
const { server, member, verify: stranger } = newServer('member', 'verify');

const idsOf = (reply: Wire, list: string) => records(reply[list]).map((one) => record(one.user).id);
const follow = { user_id: MEMBER };

it('shows the same followers on the older and the newer pages', async () => {
  const before = await member(`/api/followers/${MEMBER}`);
  expect(await stranger('/follow/toggle', follow)).toMatchObject({ is_following: true });

  // The new follower is expected at the front of the list, before those who were there already.
  expect(idsOf(await member(`/api/followers/${MEMBER}`), 'followers')).toEqual([
    STRANGER,
    ...idsOf(before, 'followers'),
  ]);
  expect(await stranger(`/api/following/${STRANGER}`)).toMatchObject({
    total: 1,
    following: [{ user: { id: MEMBER }, is_following: true }],
  });
  expect(await stranger(`/api/v1/community/member/${MEMBER}`)).toMatchObject({
    data: { isFollowing: true },
  });

  // Unfollows through the newer route, which is told the wanted state instead of toggling it. This
  // also restores the list for the comparison at the end.
  await stranger('/api/v1/community/follow', { ...follow, follow: false });
  expect(await stranger(`/follow/status/${MEMBER}`)).toMatchObject({ is_following: false });
  expect(await member(`/api/followers/${MEMBER}`)).toEqual(before);
});

it('notifies a member of each follower once', async () => {
  // Three toggles follow, unfollow and follow again, so there are at least two follows but only
  // one notification may appear. `toMatchObject` also compares the length of an array, so a second
  // one would fail the test.
  for (let times = 0; times < 3; times += 1) await stranger('/follow/toggle', follow);
  const { notifications } = await member('/notifications/dropdown');
  const notices = records(notifications).filter(({ title }) => `${title}`.endsWith('follows you'));
  expect(notices).toMatchObject([{ url: '/friends' }]);
});

it('shows a profile without contact details, and not at all to members who were blocked', async () => {
  const profile = await stranger(`/api/profile/${MEMBER}`);
  expect(profile).toMatchObject({
    handle: expect.stringMatching(/^@\w/),
    quiz_count: expect.any(Number),
  });
  // Searches the whole reply, nested fields included, for an email address or the start of a phone
  // number.
  expect(JSON.stringify(profile)).not.toMatch(/example\.com|07\d\d|2547/);

  // The block is written straight into the state, and `by` is the member whose profile gets
  // hidden.
  server.world.state.chat.blocks.push({ by: MEMBER, who: STRANGER });
  for (const path of ['/api/profile/', '/api/followers/', '/api/endorsements/']) {
    expect(await stranger(path + MEMBER)).toMatchObject({ success: false });
  }
  expect(await stranger('/follow/toggle', follow)).toMatchObject({ success: false });
});

it('lets members nudge only people they follow, without showing the phone number', async () => {
  const nudge = { user_id: FRIEND, message_type: 'comeback' };
  expect(await stranger('/api/nudge', nudge)).toMatchObject({ success: false });
  // The pattern has no room for a number between the host and the query, so a link that contained
  // the friend's phone number would not match.
  expect(await member('/api/nudge', nudge)).toMatchObject({
    whatsapp_url: expect.stringMatching(/^https:\/\/wa\.me\/\?text=Hi%20/),
  });
});

/** @jest-environment node */
import { readdirSync } from 'node:fs';
import { accountById } from '@/local-server/areas/accounts';
import { contactsOf } from '@/local-server/areas/chat/contacts';
import { listConversations, openDirectChat } from '@/local-server/areas/chat/conversations';
import type { Account } from '@/local-server/kernel/world';
import { type Ask, expectWithin, post, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, records, type Wire } from '@/utils/json';

const MEMBER = 11;
const PICTURE = 'R0lGODlhAQABAAAAACw=';

/**
 * The tests count on a fresh world for each: the first one ends with the member hidden from
 * everyone, yet the second finds them in a search again.
 */
const { server, member, friend } = newServer('member', 'friend');

const dataOf = async (reply: Promise<Wire>) => record((await reply).data);
/**
 * Searches as the friend and looks for the member by id among the people in the reply, so a wrong
 * name can't pass for a match.
 */
const isFound = async (filters: object) => {
  const { people } = await dataOf(friend('/api/v1/community/people', filters));
  return records(people).some((person) => person.id === MEMBER);
};
/** All that others still get of a member who hides their profile. */
const PUBLIC_FIELDS = ['id', 'isFollowing', 'name', 'photo', 'username'];
/**
 * The member's profile as the friend gets it, read anew on each call because the tests change
 * settings in between.
 */
const readProfile = () => friend(`/api/v1/community/member/${MEMBER}`);

// The settings add up from step to step, so each check also holds for the changes made before it.
it('shows others only what a member’s settings allow', async () => {
  const changeSettings = (changes: object) => member('/api/v1/community/settings/update', changes);
  expect(await isFound({ city: 'Nairobi', q: 'wanjiku' })).toBe(true);

  await changeSettings({ showLocation: 'country' });
  await member('/api/v1/community/me/update', { show_age: false });
  expect(await isFound({ city: 'Nairobi' })).toBe(false);
  // Without a city, `publicDetails` builds the location from the country alone. A hidden age is
  // sent as 0.
  expect(await dataOf(readProfile())).toMatchObject({ city: '', location: 'Kenya', age: 0 });
  expect(await dataOf(readProfile())).toHaveProperty('online');
  await changeSettings({ showOnlineStatus: false });
  // The key itself is checked, because `publicDetails` gives undefined for a hidden status and
  // JSON has no such value.
  expect(await dataOf(readProfile())).not.toHaveProperty('online');

  await changeSettings({ showInDiscovery: false });
  expect(await isFound({})).toBe(false);
  // `showInDiscovery` counts in `maySee` but not in `isHidden`, so the profile still opens for
  // those who know its id.
  expect(await readProfile()).toMatchObject({ success: true });

  await changeSettings({ profileVisibility: 'nobody', whoCanMessage: 'nobody' });
  const stranger = await signInAs(server, 'verify');
  expect(await stranger(`/api/v1/community/member/${MEMBER}`)).toMatchObject({
    success: false,
    error: { code: 'member_not_found' },
  });
  // The two have a chat, which continues. Followers must also be able to stop following.
  const profile = await dataOf(readProfile());
  // `toEqual` needs exactly these keys, so a field added to the reply of a hidden profile fails
  // here. The list is in alphabetical order to match the sorted keys.
  expect(Object.keys(profile).sort()).toEqual(PUBLIC_FIELDS);
  expect(profile.isFollowing).toBe(true);
  // Returns a function instead of opening the chat, since `toThrow` has to make the call itself to
  // catch the error.
  const write = (userId: number) => () =>
    openDirectChat(server.world, accountById(server.world, userId) as Account, MEMBER);
  expect(write(17)).toThrow('accept new messages');
  expect(write(12)).not.toThrow();
});

// One spelling is saved and another is searched for: " nairobi " must be stored as "Nairobi", and
// "NAIROBI" must match it.
it('finds members in their city, however they typed its name', async () => {
  await member('/api/v1/community/me/update', { city: ' nairobi ' });
  expect(await dataOf(readProfile())).toMatchObject({ city: 'Nairobi' });
  expect(await isFound({ city: 'NAIROBI' })).toBe(true);
});

it("shows offers and events in the member's own city first", async () => {
  // Two cities are tried in turn, as a fixed order of the lists could put one of them first by
  // chance but not both.
  for (const city of ['Mombasa', 'Kisumu']) {
    await member('/api/v1/community/me/update', { city });
    const { offers } = await member('/api/v1/community/public/featured');
    const { events } = await member('/api/v1/community/public/events');
    const [offer, event] = [records(offers)[0], records(events)[0]];
    const { market, events: allEvents } = server.world.state;
    expect(market.merchants.find(({ id }) => id === offer?.merchant_id)?.city).toBe(city);
    expect(allEvents.list.find(({ id }) => id === event?.id)?.city).toBe(city);
  }
});

it('hides a blocked member, and shows the blocker only whom they have blocked', async () => {
  // Tells for the member and then the friend whether their own list has a chat with one of the
  // two. A conversation without another member counts as id 0, which matches neither.
  const seesChat = () =>
    [MEMBER, 12].map((id) =>
      listConversations(server.world, id, false).some(({ other }) =>
        [MEMBER, 12].includes(other?.userId ?? 0),
      ),
    );
  expect(seesChat()).toEqual([true, true]);
  // The block goes in one direction only, from the member to the friend, but the chat must
  // disappear for both.
  server.world.state.chat.blocks.push({ by: MEMBER, who: 12 });
  expect(seesChat()).toEqual([false, false]);
  expect(await isFound({})).toBe(false);
  expect(await readProfile()).toMatchObject({ success: false });
  const follow = { user_id: MEMBER, follow: true };
  expect(await friend('/api/v1/community/follow', follow)).toMatchObject({ success: false });
  // `mayKnowName` is true for the one who blocked, so the member still gets the friend's name and
  // can tell whom they have blocked.
  const blockedProfile = await dataOf(member('/api/v1/community/member/12'));
  expect(Object.keys(blockedProfile).sort()).toEqual(PUBLIC_FIELDS);
});

it('sends a hidden place or age in no reply of any area', async () => {
  await member('/api/v1/community/settings/update', {
    showLocation: 'hidden',
    showOnlineStatus: false,
  });
  // These values are what the text of all the replies is searched for below. They are saved while
  // place or age is hidden, or just before.
  await member('/api/v1/community/me/update', { dob: '1991-07-14', city: 'Lodwar' });
  await member('/api/v1/community/me/update', { show_age: false });
  const { events } = await dataOf(friend('/api/v1/community/events'));
  const replies = await Promise.all([
    readProfile(),
    friend('/api/v1/community/people', { q: 'wanjiku' }),
    friend('/api/v1/community/suggestions'),
    friend('/api/v1/community/cities'),
    ...records(events).map(({ id }) => friend(`/api/v1/community/event/${id}/attendees`)),
  ]);
  const text = JSON.stringify([replies, contactsOf(server.world, 12)]);
  // Shows that the replies do include the member. Without this, empty replies would pass the next
  // check.
  expect(text).toContain('Wanjiku');
  expect(text).not.toMatch(/Lodwar|1991|254700000011|member@example/);
  // A search must not confirm what the replies leave out, or others could find the hidden city by
  // trying names.
  expect(await isFound({ q: 'lodwar' })).toBe(false);
  // Somebody born in 1991 isn't 59 before 2050. They are found all the same, because dropping them
  // would let others narrow down a hidden age with the filters.
  expect(await isFound({ age_min: 59 })).toBe(true);
});

it('searches thousands of members within a second', async () => {
  await post(server, '/_local', JSON.stringify({ members: 5_000 }));
  const query = { q: 'halima', age_min: 50, age_max: 60, limit: 40 };
  // Only the search is timed, as the members were added before. The page stops at the limit of 40,
  // while `total` must count the matches beyond it.
  const { total, people: matches } = await expectWithin(1_000, () =>
    dataOf(friend('/api/v1/community/people', query)),
  );
  expect(matches).toHaveLength(40);
  expect(total).toBeGreaterThan(40);
});

it('changes nothing if one field of the profile is wrong', async () => {
  const before = await member('/api/v1/community/me');
  for (const change of [
    { dob: '2015-01-01' },
    { dob: '1990-02-31' },
    { username: 'brian_otieno' },
    { username: 'a b' },
    { username: 'support_ke' },
    { first_name: 'Bri\u200Bvano' },
    { gender: 'x' },
    { show_location: 'street' },
  ]) {
    // The valid name comes with each wrong field, so saving field by field would leave "Other"
    // behind and fail the last comparison. A change to `first_name` itself replaces it, as it is
    // spread later.
    const reply = await member('/api/v1/community/me/update', { first_name: 'Other', ...change });
    expect(reply).toMatchObject({ success: false, error: { message: expect.any(String) } });
  }
  expect(await member('/api/v1/community/me')).toEqual(before);
});

it('saves a profile with empty fields', async () => {
  // An empty text is a value to save here, not a missing field: "" is one of the `GENDERS`, for
  // example.
  const form = { bio: 'I sell mandazi.', gender: '', goal: '', city: '', work: '', interests: [] };
  expect(await member('/api/v1/community/me/update', form)).toMatchObject({ success: true });
  expect(await dataOf(member('/api/v1/community/me'))).toMatchObject({ bio: form.bio });
});

it('lets only their owner delete photos and report redemptions', async () => {
  // Read before the upload, so that the reply to the deletion can be compared with the gallery as
  // it was.
  const { gallery } = await dataOf(member('/api/v1/community/me'));
  const { id } = await dataOf(member('/api/v1/community/me/photo/add', { image: PICTURE }));
  const path = `/api/v1/community/me/photo/${id}/delete`;
  // The friend tries first. The owner's deletion can then only succeed if the photo is still
  // there.
  expect(await friend(path)).toMatchObject({ success: false });
  expect(await member(path)).toMatchObject({ success: true, data: { gallery } });
  // Deleting must also remove the saved file from the server's folder, not just the entry in the
  // gallery.
  expect(readdirSync(server.world.folder)).toEqual([]);

  const [redemption] = records((await member('/api/v1/community/redemptions')).redemptions);
  const report = { redemption_id: redemption?.id, reason: 'wrong_amount' };
  const sendReport = (ask: Ask) => ask('/api/v1/community/redemption/report', report);
  expect(await sendReport(friend)).toMatchObject({ error: 'not_found' });
  expect(await sendReport(member)).toMatchObject({ success: true });
});

/*
 * Checks the catalogues from a raw reply to the finished item and its route. Most cases replace
 * the result of `api.read` and run the catalogue's real `load`, so the functions that read the
 * reply are tested too. The group test replaces `listConversations` instead.
 */
import { api } from '@/api/backend';
import * as chat from '@/api/chat';
import { SHARE_TYPES } from '@/member-frame/data/shareTypes';
import { shareCatalogueFor } from '.';
import type { CatalogueItem } from './catalogue';

/**
 * One spy serves the whole file, and `loadItems` gives it a new reply on each call.
 */
const read = jest.spyOn(api, 'read');

/** Returns the items that a catalogue makes of a reply, with their routes. */
async function loadItems(kind: string, data: object, { q = '', filter = 'all' } = {}) {
  // An unknown kind gives an empty list instead of throwing, so a missing catalogue shows up as a
  // failed comparison.
  const catalogue = shareCatalogueFor(kind);
  read.mockResolvedValue({ success: true, data });
  const items = (await catalogue?.load({ q, filter })) ?? [];
  return items.map((item) => ({ ...item, route: catalogue?.route(item) }));
}

// A new share type without a catalogue fails here until it gets one.
test('has a catalogue for every share type except gifts', () => {
  const without = SHARE_TYPES.filter(({ key }) => !shareCatalogueFor(key));
  expect(without.map(({ key }) => key)).toEqual(['gift']);
});

const row = (icon: string, text: string) => ({ icon, text });

// Each case lists only the fields it cares about. The comparison still fixes the number of items,
// so the paid mission 8 must be dropped for mission 9 to match alone. The quiz token contains `&`
// and `=` to prove that it is encoded in the route.
test.each<[string, object, Partial<CatalogueItem> & { route: string }]>([
  [
    'merchant',
    { merchants: [{ id: 3, name: 'Kinyozi', offers: 1, verified: true }] },
    {
      metaRows: [row('pricetag', '1 live offer')] as never,
      tail: 'Verified',
      route: 'community-merchant?merchant_id=3',
    },
  ],
  [
    'service',
    { items: [{ id: 4, merchantId: 3, name: 'Haircut', priceLabel: 'KSh 500' }] },
    { priceLabel: 'KSh 500', route: 'community-merchant?merchant_id=3' },
  ],
  ['quiz', { quizzes: [{ id: 1, token: 'a&b=c' }] }, { route: 'friend-quiz-play?token=a%26b%3Dc' }],
  [
    'follow_us',
    { socials: [{ id: 'x', name: 'X', url: 'https://www.x.com/us' }] },
    { id: 3, subtitle: 'x.com/us', route: 'https://www.x.com/us' },
  ],
  ['bazelo_app', { apps: [{ id: 1, name: 'Bazelo' }] }, { route: 'https://bazelo.test' }],
  ['job', { jobs: [{ id: 12, openings: 1 }] }, { tail: undefined, route: 'community-jobs?id=12' }],
  [
    'task',
    { tasks: [{ id: 5, deadline: '2026-03-05' }] },
    { metaRows: [row('time', 'By 5 Mar')] as never, route: 'community-task-detail?taskId=5' },
  ],
  [
    'mission',
    {
      missions: [
        { id: 8, state: 'paid' },
        { id: 9, state: 'open', beneficiaryName: 'Baraka', raisedKes: 1500, goalKes: 45_000 },
      ],
    },
    {
      subtitle: 'for Baraka',
      metaRows: [
        row('trending-up', 'KSh 1,500 of KSh 45,000'),
        row('time', 'No deadline'),
      ] as never,
      route: 'community-mission?id=9',
    },
  ],
])('shows the right details for a %s', async (kind, data, card) => {
  expect(await loadItems(kind, data)).toMatchObject([card]);
});

test('shows a distance of 0 km, and none if it is unknown', async () => {
  // The index serves as the id. The pair separates a distance of 0 from a missing one, which a
  // plain truthiness check would treat alike.
  const shops = [0, undefined].map((distance_km, id) => {
    return { id, name: 'Shop', address_text: 'Moi Avenue', distance_km };
  });
  const places = await loadItems('location', { merchants: shops }, { filter: 'merchants' });
  expect(places.map(({ tail }) => tail)).toEqual(['0.0 km away', undefined]);
});

test('counts chats with more than two members as groups', async () => {
  const other = { userId: 5 };
  // Chat 1 counts through its type despite having one member, and the third through its three
  // members. Chat 2 has an `other`, and chat 4 stops at two members.
  jest.spyOn(chat, 'listConversations').mockResolvedValue([
    { id: 1, type: 'group', memberCount: 1, title: 'Alone' },
    { id: 2, type: 'direct', other },
    { id: '9b2f-41', memberCount: 3 },
    { id: 4, memberCount: 2 },
  ]);
  const groups = await loadItems('group', {});
  // The id that isn't a number must come through unchanged, both in the item and in the route.
  expect(groups).toMatchObject([
    { id: 1, subtitle: '1 member', metaRows: [{ text: 'No messages yet' }] },
    { id: '9b2f-41', title: 'Group', route: 'community-thread?conversationId=9b2f-41' },
  ]);
});

/** @jest-environment node */

import { accountById } from '@/local-server/areas/accounts';
import { addDiamonds, balanceOf } from '@/local-server/areas/diamonds';
import { addCrowd } from '@/local-server/areas/people/crowd';
import { merchantById } from '@/local-server/areas/shops';
import type { Account } from '@/local-server/kernel/world';
import { quietWorld } from '@/local-server/testWorld';
import { record } from '@/utils/json';
import { answerRequest, contactsOf, requestsFor } from './contacts';
import {
  addMembers,
  createGroup,
  memberViews,
  openDirectChat,
  removeMember,
  seatOf,
} from './conversations';
import { messagePage, sendMessage } from './messages';

/**
 * The tests cast the result of `accountById` to `Account`, so these ids must exist in the world
 * that `quietWorld` builds.
 */
const [ADMIN, GUEST, OTHER] = [11, 12, 14];

test('the card of a group lets a member join once, if an admin has sent it', async () => {
  const { world, askAndWait } = quietWorld();
  const account = (id: number) => accountById(world, id) as Account;
  const group = createGroup(world, account(ADMIN), 'Hikers', [OTHER]);
  // Opening the messages is what makes a member join: `messagePage` calls `joinByCard` before it
  // asks for a seat.
  const openGroup = () => messagePage(world, GUEST, group.id, undefined, 30);
  const invite = async (userId: number) => {
    // `joinByCard` counts a card only if the guest has a seat in the chat where it was shared, so
    // it goes into a direct chat with them.
    const chat = openDirectChat(world, account(userId), GUEST);
    const card = { title: 'Hikers', route: `community-thread?conversationId=${group.id}` };
    const target = { share_type: 'group', target_id: group.id, card };
    const reply = await askAndWait(userId, '/api/v1/community/share', {
      ...target,
      conversation_id: chat.id,
    });
    expect(reply).toMatchObject({ success: true });
  };

  // Without a card, `joinByCard` returns quietly and the refusal comes from the seat check after
  // it.
  await expect(openGroup()).rejects.toThrow('not available');
  await invite(OTHER);
  // A card exists now, but its sender is no admin of the group, so the refusal is the one from
  // `joinByCard`.
  await expect(openGroup()).rejects.toThrow('An admin of this group has to add you first.');
  await invite(ADMIN);
  await openGroup();
  expect(seatOf(group, GUEST)).toMatchObject({ admin: false });

  // A card from before the removal no longer works, even if nobody has opened it.
  await invite(ADMIN);
  removeMember(world, account(ADMIN), group.id, GUEST);
  // This refusal shows that cards are still found. The ones from the admin no longer count,
  // because their `left` names the guest.
  await expect(openGroup()).rejects.toThrow('An admin');
  expect(seatOf(group, GUEST)).toBeUndefined();
  await invite(ADMIN);
  await openGroup();
  expect(seatOf(group, GUEST)).toBeDefined();

  // Otherwise, an admin could add somebody again and again who doesn't want to be there.
  removeMember(world, account(GUEST), group.id, GUEST);
  // `addMembers` throws directly, so `expect` needs a function to call. The same call is tried
  // again at the end.
  const add = () => addMembers(world, account(ADMIN), group.id, [GUEST]);
  expect(add).toThrow('has left this group');
  await invite(ADMIN);
  await openGroup();
  // This time the admin removes the guest, who had come back by card. That differs from leaving:
  // the guest can be added directly again.
  removeMember(world, account(ADMIN), group.id, GUEST);
  expect(add).not.toThrow();
});

test('the card of an open discussion lets everyone join, whoever sent it', async () => {
  const { world, askAndWait } = quietWorld();
  const path = '/api/v1/community/event/:id/discussion';
  const { data } = await askAndWait(ADMIN, path, {}, { id: '1' });
  const id = Number(record(data).conversationId);
  // Knowing the id of an open discussion is not enough to read it by this way: there has to be a
  // card.
  await expect(messagePage(world, GUEST, id, undefined, 30)).rejects.toThrow('not available');
  const chat = openDirectChat(world, accountById(world, ADMIN) as Account, GUEST);
  const card = { title: 'Hike', route: `community-thread?conversationId=${id}` };
  const target = { share_type: 'group', target_id: id, card, conversation_id: chat.id };
  await askAndWait(ADMIN, '/api/v1/community/share', target);
  // For an open group, `joinByCard` hands over to `joinDiscussion` before it looks at who sent the
  // card.
  await messagePage(world, GUEST, id, undefined, 30);
  expect(memberViews(world, GUEST, id).map(({ userId }) => userId)).toContain(GUEST);
});

test('a shop can write to its customers directly, while strangers send a request, listed newest first', () => {
  const { world } = quietWorld();
  const shop = merchantById(world, 1)?.ownerId ?? 0;
  const write = (userId: number, to: number) =>
    openDirectChat(world, accountById(world, userId) as Account, to).request;
  const { chat, orders } = world.state;
  // Takes away the chats in which the shop has a seat, so that the shop has to open a new one with
  // the guest.
  chat.conversations = chat.conversations.filter((one) => !seatOf(one, shop));
  // The premise of the test: this order makes the guest a customer of the shop.
  expect(orders).toContainEqual(expect.objectContaining({ merchantId: 1, userId: GUEST }));
  expect(write(shop, GUEST)).toBeUndefined();
  expect(write(ADMIN, OTHER)).toEqual({ to: OTHER, declined: false });
  const times = requestsFor(world, ADMIN).map(({ createdAt }) => createdAt);
  // With fewer than two requests, the check of the order below would prove nothing.
  expect(times.length).toBeGreaterThan(1);
  // `toSorted` returns a copy, so `reverse` doesn't touch the `times` that are compared.
  expect(times).toEqual(times.toSorted().reverse());
});

test('a sender whose messages a member does not accept cannot add that member to a group or send a gift', async () => {
  const { world, ask, askAndWait } = quietWorld();
  const account = (id: number) => accountById(world, id) as Account;
  const [stranger, friend] = [account(17), account(GUEST)];
  const group = createGroup(world, stranger, 'Hikers', [GUEST]);
  const unwelcome = 'Wanjiku Kamau doesn’t accept new messages.';
  const [request] = requestsFor(world, ADMIN);
  const sender = account(request?.senderId ?? 0);
  // A request that is still waiting doesn't keep its sender from adding the member. The decline on
  // the next line does.
  expect(() => createGroup(world, sender, 'Hello', [ADMIN])).not.toThrow();
  answerRequest(world, ADMIN, request?.id ?? 0, false);
  expect(() => createGroup(world, sender, 'Hello again', [ADMIN])).toThrow(unwelcome);
  const olderMessage = { message: 'Hello again', partner_id: ADMIN };
  expect(ask(sender.id, '/api/dm/send', olderMessage)).toEqual({ error: 'forbidden' });
  addDiamonds(world, sender.id, 5, 'Test');
  // Read after the credit above, so that the last check can show that a refused gift costs
  // nothing.
  const { earned } = balanceOf(world, sender.id);
  const gift = { gift_id: 9401, recipient_id: ADMIN, conversation_id: request?.id };
  const { error } = await askAndWait(sender.id, '/api/v1/community/gift/send', gift);
  expect(error).toMatchObject({ message: unwelcome });
  expect(balanceOf(world, sender.id).earned).toBe(earned);

  ask(ADMIN, '/api/v1/community/settings/update', { whoCanMessage: 'nobody' });
  expect(() => createGroup(world, stranger, 'Only us', [ADMIN])).toThrow(unwelcome);
  // The setting covers both ways into a group: being there from the start and being added later.
  expect(() => addMembers(world, stranger, group.id, [ADMIN])).toThrow(unwelcome);
  // The guest can still add the admin in spite of the setting, unlike the stranger.
  expect(() => createGroup(world, friend, 'Old friends', [ADMIN])).not.toThrow();
});

test('members who hide can read the discussion of an event unseen, until they write in it', async () => {
  const { world, ask, askAndWait } = quietWorld();
  const open = async (userId: number) => {
    const path = '/api/v1/community/event/:id/discussion';
    const { data } = await askAndWait(userId, path, {}, { id: '1' });
    return Number(record(data).conversationId);
  };
  // Both members open the discussion, because the list is read as the guest and looks for the
  // admin.
  await open(GUEST);
  const conversationId = await open(ADMIN);
  // A function, so that each check reads the list anew.
  const visibleIds = () => memberViews(world, GUEST, conversationId).map(({ userId }) => userId);
  expect(visibleIds()).toContain(ADMIN);
  ask(ADMIN, '/api/v1/community/settings/update', { profileVisibility: 'nobody' });
  expect(visibleIds()).not.toContain(ADMIN);
  expect(visibleIds()).toContain(GUEST);
  const draft = { conversationId, clientMessageId: 'one', type: 'text', body: 'Habari' } as const;
  await sendMessage(world, accountById(world, ADMIN) as Account, draft);
  // The setting is still 'nobody': the message alone brings the admin back into the list.
  expect(visibleIds()).toContain(ADMIN);
});

test('people whom a member knows are offered for a new group, even in a large community', () => {
  const { world } = quietWorld();
  // The 300 is far above the 60 entries allowed below, so the list has to be cut, and the guest
  // must survive the cut.
  addCrowd(world, 300);
  const offered = contactsOf(world, ADMIN).map(({ userId }) => userId);
  expect(offered).toContain(GUEST);
  expect(offered.length).toBeLessThanOrEqual(60);
});

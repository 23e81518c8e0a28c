/** @jest-environment node */

import { deleteForEveryone, hideMessage } from '@/local-server/areas/chat/messages';
import { addDiamonds } from '@/local-server/areas/diamonds';
import { DAY, endOfDay } from '@/local-server/kernel/days';
import { type LocalServer, startLocalServer } from '@/local-server/start';
import { type Ask, signInAs } from '@/local-server/testClient';
import { record, records, text, type Wire } from '@/utils/json';

const PATH = '/api/v1/community';

let server: LocalServer;
let member: Ask;
let friend: Ask;
/**
 * The mocked Date.now reads this on each call, so a test moves time by changing it. It isn't reset
 * between tests and keeps what earlier ones added.
 */
const clock = { now: Date.now() };

beforeEach(async () => {
  jest.spyOn(Date, 'now').mockImplementation(() => clock.now);
  server = await startLocalServer({ port: 0, print: () => {} });
  [member, friend] = await Promise.all([signInAs(server, 'member'), signInAs(server, 'friend')]);
});

afterEach(async () => {
  jest.restoreAllMocks();
  await server.stop();
});

const diamonds = async (ask: Ask) => {
  const { balance_earned: earned, balance_promo: promo } = await ask('/api/coin/wallet');
  return { earned: Number(earned), promo: Number(promo) };
};
/**
 * The default gift costs 20 diamonds, so two of them cost 40. Fields in “more” replace the
 * defaults.
 */
const send = (ask: Ask, more: object = {}): Promise<Wire> =>
  ask(`${PATH}/gift/send`, {
    gift_id: 9405,
    recipient_id: 12,
    conversation_id: 4001,
    quantity: 2,
    ...more,
  });
/**
 * The route leaves out gifts that the asking member neither sent nor gets, so this would be
 * undefined for an outsider.
 */
const stateOf = async (ask: Ask, id: unknown) =>
  records(record((await ask(`${PATH}/gift-sends/states`, { ids: [id] })).data).states)[0];

it('takes bonus diamonds first, and pays them out once, only to the member who gets the gift', async () => {
  const before = { member: await diamonds(member), friend: await diamonds(friend) };
  const { sendId } = record((await send(member)).data);
  // Gift 9405 accepts bonus diamonds, so the whole 40 comes from promo and earned stays as it was.
  expect(await diamonds(member)).toEqual({
    earned: before.member.earned,
    promo: before.member.promo - 40,
  });
  expect(await stateOf(member, sendId)).toMatchObject({ canClaim: false, quantity: 2 });
  const claim = () => friend(`${PATH}/gift-send/${sendId}/claim`);
  const isWaiting = async () =>
    records((await friend('/notifications/dropdown')).notifications).some(
      (one) => one.is_action && one.title === 'Wanjiku Kamau sent you a gift',
    );
  expect(await isWaiting()).toBe(true);
  // The sender can't claim it, because claimGift looks for a send whose receiver is the caller.
  expect(await member(`${PATH}/gift-send/${sendId}/claim`)).toMatchObject({ success: false });
  expect((await claim()).data).toMatchObject({ state: 'claimed', canClaim: false });
  expect(await isWaiting()).toBe(false);
  expect(await claim()).toMatchObject({ success: false });
  // The diamonds arrive in the bucket they were paid from, so the friend's earned balance doesn't
  // grow.
  expect(await diamonds(friend)).toEqual({
    earned: before.friend.earned,
    promo: before.friend.promo + 40,
  });
});

it('returns the diamonds if nobody claims the gift within a week', async () => {
  const before = await diamonds(member);
  const { sendId } = record((await send(member, { quantity: 4 })).data);
  // Four cost 80. Promo is used up first and earned gives the other 20, so this expects the member
  // to start with 60 in promo.
  expect(await diamonds(member)).toEqual({ earned: before.earned - 20, promo: 0 });
  // The last day counts in full.
  clock.now = endOfDay(clock.now + 7 * DAY) - 60_000;
  // One minute before the end of the seventh day, the gift can still be claimed.
  expect(await stateOf(friend, sendId)).toMatchObject({ canClaim: true });
  clock.now += 60_000;
  // This is the first request after the deadline, so asking for the wallet must itself be enough
  // to return the gift. Both buckets have to be as before, not just their sum.
  expect(await diamonds(member)).toEqual(before);
  expect(await stateOf(friend, sendId)).toMatchObject({ state: 'expired', canClaim: false });
});

// Account 11 is the sender and 12 the receiver. Each row removes the message in one of the two
// ways that take it out of the receiver's sight.
it.each([
  ['for everyone', (id: number) => deleteForEveryone(server.world, 11, id)],
  ['for its receiver', (id: number) => hideMessage(server.world, 12, id)],
])('opens the shop if the message of a gift was deleted %s', async (_, remove) => {
  const { sendId } = record((await send(member)).data);
  const notice = async () => {
    const { notifications } = await friend('/notifications/dropdown');
    return records(notifications).find(({ message }) => /^Claim/.test(text(message)));
  };
  expect(await notice()).toMatchObject({ url: '/community-thread?conversationId=4001' });
  // The message is found by the send's id in its meta, the same link that pointToShop follows.
  const giftMessage = server.world.state.chat.messages.find(({ meta }) => meta?.sendId === sendId);
  await remove(giftMessage?.id ?? 0);
  expect(await notice()).toMatchObject({ url: '/coin-shop' });
});

it('pays out the whole gift even if its diamonds were about to expire', async () => {
  const before = await diamonds(friend);
  const endsAt = clock.now + DAY;
  // These 40 have one day left when they are spent on the gift. The three days of waiting must not
  // count against them, so they should end on day four instead of day one.
  addDiamonds(server.world, 11, 40, 'Test', { bucket: 'promo', endsAt });
  const { sendId } = record((await send(member)).data);
  clock.now += 3 * DAY;
  expect(await friend(`${PATH}/gift-send/${sendId}/claim`)).toMatchObject({ success: true });
  expect(await diamonds(friend)).toEqual({ ...before, promo: before.promo + 40 });
  clock.now += DAY;
  // It is now day four, and the extra day that was left has passed, so the friend's promo falls
  // back to its old value.
  expect(await diamonds(friend)).toEqual(before);
});

it('takes nothing for a gift that cannot be sent', async () => {
  const before = await diamonds(member);
  // In turn: somebody who isn't in this chat, the sender themselves, and another conversation than
  // the one shared with the receiver.
  const refused = [{ recipient_id: 103 }, { recipient_id: 11 }, { conversation_id: 4004 }];
  // The quantity 11 is one above the limit. Nine of gift 9414 cost 1,350 diamonds, more than the
  // member has.
  for (const more of [...refused, { quantity: 11 }, { gift_id: 9414, quantity: 9 }]) {
    expect(await send(member, more)).toMatchObject({ success: false });
  }
  // The same request succeeds in the other tests, so only the receiver's block can be the reason
  // for this refusal.
  server.world.state.chat.blocks.push({ by: 12, who: 11 });
  expect(await send(member)).toMatchObject({ success: false });
  expect(await diamonds(member)).toEqual(before);
});

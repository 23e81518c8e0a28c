import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { textParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { anyone, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { linkToken } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { addDiamonds } from './diamonds';
import { notify } from './notifications';
import { nameFor, reachableMember } from './people/members';
import { hasPlayed, rememberInvite } from './referrals';

/** In Gold, for the friend who plays and for the sender. */
const AMOUNT = 50;
const LINK_LIFE_MS = 7 * DAY;

interface GiftLink {
  userId: number;
  token: string;
  note: string;
  timesOpened: number;
  madeAt: number;
  /** The members who signed up with it in time. */
  joined: number[];
  /** The first of them who played. */
  paidTo?: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    giftLinks: GiftLink[];
  }
}

/** Returns whether a new member can still unlock the gift. */
const isOpen = (world: World, { paidTo, madeAt }: GiftLink): boolean =>
  !paidTo && madeAt + LINK_LIFE_MS > world.now();

const addressReply = (origin: string, { token }: GiftLink) => ({
  success: true,
  url: `${origin}/gift/${token}`,
});

const linkReply = (world: World, origin: string, link: GiftLink) => ({
  ...addressReply(origin, link),
  opened: link.timesOpened > 0,
  times_opened: link.timesOpened,
  amount: AMOUNT,
  note: link.note,
  ...extraFields({ is_over: !isOpen(world, link) }),
});

/**
 * Notes that a new member came through a gift link. Returns false if the token isn't one. The
 * sender has invited them even if the gift has expired.
 */
export function joinByGift(world: World, token: string, userId: number): boolean {
  const link = world.state.giftLinks.find((one) => one.token === token);
  if (!link) return false;
  if (isOpen(world, link)) link.joined.push(userId);
  rememberInvite(world, link.userId, userId);
  return true;
}

/** Gives the gift to the sender and to the first new member who has played. */
function catchUp(world: World): void {
  for (const link of world.state.giftLinks) {
    if (link.paidTo) continue;
    const friendId = link.joined.find((id) => hasPlayed(world, id));
    if (!friendId) continue;
    link.paidTo = friendId;
    for (const [userId, otherId] of [
      [friendId, link.userId],
      [link.userId, friendId],
    ] as const) {
      const name = nameFor(world, otherId, userId, 'your friend');
      addDiamonds(world, userId, AMOUNT, `Gift link: ${name}`, {
        bucket: 'promo',
        type: 'earn_gift',
      });
      const why = userId === friendId ? `A gift from ${name}.` : `${name} has played.`;
      notify(world, userId, 'diamond', `You got ${AMOUNT} Gold`, why, {
        switchNames: ['notif_gifts'],
      });
    }
  }
}

const rpcRoutes: RpcRoutes = {
  '/api/share-gift/status': member(({ world, caller, origin }) => {
    const link = world.state.giftLinks.find(({ userId }) => userId === caller.id);
    return link ? linkReply(world, origin, link) : { success: false };
  }),

  // Each account can only ever have one gift link, so a second call returns the same one.
  '/gift/send': member(({ world, caller, origin }, params) => {
    const note = textParam(params, 'note');
    const { giftLinks } = world.state;
    const link = giftLinks.find(({ userId }) => userId === caller.id) ?? {
      userId: caller.id,
      token: linkToken(),
      note,
      timesOpened: 0,
      madeAt: world.now(),
      joined: [],
    };
    if (!giftLinks.includes(link)) giftLinks.push(link);
    return { ...addressReply(origin, link), ...extraFields(linkReply(world, origin, link)) };
  }),

  '/api/gift/landing': anyone(({ world, caller }, params) => {
    const token = textParam(params, 'token', 100);
    const link = world.state.giftLinks.find((one) => one.token === token);
    const sender = link && reachableMember(world, link.userId, caller?.id ?? 0);
    if (!link || !sender) throw new Refusal('This gift link was not found.');
    if (sender !== caller) link.timesOpened += 1;
    const { joined, paidTo } = link;
    const isYours = joined.some((id) => id === caller?.id && id === (paidTo ?? id));
    const amount = isYours || isOpen(world, link) ? AMOUNT : 0;
    return {
      success: true,
      sender_name: sender.name,
      note: link.note,
      gift_amount: amount,
      coin_amount: amount,
      ...extraFields({ is_yours: isYours }),
    };
  }),
};

export default area({ seed: () => ({ giftLinks: [] }), rpcRoutes, catchUp });

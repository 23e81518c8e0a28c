import { area } from '../kernel/area';
import { textParam } from '../kernel/params';
import { anyone, member, Refusal, type RpcRoutes } from '../kernel/routes';
import { linkToken } from '../kernel/secrets';
import { reachable } from './people/members';

/** What the friend gets who plays. */
const AMOUNT = 50;

interface GiftLink {
  userId: number;
  token: string;
  note: string;
  timesOpened: number;
}

declare module '../kernel/world' {
  interface State {
    giftLinks: GiftLink[];
  }
}

const linkReply = (origin: string, { token, note, timesOpened }: GiftLink) => ({
  success: true,
  url: `${origin}/gift/${token}`,
  opened: timesOpened > 0,
  times_opened: timesOpened,
  amount: AMOUNT,
  note,
});

const routes: RpcRoutes = {
  '/api/share-gift/status': member(({ world, caller, origin }) => {
    const own = world.state.giftLinks.find(({ userId }) => userId === caller.id);
    return own ? linkReply(origin, own) : { success: false };
  }),

  // An account has one in its lifetime, so asking again gives the same.
  '/gift/send': member(({ world, caller, origin }, params) => {
    const note = textParam(params, 'note');
    const { giftLinks } = world.state;
    const own = giftLinks.find(({ userId }) => userId === caller.id) ?? {
      userId: caller.id,
      token: linkToken(),
      note,
      timesOpened: 0,
    };
    if (!giftLinks.includes(own)) giftLinks.push(own);
    return linkReply(origin, own);
  }),

  '/api/gift/landing': anyone(({ world, caller }, params) => {
    const token = textParam(params, 'token', 100);
    const link = world.state.giftLinks.find((known) => known.token === token);
    const sender = link && reachable(world, link.userId, caller?.id ?? 0);
    if (!link || !sender) throw new Refusal('This gift link was not found.');
    if (sender !== caller) link.timesOpened += 1;
    return {
      success: true,
      sender_name: sender.name,
      note: link.note,
      gift_amount: AMOUNT,
      coin_amount: AMOUNT,
    };
  }),
};

export default area({ seed: () => ({ giftLinks: [] }), routes });

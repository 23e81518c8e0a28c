/*
 * Records what members recommend in chats and builds the card that shows it. A share is checked
 * against the conversation first, then stored, and the reply returns the card with the new share's
 * id and says whether the app or the server posts the message. The stored shares also feed the
 * list of recent recommendations. The sample data takes the same path as a request and then posts
 * the message itself, as an app would.
 */
import { area } from '@/local-server/kernel/area';
import { community } from '@/local-server/kernel/envelope';
import { newId } from '@/local-server/kernel/ids';
import {
  choiceParam,
  idParam,
  pageParams,
  requiredText,
  textParam,
} from '@/local-server/kernel/params';
import { Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { record, records, toNumericId, type Wire } from '@/utils/json';
import { accountById } from './accounts';
import { requireSeat, seatOf } from './chat/conversations';
import { sendMessage } from './chat/messages';

/** Members may earn a commission if somebody buys what they recommended. */
const PAID_KINDS = ['product', 'merchant', 'service', 'brivano_plus'] as const;

/**
 * The `kind` of a share and the check of `share_type` both come from this list, so a new kind only
 * has to be added here.
 */
const KINDS = [
  ...PAID_KINDS,
  ...(['course', 'gift', 'job', 'task', 'event', 'quiz', 'bazelo_app', 'community'] as const),
  ...(['group', 'badge', 'profile', 'location', 'mission', 'follow_us'] as const),
] as const;

/**
 * The card itself isn't kept here. It goes back to the caller, and only what identifies the share
 * is stored.
 */
interface Share {
  id: number;
  by: number;
  kind: (typeof KINDS)[number];
  /** The id from its own list: a number for some kinds, a text for others. */
  target: string;
  conversationId: number;
  /** Members who have left the group since. They can't join again with its card. */
  left?: number[];
}

/**
 * Adds the list to the type of the world's state. The seed at the end of the file supplies its
 * empty start.
 */
declare module '@/local-server/kernel/world' {
  interface State {
    shares: Share[];
  }
}

/**
 * All checks come before the share is stored, so a refused request leaves nothing behind.
 */
function saveShare(world: World, caller: Account, params: Wire) {
  const kind = choiceParam(params, 'share_type', KINDS);
  // The app sends only this id as a text.
  const conversationId = toNumericId(params.conversation_id);
  const { conversation } = requireSeat(world, conversationId, caller.id);
  const recipientId = idParam(params, 'recipient_id');
  // The recipient is optional. If one is named, they must have a seat in the same conversation.
  if (recipientId && !seatOf(conversation, recipientId)) {
    throw new Refusal('not_found', 'That member is not in this chat.');
  }
  const targetId = params.target_id;
  // Ids are stored as text, so 10 becomes “10”, and shares with either form count as the same
  // target. The card returns the id as it was sent.
  const target =
    typeof targetId === 'number' ? String(targetId) : requiredText(params, 'target_id', 200);
  const card = cardOf(kind, record(params.card));
  const share = { id: newId(world), by: caller.id, kind, target, conversationId };
  world.state.shares.push(share);
  return {
    shareId: share.id,
    card: { ...card, shareId: share.id, targetId },
    // The server posts the message about a gift when the gift is sent.
    post: kind === 'gift' ? 'server' : 'client',
  };
}

/**
 * Rebuilds the card from known fields, so anything else that was sent is dropped. Only the title
 * is required. Empty optional texts become `undefined`, which JSON leaves out, and no more than
 * three rows of details are kept.
 */
function cardOf(kind: Share['kind'], card: Wire) {
  return {
    shareType: kind,
    title: requiredText(card, 'title', 200),
    subtitle: textParam(card, 'subtitle', 300) || undefined,
    imageUrl: textParam(card, 'image_url', 500) || undefined,
    metaRows: records(card.meta_rows)
      .slice(0, 3)
      .map((row) => ({ icon: textParam(row, 'icon', 60), text: textParam(row, 'text', 200) })),
    priceLabel: textParam(card, 'price_label', 60) || undefined,
    cta: textParam(card, 'cta', 40) || undefined,
    route: textParam(card, 'route', 500) || undefined,
    commission: PAID_KINDS.some((paid) => paid === kind),
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/community/share': community(({ world, caller }, params) =>
    saveShare(world, caller, params),
  ),

  '/api/v1/community/share/recent': community(({ world, caller }, params) => {
    const { limit } = pageParams(params, 5);
    // Shares are appended, so reversing puts the newest first. The filter has already made a new
    // array, so the stored order doesn't change.
    const ownShares = world.state.shares.filter(({ by }) => by === caller.id).reverse();
    const seenKeys = new Set<string>();
    const recentShares = ownShares.filter(({ kind, target }) => {
      const key = `${kind} ${target}`;
      // `add` returns the set itself, which is truthy, so this keeps the first share of each
      // target and remembers it. Since the newest come first, the latest one decides the position.
      return !seenKeys.has(key) && seenKeys.add(key);
    });
    return {
      recent: recentShares
        .slice(0, limit)
        .map(({ kind, target }) => ({ shareType: kind, targetId: target })),
    };
  }),
};

/** Kevin recommends a shop to the first account. */
function recommendShop(world: World): void {
  // Without this account, there is nobody to recommend anything, and the sample is skipped.
  const kevin = accountById(world, 103);
  if (!kevin) return;
  const { shareId, card } = saveShare(world, kevin, {
    share_type: 'merchant',
    conversation_id: 4003,
    target_id: 10,
    card: {
      title: 'Jenga Hardware',
      subtitle: 'Sockets, switches and paint',
      image_url: '/media/hardware.webp',
      meta_rows: [{ icon: 'location', text: 'Uganda Road, Eldoret' }],
      cta: 'View shop',
      route: 'community-merchant?merchantId=10',
    },
  });
  // The message id contains the id of the share, so it differs for each share. The card from above
  // travels as the message's `meta`.
  void sendMessage(world, kevin, {
    conversationId: 4003,
    clientMessageId: `share-${shareId}`,
    type: 'share',
    body: 'They have the socket that you need.',
    meta: card,
  });
}

/**
 * The seed has to create the list before the sample recommendation can add to it.
 */
export default area({ seed: () => ({ shares: [] }), past: [[5.3, recommendShop]], rpcRoutes });

/*
 * Lets members send each other dares through links. Sending stores a dare with a random token, and
 * whoever holds the token can read the dare and answer it once, signed in or not. Reading and
 * answering both go through openDare, which checks blocks and remembers which members came by;
 * that record later fills a member's list of received dares. A dare keeps just the card's id, so
 * its emoji, text and category are looked up in the deck for each reply.
 */
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { notify } from '@/local-server/areas/notifications';
import { nameFor } from '@/local-server/areas/people/members';
import { area } from '@/local-server/kernel/area';
import { byId, newId } from '@/local-server/kernel/ids';
import {
  choiceParam,
  idParam,
  requiredText,
  textParam,
  validName,
} from '@/local-server/kernel/params';
import { savePicture } from '@/local-server/kernel/pictures';
import { extraFields } from '@/local-server/kernel/plain';
import { anyone, type Call, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { linkToken } from '@/local-server/kernel/secrets';
import type { Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { CARDS, CATEGORIES } from './cards';

interface Dare {
  id: number;
  token: string;
  senderId: number;
  cardId: number;
  /** The name that the sender entered. */
  recipient: string;
  /** The members who opened the link. */
  openedBy: number[];
  answer?: {
    isAccepted: boolean;
    name: string;
    /** The path of a photo. */
    proof?: string;
  };
}

declare module '@/local-server/kernel/world' {
  interface State {
    dares: Dare[];
  }
}

/** The older social page sends "decline" instead of "pass". */
const ACTIONS = ['accept', 'pass', 'decline'] as const;

/**
 * The status is derived from the answer and never stored, so the two can't disagree.
 */
const statusOf = ({ answer }: Dare): string =>
  answer ? (answer.isAccepted ? 'completed' : 'passed') : 'pending';

function reply({ world, caller }: Call, dare: Dare): Wire {
  const { id, token, senderId, cardId, recipient, answer } = dare;
  // The card can be undefined if its id is no longer in the deck. The dare is still returned then,
  // without its emoji, text and category.
  const card = byId(CARDS, cardId);
  return {
    token,
    dare_emoji: card?.emoji,
    dare_text: card?.text,
    dare_category: card?.category,
    status: statusOf(dare),
    sender_name: nameFor(world, senderId, caller?.id ?? 0),
    recipient_name: recipient,
    responder_name: answer?.name ?? '',
    has_proof: Boolean(answer?.proof),
    ...extraFields({ id, is_mine: senderId === caller?.id }),
  };
}

/**
 * Returns the dare for anyone who has its link, unless the caller or its sender has blocked the
 * other.
 */
function openDare({ world, caller }: Call, params: Wire): Dare {
  const token = textParam(params, 'token');
  const dare = world.state.dares.find((one) => one.token === token);
  // An unknown token and a block lead to the same refusal, so the reply doesn't reveal that
  // somebody blocked the caller. A caller who isn't signed in is checked as user 0.
  if (!dare || isBlocked(world, dare.senderId, caller?.id ?? 0)) {
    throw new Refusal('This dare was not found.');
  }
  // Each member is recorded once, and the sender not at all, because this list decides who sees
  // the dare as received. Visitors who aren't signed in leave no trace here.
  if (caller && caller.id !== dare.senderId && !dare.openedBy.includes(caller.id)) {
    dare.openedBy.push(caller.id);
  }
  return dare;
}

const rpcRoutes: RpcRoutes = {
  '/api/dares/cards': member((_call, params) => {
    // Without a category, or with an empty one, the value is falsy and the filter below lets the
    // whole deck through.
    const category = params.category && choiceParam(params, 'category', CATEGORIES);
    return { cards: CARDS.filter((card) => !category || card.category === category) };
  }),

  '/api/dares/send': member(({ world, caller, origin }, params) => {
    const card = byId(CARDS, idParam(params, 'dare_id'));
    if (!card) throw new Refusal('This dare is no longer in the deck.');
    const recipient = requiredText(params, 'recipient_name', MAX_LENGTHS.nickname);
    const token = linkToken();
    const id = newId(world);
    const { id: cardId } = card;
    world.state.dares.push({ id, token, senderId: caller.id, cardId, recipient, openedBy: [] });
    return { success: true, token, dare_id: id, share_url: `${origin}/dare/${token}` };
  }),

  '/api/dares/mine': member((call) => {
    const { world, caller } = call;
    // Dares are appended as they are sent, so the reversed list starts with the latest. toReversed
    // makes a copy, which leaves the stored order alone.
    const newestFirst = world.state.dares.toReversed();
    const replies = (dares: Dare[]) => dares.map((dare) => reply(call, dare));
    return {
      sent: replies(newestFirst.filter(({ senderId }) => senderId === caller.id)),
      received: replies(
        newestFirst.filter(
          ({ openedBy, senderId }) =>
            openedBy.includes(caller.id) && !isBlocked(world, senderId, caller.id),
        ),
      ),
    };
  }),

  '/api/dares/detail': anyone((call, params) => reply(call, openDare(call, params))),

  // Only the first answer counts, whoever gives it.
  '/api/dares/respond': anyone((call, params) => {
    // This also records the caller as having opened the dare, even if the answer is refused
    // further down.
    const dare = openDare(call, params);
    // For a caller who isn't signed in, the id is undefined and never equals a sender's id, so
    // they may answer.
    if (dare.senderId === call.caller?.id) {
      throw new Refusal('You sent this dare yourself. Only your friend can answer it.');
    }
    // Both "pass" and "decline" become false here, and the status is "passed" for either.
    const isAccepted = choiceParam(params, 'action', ACTIONS) === 'accept';
    const name = validName(requiredText(params, 'responder_name', MAX_LENGTHS.nickname));
    // This check comes before the photo is saved, so that a late answer doesn't leave a picture
    // that no dare refers to.
    if (dare.answer) throw new Refusal('This dare was already answered.');
    // A photo sent along with a pass is ignored.
    const proof =
      isAccepted && params.proof_b64 ? savePicture(call.world, params.proof_b64) : undefined;
    dare.answer = { isAccepted, name, ...(proof && { proof }) };
    const title = isAccepted ? `${name} accepted your dare` : `${name} passed on your dare`;
    const text = byId(CARDS, dare.cardId)?.text;
    notify(call.world, dare.senderId, 'dare', title, text);
    return { success: true, status: statusOf(dare) };
  }),
};

/**
 * The card ids follow from positions in the deck: 9312 is the third card of the second category,
 * and 9350 the first card of the sixth. Reordering the deck would give these dares other texts.
 */
const SEEDS: Dare[] = [
  {
    id: 9_341,
    token: 'cold-shower',
    senderId: 11,
    cardId: 9_312,
    recipient: 'Brian',
    openedBy: [12],
    answer: { isAccepted: true, name: 'Brian' },
  },
  {
    id: 9_342,
    token: 'oldest-photo',
    senderId: 12,
    cardId: 9_350,
    recipient: 'Wanjiku',
    openedBy: [11],
  },
];

/**
 * The seeds are cloned because opening and answering a dare change the object in place. Without
 * the copy, one world's answers would show up in the next world.
 */
export default area({ seed: () => ({ dares: structuredClone(SEEDS) }), rpcRoutes });

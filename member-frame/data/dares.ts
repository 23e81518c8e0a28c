import { api } from '@/api/backend';
import { flag, listOf, numberFrom, oneOf, recordOf, textFrom } from '@/api/fields';
import { NOTHING_DONE, type Once } from '@/member-frame/kit/once';
import { requireReply } from '@/utils/reply';
import { publicLink, withCode } from './shareLinks';

/** A short challenge that a member sends to a friend as a link. */

const toCard = recordOf({
  id: numberFrom('id'),
  category: textFrom('category'),
  /** From 1 to 3. */
  difficulty: numberFrom('difficulty'),
  emoji: textFrom('emoji'),
  text: textFrom('text'),
});

export type DareCard = ReturnType<typeof toCard>;

const toDeck = recordOf({ cards: listOf('cards', toCard) });

/** Returns the dares that members can send, from one category or all. */
export const readDareCards = async (category?: string): Promise<DareCard[]> =>
  toDeck(requireReply(await api.getDareCards(category))).cards;

const toDare = recordOf({
  id: numberFrom('id'),
  token: textFrom('token'),
  emoji: textFrom('dare_emoji'),
  text: textFrom('dare_text'),
  category: textFrom('dare_category'),
  status: oneOf('status', 'pending', 'completed', 'passed'),
  sender: textFrom('sender_name'),
  /** The name that the sender typed for the recipient. */
  recipient: textFrom('recipient_name'),
  /** The name that the recipient gave with the answer. */
  responder: textFrom('responder_name'),
  hasProof: flag('has_proof'),
  /** The member sent it. */
  isMine: flag('is_mine'),
});

export type Dare = ReturnType<typeof toDare>;

const toLists = recordOf({ sent: listOf('sent', toDare), received: listOf('received', toDare) });

export const readMyDares = async () => toLists(requireReply(await api.getMyDares()));

export async function readDare(token: string): Promise<Dare> {
  const dare = toDare(requireReply(await api.getDareDetail(token)));
  if (!dare.text) throw new Error();
  return dare;
}

const toSendReply = recordOf({ token: textFrom('token'), link: textFrom('share_url') });

/** Creates a dare and returns its link. */
export async function sendDare(card: DareCard, recipient: string): Promise<string> {
  const { token, link } = toSendReply(requireReply(await api.sendDare(card.id, recipient)));
  return withCode(link || publicLink('dare', token));
}

/** Returns the dares that the member sent, with their tokens as ids. */
export const readSentDares = async () =>
  (await readMyDares()).sent.map((dare) => ({ id: dare.token, dare }));

type Answer = [token: string, action: 'accept' | 'pass' | 'decline', name: string, proof: string];

/** Sends the answer to a dare only once, no matter on which page. */
export const answerOnce = (token: string): Once<Answer, Dare['status']> => ({
  name: `dare ${token}`,
  describe: () => ['your answer to the dare', 'sent'],
  check: async () => {
    const { status } = await readDare(token);
    return status === 'pending' ? NOTHING_DONE : status;
  },
});

/** `proof` is a photo in base64. */
export async function answerDare(...[token, action, name, proof]: Answer): Promise<Dare['status']> {
  const reply = requireReply(await api.respondToDare(token, action, name, proof));
  return reply.status ? toDare(reply).status : action === 'accept' ? 'completed' : 'passed';
}

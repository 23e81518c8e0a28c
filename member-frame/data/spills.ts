import { api } from '@/api/backend';
import { listOf, maybeTextFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Once } from '@/member-frame/kit/once';
import { offerToShare } from '@/member-frame/kit/share';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import type { Wire } from '@/utils/json';
import { requireReply, requireSuccess, throwIfRefused } from '@/utils/reply';
import { toPathSegment } from '@/utils/url';
import { withCode } from './shareLinks';
import { rowsOf } from './unwrap';

/** A question that a member shares as a link. Friends answer it anonymously. */

const toSpill = recordOf({
  id: numberFrom(['id', 'spill_id']),
  token: textFrom('share_token'),
  prompt: textFrom('prompt'),
  category: maybeTextFrom('category'),
  link: textFrom('share_url'),
  messageCount: numberFrom('message_count'),
});

export type Spill = ReturnType<typeof toSpill>;

/** Returns the member's own spills. */
export const readSpills = async (): Promise<Spill[]> =>
  rowsOf(await api.getMySpills()).map(toSpill);

type SharedSpill = Pick<Spill, 'prompt' | 'link' | 'category'>;

interface NewSpill {
  prompt: string;
  /** Without a category, the spill doesn't show who made it. */
  category?: string;
}

export async function createSpill({ prompt, category }: NewSpill): Promise<SharedSpill> {
  const reply = requireSuccess(await api.createSpill(prompt, category));
  return { ...toSpill(reply), prompt, category };
}

/** Creates a spill only once, no matter on which page. */
export const spillOnce: Once<[NewSpill], SharedSpill, Spill> = {
  name: 'new spill',
  describe: ({ prompt }) => [`your spill “${prompt}”`, 'posted'],
  list: readSpills,
  match: (newEntries, { prompt }) => newEntries.find((spill) => spill.prompt === prompt),
};

const toMessage = recordOf({
  id: numberFrom('id'),
  message: textFrom('message'),
  created: textFrom('created'),
  reaction: maybeTextFrom('reaction'),
});

export type SpillMessage = ReturnType<typeof toMessage>;

const toMessages = recordOf({ messages: listOf('messages', toMessage) });

export async function readSpillInbox(token: string) {
  const reply: Wire = requireReply(await api.getSpillInbox(token));
  const { messageCount, ...spill } = toSpill(reply);
  return { ...spill, total: messageCount, ...toMessages(reply) };
}

/** Reacts to a message, or removes the reaction if there is no new one. */
export const reactToSpill = async (id: number, reaction: string | undefined): Promise<Wire> =>
  throwIfRefused(await api.reactToSpill(id, reaction ?? null));

const toQuestion = recordOf({
  prompt: textFrom('prompt'),
  creator: textFrom('creator_name', 'Someone'),
});

/** Returns the question for anyone who opens the link. */
export const readSpillQuestion = async (token: string) =>
  toQuestion(requireReply(await api.getSpill(token)));

/**
 * Shares a spill. Without a category, the link doesn't contain the member's code, which would show
 * who asks.
 */
export async function shareSpill({ prompt, link, category }: SharedSpill): Promise<void> {
  if (!link) return;
  const address = category ? withCode(link) : link;
  const message = [prompt, '', 'Send me an anonymous message:', address].join('\n');
  await offerToShare({ message });
}

export const shareSpillMessage = (token: string, message: string): Promise<void> =>
  offerToShare({
    message: [
      'Someone anonymously said:',
      '',
      `"${message}"`,
      '',
      'Get your own anonymous messages:',
      `${PUBLIC_WEB_ORIGIN}/spill/${toPathSegment(token)}`,
    ].join('\n'),
  });

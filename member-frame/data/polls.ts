import { api } from '@/api/backend';
import { maybeTextFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import { offerToShare } from '@/member-frame/kit/share';
import { refreshDiamonds } from '@/services/balance';
import type { Wire } from '@/utils/json';
import { requireSuccess, throwIfRefused } from '@/utils/reply';
import { publicLink, withCode } from './shareLinks';
import { rowsOf } from './unwrap';

/** A question with two answers. Each member has one vote. */

export type Choice = 'a' | 'b';

const toPoll = recordOf({
  id: numberFrom('id'),
  question: textFrom('question'),
  a: textFrom('option_a'),
  b: textFrom('option_b'),
  votesA: numberFrom('votes_a'),
  votesB: numberFrom('votes_b'),
  category: maybeTextFrom('category'),
  /** The member's own vote. The counts include it. */
  choice: ({ voted, user_choice }): Choice | undefined =>
    voted && (user_choice === 'a' || user_choice === 'b') ? user_choice : undefined,
});

export type Poll = ReturnType<typeof toPoll>;

export const readPolls = async (): Promise<Poll[]> =>
  rowsOf(await api.getPolls(), 'polls').map(toPoll);

/**
 * Votes in a poll and refreshes the balance, as votes earn diamonds. `choice` is the key of an
 * option: some polls have more than two.
 */
export async function votePoll(id: number, choice: string): Promise<Wire> {
  const reply = throwIfRefused(await api.votePoll(id, choice));
  void refreshDiamonds();
  return reply;
}

/** Returns the poll with the member's new vote added to the counts. */
export const addVote = (poll: Poll, choice: Choice): Poll => ({
  ...poll,
  choice,
  votesA: poll.votesA + (choice === 'a' ? 1 : 0),
  votesB: poll.votesB + (choice === 'b' ? 1 : 0),
});

/** Returns the shares in whole percent. Together they are always 100. */
export function sharesOf({ votesA, votesB }: Poll): Record<Choice, number> {
  const total = votesA + votesB;
  const a = total === 0 ? 50 : Math.round((votesA / total) * 100);
  return { a, b: 100 - a };
}

export type PollTexts = Pick<Poll, 'question' | 'a' | 'b'>;

/** Creates a poll and returns its link. */
export async function createPoll({ question, a, b }: PollTexts): Promise<string> {
  const reply = requireSuccess(await api.createPoll(question, a, b), 'Failed to create poll');
  const { id, link } = toNewPoll(reply);
  return withCode(link || pollLink(id));
}

const toNewPoll = recordOf({ id: numberFrom('poll_id'), link: textFrom('share_url') });

export const pollLink = (id: number): string => publicLink('poll', id);

export const pollMessage = ({ question, a, b }: PollTexts, link: string): string =>
  [`🗳️ ${question}`, '', `A: ${a}`, `B: ${b}`, '', `Vote now: ${link}`].join('\n');

export const sharePoll = (poll: Poll): Promise<void> =>
  offerToShare({ message: pollMessage(poll, pollLink(poll.id)) });

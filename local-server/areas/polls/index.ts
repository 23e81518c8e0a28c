/*
 * Lets members start polls with two options and vote in them once, for a diamond. Polls are kept
 * in `world.state.polls` with the choice of each voter, and the totals are counted from these when
 * the list is requested. Votes from the route and from the seeded polls both go through `addVote`,
 * so both are paid and counted alike. A block between maker and caller hides a poll from the list
 * and from voting.
 */
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { addDiamonds } from '@/local-server/areas/diamonds';
import { notify } from '@/local-server/areas/notifications';
import { area, type Past } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import { choiceParam, idParam, requiredText } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { MAX_LENGTHS } from '@/utils/maxLengths';

/**
 * The type, the check of the vote's parameter and the seeding loop all follow from this list.
 */
const CHOICES = ['a', 'b'] as const;
type Choice = (typeof CHOICES)[number];

interface Poll {
  id: number;
  makerId: number;
  question: string;
  options: Record<Choice, string>;
  /** By the id of the member. */
  votes: Record<number, Choice>;
}

declare module '@/local-server/kernel/world' {
  interface State {
    polls: Poll[];
  }
}

/**
 * The number of polls is limited, because each vote earns a diamond, even in the member's own
 * polls.
 */
const MAX_A_DAY = 10;
/** The member who started a poll is notified when it has this many votes. */
const MILESTONES = [10, 100];

/**
 * Refuses a second vote before anything changes, so it can't earn another diamond. Callers must
 * check first that the member may see the poll.
 */
function addVote(world: World, poll: Poll, userId: number, choice: Choice): void {
  if (poll.votes[userId]) throw new Refusal('You have already voted in this poll.');
  poll.votes[userId] = choice;
  addDiamonds(world, userId, 1, `Vote: ${poll.question}`, { type: 'earn_task' });
  // Counted after the new vote is saved, and compared for equality, so the maker hears of the 10th
  // vote but not of the 9th or 11th.
  const voteCount = Object.keys(poll.votes).length;
  if (!MILESTONES.includes(voteCount)) return;
  notify(world, poll.makerId, 'system', `${voteCount} votes in your poll`, poll.question, {
    url: `/polls?pollId=${poll.id}`,
    switchNames: ['notif_polls'],
  });
}

const rpcRoutes: RpcRoutes = {
  '/api/polls': member(({ world, caller }) => {
    // `filter` returns a new array, so `reverse` puts the newest poll first without turning the
    // stored list around.
    const polls = world.state.polls
      .filter(({ makerId }) => !isBlocked(world, makerId, caller.id))
      .reverse()
      .map(({ id, question, options, votes }) => {
        const allVotes = Object.values(votes);
        // Undefined if the caller hasn't voted. The spread below then adds nothing, and the reply
        // has neither `user_choice` nor `user_vote`.
        const ownVote = votes[caller.id];
        return {
          id,
          question,
          option_a: options.a,
          option_b: options.b,
          votes_a: allVotes.filter((vote) => vote === 'a').length,
          votes_b: allVotes.filter((vote) => vote === 'b').length,
          voted: ownVote !== undefined,
          ...(ownVote && { user_choice: ownVote, user_vote: ownVote }),
        };
      });
    return { success: true, polls };
  }),

  '/api/polls/create': member(({ world, caller, origin }, params) => {
    const question = requiredText(params, 'question', MAX_LENGTHS.line);
    const [a, b] = ['option_a', 'option_b'].map((name) =>
      requiredText(params, name, MAX_LENGTHS.pollOption),
    );
    const message = 'You have started many polls today. Come back tomorrow.';
    // Comes after the texts are checked, so a poll with a missing question or option doesn't use
    // up one of the day's tries.
    limitTries(world, `polls ${caller.id}`, MAX_A_DAY, DAY, message);
    const id = newId(world);
    const options = { a: a ?? '', b: b ?? '' };
    world.state.polls.push({ id, makerId: caller.id, question, options, votes: {} });
    return { success: true, poll_id: id, share_url: `${origin}/poll/${id}` };
  }),

  '/polls/vote': member(({ world, caller }, params) => {
    const poll = byId(world.state.polls, idParam(params, 'poll_id'));
    // A poll behind a block gets the same answer as one that doesn't exist, so the reply doesn't
    // give the block away.
    if (!poll || isBlocked(world, poll.makerId, caller.id)) {
      throw new Refusal('This poll was not found.');
    }
    addVote(world, poll, caller.id, choiceParam(params, 'choice', CHOICES));
    return { success: true };
  }),
};

type Seed = [
  daysAgo: number,
  makerId: number,
  question: string,
  a: string,
  b: string,
  votes: Record<Choice, number[]>,
];

/**
 * A member may appear only once in a poll, under `a` or `b`, as `addVote` throws on the second
 * vote. Each poll has fewer than ten votes, so seeding notifies nobody. The first three have nine:
 * the next vote reaches a milestone.
 */
const POLLS: Seed[] = [
  [
    11,
    109,
    'Is a matatu without music still a matatu?',
    'Yes',
    'No',
    { a: [105, 108, 111], b: [109, 103, 107, 110, 113, 115] },
  ],
  [
    8,
    114,
    'What ruins a wedding?',
    'Long speeches',
    'Cold food',
    { a: [114, 101, 112, 115, 116], b: [106, 113, 104, 109] },
  ],
  [
    6,
    111,
    'Your first cup in the morning?',
    'Tea with milk',
    'Coffee',
    { a: [101, 102, 104, 106, 109, 115], b: [111, 112, 107] },
  ],
  [
    4,
    101,
    'Rain on the day of the hike?',
    'We go anyway',
    'Back to bed',
    { a: [101, 108, 115, 112], b: [110, 107, 114] },
  ],
  [
    2,
    12,
    'Sunday lunch: chapati or ugali?',
    'Chapati',
    'Ugali',
    { a: [12, 103, 101, 112, 116], b: [106, 113, 111] },
  ],
];

const FIRST_ID = 9_361;

/**
 * Ids follow the order of `POLLS`, from 9361 to 9365. Each poll is saved without votes, which are
 * then added one by one, those for `a` first.
 */
const past = POLLS.map(
  ([daysAgo, makerId, question, a, b, votes], index): Past => [
    daysAgo,
    (world) => {
      const poll: Poll = { id: FIRST_ID + index, makerId, question, options: { a, b }, votes: {} };
      world.state.polls.push(poll);
      for (const choice of CHOICES) {
        for (const userId of votes[choice]) addVote(world, poll, userId, choice);
      }
    },
  ],
);

/**
 * The list starts empty because the functions in `past` add the polls to it.
 */
export default area({ seed: () => ({ polls: [] }), past, rpcRoutes });

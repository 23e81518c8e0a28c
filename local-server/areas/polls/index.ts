import { area } from '../../kernel/area';
import { DAY } from '../../kernel/days';
import { byId, newId } from '../../kernel/ids';
import { limit } from '../../kernel/limits';
import { choiceParam, idParam, neededText } from '../../kernel/params';
import { member, Refusal, type RpcRoutes } from '../../kernel/routes';
import { blocked } from '../chat/blocks';
import { addDiamonds } from '../diamonds';

const CHOICES = ['a', 'b'] as const;

interface Poll {
  id: number;
  makerId: number;
  question: string;
  options: Record<(typeof CHOICES)[number], string>;
  /** One a member, by their id. */
  votes: Record<number, (typeof CHOICES)[number]>;
}

declare module '../../kernel/world' {
  interface State {
    polls: Poll[];
  }
}

const LONGEST_QUESTION = 200;
const LONGEST_OPTION = 50;
/** Each vote is paid, also in one's own polls. */
const MOST_A_DAY = 10;

const routes: RpcRoutes = {
  '/api/polls': member(({ world, caller }) => {
    const polls = world.state.polls
      .filter(({ makerId }) => !blocked(world, makerId, caller.id))
      .reverse()
      .map(({ id, question, options, votes }) => {
        const all = Object.values(votes);
        const own = votes[caller.id];
        return {
          id,
          question,
          option_a: options.a,
          option_b: options.b,
          votes_a: all.filter((vote) => vote === 'a').length,
          votes_b: all.filter((vote) => vote === 'b').length,
          voted: own !== undefined,
          ...(own && { user_choice: own, user_vote: own }),
        };
      });
    return { success: true, polls };
  }),

  '/api/polls/create': member(({ world, caller, origin }, params) => {
    const question = neededText(params, 'question', LONGEST_QUESTION);
    const [a, b] = ['option_a', 'option_b'].map((name) => neededText(params, name, LONGEST_OPTION));
    const tooMany = 'You have started many polls today. Come back tomorrow.';
    limit(world, `polls ${caller.id}`, MOST_A_DAY, DAY, tooMany);
    const id = newId(world);
    const options = { a: a ?? '', b: b ?? '' };
    world.state.polls.push({ id, makerId: caller.id, question, options, votes: {} });
    return { success: true, poll_id: id, share_url: `${origin}/poll/${id}` };
  }),

  '/polls/vote': member(({ world, caller }, params) => {
    const poll = byId(world.state.polls, idParam(params, 'poll_id'));
    if (!poll || blocked(world, poll.makerId, caller.id)) {
      throw new Refusal('This poll was not found.');
    }
    const choice = choiceParam(params, 'choice', CHOICES);
    if (poll.votes[caller.id]) throw new Refusal('You have already voted in this poll.');
    poll.votes[caller.id] = choice;
    addDiamonds(world, caller.id, 1, `Vote: ${poll.question}`, { type: 'earn_task' });
    return { success: true };
  }),
};

export default area({ seed: () => ({ polls: [] }), routes });

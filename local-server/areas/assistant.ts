/*
 * Answers members' questions by matching them against a fixed list of patterns. `topicOf` picks
 * the first match in `TOPICS`, whose `answer` builds its text, in several cases from the live
 * world. A short follow-up that names no topic falls back to the previous question in the history
 * that the client sends, so no conversation is stored here. The only state is the `on` switch,
 * which test commands can change.
 */
import { area } from '@/local-server/kernel/area';
import { limitTries } from '@/local-server/kernel/limits';
import { requiredText } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { dayAndMonth } from '@/utils/dates';
import { records, text, type Wire } from '@/utils/json';
import { CHAT_BONUS } from './earn';
import { DAILY_CAP } from './quizzes';
import { liveOffers } from './shops';
import { isListed } from './shops/merchants';
import { POLICY } from './transfers';

declare module '@/local-server/kernel/world' {
  interface State {
    assistant: {
      /** `POST /_local {"assistant": false}` turns it off. */
      on: boolean;
    };
  }
}

interface Topic {
  /** Matches questions about the topic. */
  pattern: RegExp;
  answer: (world: World) => string;
}

/** The first topic that matches a question answers it, with the current data of this server. */
const TOPICS: Topic[] = [
  {
    pattern: /\b(pin|password|code)\b/i,
    // The word boundaries keep "shopping", which contains "pin", from matching here, so it reaches
    // the topic of offers. The order of the list matters: "refund for an offer" is answered as a
    // question about orders.
    answer: () =>
      'Keep your PIN, your password and your codes to yourself. Neither I nor Brivano support will ever ask for them. You can choose a new password in Settings.',
  },
  {
    pattern: /chat bonus|invit|refer/i,
    // The bonus is held in cents, so 500 would be shown as $5.
    answer: () =>
      `Invite ${CHAT_BONUS.friends} friends with your link. When you and each of them have sent each other ${CHAT_BONUS.eachWay} messages, you can claim $${CHAT_BONUS.cents / 100} in cash.`,
  },
  {
    pattern: /\border|deliver|cancel|refund/i,
    // Only the start of "order" is anchored, so "orders" matches and "border" doesn't.
    answer: () =>
      'You can cancel an order until the shop starts to prepare it. Open the order to cancel it. You get a refund to your M-Pesa, and your diamonds back.',
  },
  { pattern: /offer|discount|redeem|merchant|shop/i, answer: aboutOffers },
  {
    pattern: /send|transfer|gift/i,
    answer: () =>
      `You can send ${POLICY.minAmount} to ${POLICY.maxAmount} diamonds at a time, up to ${POLICY.dailyMax} a day. You get back what your friend doesn’t claim in time.`,
  },
  {
    pattern: /diamond|earn|quiz/i,
    answer: ({ state }) =>
      `Play quizzes: every right answer earns diamonds, up to ${DAILY_CAP} a day. There are ${state.quizzes.list.length} quizzes at the moment. Friends can send you diamonds too.`,
  },
  { pattern: /event|meet/i, answer: aboutEvents },
  {
    pattern: /course|learn|certificate/i,
    answer: ({ state }) => {
      // `first` is undefined if no course is free, and the sentence about it is then left out.
      const [first] = state.learning.courses.filter((course) => course.free);
      return `There are ${state.learning.courses.length} courses. ${first ? `“${first.name}” is free to start with.` : ''}`;
    },
  },
];

function aboutOffers(world: World): string {
  const { merchants, items } = world.state.market;
  // Pairs each live offer with its merchant and takes the largest discount. On a tie the earlier
  // merchant wins, because the sort is stable. The sort works on a new array, so the market's own
  // order stays.
  const best = merchants
    .filter((merchant) => isListed(world, merchant))
    .flatMap((merchant) => liveOffers(world, merchant.id).map((offer) => ({ merchant, offer })))
    .sort((a, b) => b.offer.discount - a.offer.discount)[0];
  const guide = 'Choose an offer, scan the code at the counter and confirm. You pay with diamonds.';
  // Without a live offer at a listed shop, the general guide is the whole answer.
  if (!best) return guide;
  const { merchant, offer } = best;
  const item = items.find(({ id }) => id === offer.itemId)?.name ?? 'an item';
  return `${guide} Right now ${merchant.name} in ${merchant.city} takes KSh ${offer.discount} off “${item}” for ${offer.diamonds} diamonds.`;
}

/**
 * Picks the earliest event that starts after now. One that starts at this very moment no longer
 * counts. `filter` returns a new array, so sorting doesn't reorder the stored list.
 */
function aboutEvents({ state, now }: World): string {
  const next = state.events.list
    .filter((event) => event.startsAt > now())
    .sort((a, b) => a.startsAt - b.startsAt)[0];
  if (!next) return 'No event is planned at the moment.';
  return `The next one is “${next.title}” at ${next.venue}, ${next.city}, on ${dayAndMonth(next.startsAt)}. You can join it under Events.`;
}

/**
 * The patterns have no `g` flag, so `test` keeps no position between calls and they can be shared.
 */
const topicOf = (question: string) => TOPICS.find(({ pattern }) => pattern.test(question));

/** Matches questions about the previous answer, such as "And how many?" or "Until when?". */
const FOLLOW_UP =
  /^(and|but|or|so|why|until|since|when|where|which|who|how (many|much|long|often))(\W+\w+){0,2}\W*$/i;

/**
 * Looks only at the latest question of the user, not further back. If that one was itself a bare
 * follow-up, no topic is found. The text is cut to 600 characters, the same limit as for a new
 * question.
 */
function lastTopic(params: Wire): Topic | undefined {
  const questions = records(params.history).filter(({ role }) => role === 'user');
  return topicOf(text(questions.at(-1)?.content).slice(0, 600));
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/assistant/status': member(({ world }) => ({ available: world.state.assistant.on })),

  '/api/v1/assistant/ask': member(({ world, caller }, params) => {
    const question = requiredText(params, 'question', 600);
    // This check comes before the limit, so questions asked while the assistant is off don't use
    // up tries.
    if (!world.state.assistant.on) throw new Refusal('not_available');
    // The key contains the caller's id, so members don't share a limit.
    limitTries(world, `ask ${caller.id}`, 20);
    // The question's own topic wins. "And how many?" has none but fits `FOLLOW_UP`, which allows
    // two more words after the first, so the history decides.
    const topic = topicOf(question) ?? (FOLLOW_UP.test(question) ? lastTopic(params) : undefined);
    const answer = topic
      ? topic.answer(world)
      : 'I can tell you about diamonds, offers, orders, events, courses and the Chat Bonus. For anything else, Brivano support in the menu can help.';
    return { ok: true, answer };
  }),
};

export default area({
  seed: () => ({ assistant: { on: true } }),
  rpcRoutes,
  runTestCommands({ state }, commands) {
    // Leaving the command out keeps the switch as it is. Any value other than `true` turns the
    // assistant off.
    if (commands.assistant !== undefined) state.assistant.on = commands.assistant === true;
  },
});

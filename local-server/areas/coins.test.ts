/** @jest-environment node */

import { DAY } from '@/local-server/kernel/days';
import { quietWorld } from '@/local-server/testWorld';
import { number, record, records, type Wire } from '@/utils/json';
import { addDiamonds } from './diamonds';
import { attemptOf } from './rounds/attempts';
import { addCash } from './wallet';

/** Tests everything that pays coins or is sold for them, from its page to its effect. */

const [ANNE, BEN] = [11, 12];

/**
 * Replaced before each test, and again for each offer in the shop test. The helpers read this
 * variable when they are called, so they always talk to the current world.
 */
let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
});
/**
 * Asks as Anne. `id` fills the `:id` of a path and is sent as text; without one, no path parameter
 * is sent, rather than the word "undefined".
 */
const ask = (path: string, params: object = {}, id?: unknown): Wire =>
  server.ask(ANNE, path, params, id === undefined ? {} : { id: String(id) });

interface Coins {
  diamonds?: number;
  gold?: number;
  silver?: number;
}

/**
 * The pairing of wallet fields and kinds of coins must agree with `movedSince`, where `is_promo`
 * also counts as gold. Otherwise the two checks on an earning would compare different things.
 */
const balances = (userId = ANNE) => {
  const wallet = server.ask(userId, '/api/coin/wallet');
  return {
    diamonds: number(wallet.balance_earned),
    gold: number(wallet.balance_promo),
    silver: number(wallet.balance_silver),
  };
};

/** Adds up the movements in the history that aren't in `ids`. Each must have a description. */
function movedSince(ids: ReadonlySet<unknown>) {
  // All three kinds start at 0, so that the result can be compared as a whole with an announcement
  // in which the missing kinds are 0 too.
  const changes = { diamonds: 0, gold: 0, silver: 0 };
  for (const { id, amount, is_promo, is_silver, description } of movements()) {
    if (ids.has(id)) continue;
    expect(description).toBeTruthy();
    // Amounts carry their sign, so a purchase lowers the sum: gold movements of 50 and -20 give
    // 30. A movement with both flags would count as gold.
    changes[is_promo ? 'gold' : is_silver ? 'silver' : 'diamonds'] += number(amount);
  }
  return changes;
}
/**
 * Asks for up to 200 movements, because `movedSince` can only add up what this page lists.
 */
const movements = () => records(ask('/api/coin/transactions', { limit: 200 }).transactions);

/**
 * An empty list gives `{}`, so the fields that callers take from it are undefined.
 */
const firstOf = (path: string, name: string): Wire => records(ask(path)[name])[0] ?? {};

/**
 * Takes the right answers from the state of the server, since a player isn't meant to need them
 * from a reply, and submits a round without mistakes.
 */
function play(attemptId: unknown): Wire {
  const { asked } = attemptOf(server.world, ANNE, number(attemptId));
  const answers = asked.map(({ id, right }) => ({ question_id: id, answer_id: right }));
  return ask('/api/mobile/quiz/submit', { attempt_id: attemptId, answers });
}

/** Returns what today's tasks pay for a good round. */
const goldOfTasks = (): number =>
  records(ask('/api/daily-tasks').tasks).reduce((sum, task) => sum + number(task.coins_reward), 0);

/** Returns how many times its diamonds a paid round brings during the announced events. */
function timesOfEvents(): number {
  // Events add their extra shares instead of multiplying each other. With multipliers of 2 and 3
  // the result is 1 + 1 + 2 = 4, not 6; with no event it is 1.
  const mega = ask('/api/mega-event/status');
  const flash = ask('/api/flash/status');
  const extra = (isOn: boolean, event: unknown) =>
    isOn ? number(record(event).multiplier) - 1 : 0;
  return 1 + extra(mega.event_type === 'active', mega.event) + extra(!!flash.active, flash.flash);
}

/** Each function earns something, and returns what its page has announced. */
const EARNINGS: Record<string, () => Coins> = {
  'a survey'() {
    const { id, reward_amount } = firstOf('/api/surveys', 'surveys');
    const { questions } = record(ask('/api/surveys/:id', {}, id).survey);
    // Picks the first option of each question. Wrapping and flattening also copes with a question
    // whose options aren't a list: `['a', 'b']` gives 'a', and a single value gives itself.
    const answers = records(questions).map((one) => [one.id, [one.options].flat()[0]]);
    ask('/surveys/:id/submit', { answers: Object.fromEntries(answers) }, id);
    return { gold: number(reward_amount) };
  },
  'a video'() {
    const { id, total_reward } = firstOf('/learn/stats', 'videos');
    const { watch_id } = ask('/learn/start', { video_id: id });
    // A twenty-fourth of a day goes by between the start and the completion, so the claimed
    // duration lies within the time that has really passed on the server's clock.
    server.pass(DAY / 24);
    ask('/learn/complete', { watch_id, watch_duration: 90 });
    return { gold: number(total_reward) };
  },
  'the reward of the day'() {
    // Read before the claim, because the test needs the reward that was promised for this claim
    // and not for a later one.
    const { next_reward } = ask('/api/daily-rewards');
    ask('/api/daily-rewards/claim');
    return { gold: number(next_reward) };
  },
  'the daily challenge'() {
    // Also read before anything is earned. Nothing here claims the daily reward, yet it is
    // expected among the gold: finishing the challenge has to bring it, along with the rewards of
    // the tasks and the bonus.
    const { next_reward } = ask('/api/daily-rewards');
    const { score } = play(ask('/api/quiz/practice/start').attempt_id);
    // "Complete all tasks for 50 bonus coins!"
    return { silver: number(score) * 1_000, gold: number(next_reward) + goldOfTasks() + 50 };
  },
  'a paid round, also while events run'() {
    // The events are read before the round. The reply to the round gives the coins without them,
    // so 20 coins at 3 times must arrive as 60 diamonds. The entry fee is not expected among the
    // coin movements.
    const times = timesOfEvents();
    const start = { category_code: 'kenya', entry_fee: 1 };
    const { coins_earned } = play(ask('/api/mobile/quiz/start', start).attempt_id);
    return { diamonds: number(coins_earned) * times, gold: goldOfTasks() };
  },
  'a diamond quiz'() {
    const { attempt_id } = ask('/api/v1/community/quiz/start', { category_id: 1 });
    // The order of the options is only in the server's state. The last attempt is the one just
    // started, so nothing may start another in between.
    const orders = server.world.state.quizzes.attempts.at(-1)?.orders ?? [];
    const answers = orders.map(({ questionId, order }) => {
      // Finds the place at which option 0 is shown, counted from 1. With the order [2, 0, 1] it is
      // at index 1, so the answer is 2.
      return { question_id: questionId, answer_id: order.indexOf(0) + 1 };
    });
    const reply = ask('/api/v1/community/quiz/submit', { attempt_id, answers });
    // The announced balance is diamonds and gold together; silver is left out.
    expect(reply.new_balance).toBe(balances().diamonds + balances().gold);
    return { diamonds: number(reply.diamonds_awarded) };
  },
  'a vote'() {
    ask('/polls/vote', { poll_id: firstOf('/api/polls', 'polls').id, choice: 'a' });
    // Written here as a fixed sum, so a change of what a vote pays must be made here too.
    return { diamonds: 1 };
  },
  'help for another member'() {
    const form = { name: 'Read my letter', description: 'One page', task_type: 'other' };
    const create = { ...form, coin_reward: 40 };
    // Ben can offer 40 because the test gives him 100 diamonds first. Only Anne's side is
    // measured.
    const { task_id } = server.ask(BEN, '/community-tasks/create', create);
    ask('/community-tasks/:id/apply', {}, task_id);
    server.pass(90_000);
    server.ask(BEN, '/community-tasks/:id/approve', {}, { id: String(task_id) });
    return { diamonds: 40 };
  },
  'a clip that was shared'() {
    const { id } = firstOf('/api/studio/my-clips', 'clips');
    const post_url = 'https://www.tiktok.com/@anne/video/7301234567890123456';
    ask('/api/studio/submit-proof', { clip_id: id, post_url });
    // The post is verified with the passing of time, so the notice is looked up a day later.
    server.pass(DAY);
    const notices = records(ask('/api/v1/community/notifications').notifications);
    const notice = notices.find(({ title }) => title === 'Your post was verified');
    // Takes the first number in the notice. If there is no notice, the match is null and the sum
    // 0, which then fails the check that something was announced.
    return { gold: Number(/\d+/.exec(String(notice?.body))) };
  },
};

// Compares three accounts of one earning: what its page announced, what the history lists and how
// the wallet changed.
test.each(Object.entries(EARNINGS))('%s pays what was announced', (_, earn) => {
  addCash(server.world, ANNE, 'deposit', 1_000, 'Test');
  addDiamonds(server.world, BEN, 100, 'Test');
  const before = balances();
  // Taken after the deposits above, so that those don't count as earned.
  const oldIds = new Set(movements().map(({ id }) => id));
  // The zeros come first, so an earning overrides only the kinds that it names.
  const announced = { diamonds: 0, gold: 0, silver: 0, ...earn() };
  // Without this, an earning that announces nothing and pays nothing would pass.
  expect(Object.values(announced).some((sum) => sum > 0)).toBe(true);
  const changes = movedSince(oldIds);
  expect(changes).toEqual(announced);
  const after = balances();
  // The history can be right while the wallet is wrong, or the reverse, so the balances are
  // checked separately.
  expect(after).toEqual({
    diamonds: before.diamonds + announced.diamonds,
    gold: before.gold + announced.gold,
    silver: before.silver + announced.silver,
  });
  const { balance } = ask('/api/coin/wallet');
  expect(balance).toBe(after.diamonds + after.gold);
});

/** Something on sale for coins, as its page lists it. */
interface Offer {
  name: string;
  price: number;
  /**
   * Some routes answer at once and others later; the test awaits both kinds.
   */
  buy: () => Wire | Promise<Wire>;
  /** Fails if the purchase has no effect that members can see. */
  works: () => void | Promise<void>;
}

const askAndWait = (userId: number, path: string, params: object = {}, id?: unknown) =>
  server.askAndWait(userId, path, params, id === undefined ? {} : { id: String(id) });

/** By the code of the power-up. Each function plays a round in which the power-up has an effect. */
const IN_ROUNDS: Record<string, (round: Wire, use: () => Wire) => void> = {
  life({ attempt_id }, use) {
    expect(use()).toMatchObject({ success: true });
    // No question is answered, yet the score is 1: the point can only come from the power-up.
    expect(ask('/api/mobile/quiz/submit', { attempt_id, answers: [] })).toMatchObject({ score: 1 });
  },
  skip({ attempt_id }, use) {
    expect(use()).toMatchObject({ success: true });
    const { asked } = attemptOf(server.world, ANNE, number(attempt_id));
    // Leaves out question 0, the one on which the power-up was used. The other answers are right
    // and must still earn the streak bonus.
    const answers = asked.slice(1).map(({ id, right }) => ({ question_id: id, answer_id: right }));
    const reply = ask('/api/mobile/quiz/submit', { attempt_id, answers });
    expect(reply).toMatchObject({ score: 9, streak_bonus: 7 });
  },
};

function powerupWorks({ code }: Wire): void {
  const start = { category_code: 'kenya', entry_fee: 1 };
  const round = ask('/api/mobile/quiz/start', start);
  const check = IN_ROUNDS[String(code)];
  // A new power-up fails here until a round is added to `IN_ROUNDS` that shows its effect.
  if (!check) throw new Error(`No round is known in which "${code}" does anything`);
  // The power-up route gets the round's `config_id` as its `attempt_id`, whereas the submit route
  // gets the round's own `attempt_id`.
  const params = { powerup_code: code, attempt_id: round.config_id, question_index: 0 };
  check(round, () => ask('/api/powerups/use', params));
}

const shopOffers = (): Offer[] => {
  // Items of the coin shop don't say which power-up they bring, so `works` finds it, and with it
  // the code, by its name in this list.
  const powerups = server.list(ANNE, '/api/powerups/shop');
  return server.list(ANNE, '/api/coin-shop/items').map(({ id, name, category, price }) => {
    const readCosmetics = () => JSON.stringify(ask('/api/profile/me').cosmetics);
    // Read while the offers are listed, and so before the purchase. `works` therefore has to be
    // called on the same offer that was bought.
    const before = readCosmetics();
    return {
      name: String(name),
      price: number(price),
      buy: () => ask('/coin-shop/redeem', { reward_id: id }),
      works() {
        if (category === 'power_up') {
          return powerupWorks(powerups.find((one) => one.name === name) ?? {});
        }
        // A category without a known effect fails, so that no new kind of item is sold unchecked.
        if (category !== 'cosmetic') throw new Error(`Nothing is known to come of "${name}"`);
        expect(readCosmetics()).not.toBe(before);
      },
    };
  });
};

const powerupOffers = (): Offer[] =>
  server.list(ANNE, '/api/powerups/shop').map((powerup) => ({
    name: String(powerup.name),
    price: number(powerup.price),
    buy: () => ask('/powerup/buy', { powerup_id: powerup.id, quantity: 1 }),
    works: () => powerupWorks(powerup),
  }));

const badgeOffers = (): Offer[] =>
  records(ask('/api/badges').badges)
    .filter(({ user_state }) => !user_state)
    .map(({ id: badge_id, name, price_credits }) => ({
      name: String(name),
      price: number(price_credits),
      buy: () => ask('/api/badge/purchase', { badge_id }),
      works() {
        // The assessment opens with its full 40 questions only if the purchase counts.
        expect(records(ask('/api/assessment/start', { badge_id }).questions)).toHaveLength(40);
      },
    }));

/** Gifts from Anne to Ben, who chat with each other. */
async function giftOffers(): Promise<Offer[]> {
  const { data } = await askAndWait(ANNE, '/api/v1/community/gifts');
  return records(record(data).gifts).map(({ id, name, diamondCost }) => ({
    name: String(name),
    price: number(diamondCost),
    buy: () =>
      askAndWait(ANNE, '/api/v1/community/gift/send', {
        gift_id: id,
        recipient_id: BEN,
        conversation_id: 4001,
        quantity: 1,
      }),
    async works() {
      // Read before the claim: the gift's worth reaches Ben when he claims it.
      const before = balances(BEN);
      const received = record((await askAndWait(BEN, '/api/v1/community/gifts/received')).data);
      // Each offer is tried in a new world, and the first gift in the list is expected to be the
      // one just sent. It is claimed by the id of the sending, not of the gift.
      const [gift] = records(received.gifts);
      expect(gift).toMatchObject({ name, canClaim: true });
      await askAndWait(BEN, '/api/v1/community/gift-send/:id/claim', {}, gift?.sendId);
      const after = balances(BEN);
      // Adds diamonds and gold, so the test holds whichever of the two the gift is paid out in.
      expect(after.diamonds + after.gold - before.diamonds - before.gold).toBe(number(diamondCost));
    },
  }));
}

const boostOffer = (): Offer => ({
  name: 'Profile boost',
  price: number(ask('/boost/check-profile').cost),
  buy: () => ask('/boost/profile-ajax'),
  async works() {
    // Ben looks, not Anne: the boost must put her first in what others see.
    const { data } = await askAndWait(BEN, '/api/v1/community/people', { limit: 12 });
    expect(records(record(data).people)[0]).toMatchObject({ id: ANNE });
  },
});

const SHOPS: Record<string, () => Offer[] | Promise<Offer[]>> = {
  'the coin shop': shopOffers,
  'the power-ups': powerupOffers,
  'the badges': badgeOffers,
  'the gifts': giftOffers,
  'the boost': () => [boostOffer()],
};

test.each(Object.entries(SHOPS))(
  'everything on sale (%s) costs its price and works',
  async (_, openShop) => {
    // This first opening only counts the offers. The loop relies on each new world listing them in
    // the same order.
    const count = (await openShop()).length;
    expect(count).toBeGreaterThan(0);
    for (let index = 0; index < count; index += 1) {
      // A new world for each offer keeps earlier purchases from affecting its price, its effect or
      // the balance.
      server = quietWorld();
      // Anne can't buy a cosmetic that she already has.
      server.world.state.coinShop = [];
      addCash(server.world, ANNE, 'deposit', 1_000, 'Test');
      addDiamonds(server.world, ANNE, 5_000, 'Test');
      // Opened again, because offers hold ids and readings from the world in which they were
      // listed.
      const offer = (await openShop())[index] as Offer;
      const oldIds = new Set(movements().map(({ id }) => id));
      // The name is compared along with the result so that a failure tells which offer it was.
      expect([offer.name, await offer.buy()]).toMatchObject([offer.name, { success: true }]);
      const { diamonds, gold } = movedSince(oldIds);
      // A price may be split over both kinds: 300 can be -100 diamonds and -200 gold.
      expect([offer.name, diamonds + gold]).toEqual([offer.name, -offer.price]);
      // Comes after the sums, since trying out a purchase can itself move coins, as a round or a
      // claim does.
      await offer.works();
    }
  },
);

test('buying a membership opens a course that is closed without one', async () => {
  const tiers = records(server.ask(BEN, '/api/v1/membership/tiers').tiers);
  expect(tiers.map(({ code }) => code)).toEqual(['free', 'standard']);
  const closed = server.world.state.learning.courses.find(({ free }) => !free);
  // Called twice with the same course, so that the membership is the only difference between
  // refusal and success.
  const enrol = () =>
    server.ask(BEN, '/api/v1/community/courses/enroll', { course_id: closed?.id });
  expect(enrol()).toMatchObject({ error: 'enrollment_refused' });
  addCash(server.world, BEN, 'task', 300, 'Test');
  server.ask(BEN, '/api/v1/membership/purchase', { tier_code: 'standard' });
  expect(enrol()).toMatchObject({ success: true });
});

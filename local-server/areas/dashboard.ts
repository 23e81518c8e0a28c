/*
 * Gathers what members see about their own progress: the dashboard summary, the quiz history, the
 * XP in a category and a boss question after a round. Nearly all figures are calculated for each
 * request from the rounds, wallet and diamonds that other areas keep. The state here holds only
 * who still has to close the welcome message and the first boss answers. Cash is counted in cents
 * and divided by 100 for the replies.
 */
import { area } from '@/local-server/kernel/area';
import { idParam, numberParam, pageParams } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { loginOf } from './accounts';
import { profileBadges } from './appCourses';
import { ranking } from './boards';
import { categoriesOf, finishedQuizzesOf, levelOf, winCountIn, winRate } from './careers/finished';
import { bestStreak, canClaimDaily, streakOf } from './daily';
import { balanceOf, bucketBalance } from './diamonds';
import { eventBonus } from './megaEvents';
import { type Attempt, attemptOf, judgedRounds } from './rounds/attempts';
import { type Config, codeOf, configById, isVisibleTo } from './rounds/configs';
import { SIGN_UP_GOLD } from './signup';
import { cashOf, FLOORS, POTS, potOf } from './wallet';
import { withdrawableOf } from './withdrawals';

const RECENT_COUNT = 10;
const XP_PER_ANSWER = 10;
const XP_PER_LEVEL = 200;

/** The index of the right answer to the boss question. */
const BOSS_ANSWER = 0;
/**
 * Accepted answers are the indexes from 0 to one less than this.
 */
const BOSS_ANSWER_COUNT = 4;

declare module '@/local-server/kernel/world' {
  interface State {
    dashboard: {
      /** Members who have not yet closed the message about their Gold for signing up. */
      welcomes: number[];
      /** The first answer to the boss question of each round. */
      bosses: Record<number, number>;
    };
  }
}

/**
 * Rounds whose quiz can't be found get an empty name, so the learning path counts them together as
 * one category.
 */
const categoryOf = (world: World, { configId }: Attempt): string =>
  configById(world, configId)?.category.name ?? '';

/**
 * Returns the fields that link to a quiz. There is no page for the daily round and deleted quizzes.
 */
const linkFieldsOf = (config: Config | undefined, userId: number) =>
  isVisibleTo(userId, config)
    ? { config_id: config.id, ...extraFields({ category_code: codeOf(config) }) }
    : { config_id: 0 };

/**
 * Returns how much cash the member needs to withdraw some of it, in cents. If they can withdraw
 * now, that is the cash they have.
 */
function cashNeededToWithdraw(world: World, userId: number): number {
  // Each pot has its own floor, so this lists how much is missing in each pot that is still below
  // it.
  const gaps = POTS.map((pot) => FLOORS[pot] - potOf(world, userId, pot)).filter((gap) => gap > 0);
  // The smallest gap is the shortest way to a withdrawal. With 10.00 in cash and a smallest gap of
  // 30.00, the result is 40.00. Once something can be withdrawn, the result equals the cash, which
  // makes the progress exactly 100%.
  return cashOf(world, userId) + (withdrawableOf(world, userId) > 0 ? 0 : Math.min(...gaps));
}

const rpcRoutes: RpcRoutes = {
  '/api/dashboard': member(({ world, caller }) => {
    const quizzes = finishedQuizzesOf(world, caller.id);
    const { level, name: levelName } = levelOf(quizzes);
    const cash = cashOf(world, caller.id) / 100;
    const min = cashNeededToWithdraw(world, caller.id) / 100;
    // This call also expires or returns diamonds that are due, so it has to run before the Silver
    // balance is read below.
    const { earned, promo, total } = balanceOf(world, caller.id);
    const badges = profileBadges(world, caller.id);
    // The rank is 0 for a member who isn't in the ranking, because findIndex returns -1. The plain
    // score is scaled to ten and rounded down: 4 right of 15 becomes 2. The withdrawal progress is
    // rounded down too, so 39.99 of 40.00 shows 99 and not 100.
    return {
      success: true,
      user: { name: caller.name, login: caller.username || loginOf(caller) },
      level: levelName,
      level_code: `L${level}`,
      rank: ranking(world, caller.id).findIndex(({ account }) => account === caller) + 1,
      quizzes_played: quizzes.length,
      win_rate: winRate(quizzes),
      won: winCountIn(quizzes),
      balance: cash,
      balance_usd: cash,
      streak: streakOf(world, caller.id),
      best_streak: bestStreak(world, caller.id),
      daily_reward: { can_claim: canClaimDaily(world, caller.id) },
      recent_attempts: quizzes
        .slice(-RECENT_COUNT)
        .reverse()
        .map(({ id, name, right, total, won, payout, at }) => ({
          id,
          name,
          // Without `total`, the app reads the score as out of 10.
          score: isPlain() ? Math.floor((right * 10) / total) : right,
          passed: won,
          payout: payout / 100,
          date: toServerTime(at),
          ...extraFields({ total }),
        })),
      top_categories: categoriesOf(quizzes).map(({ name, quizzes: categoryQuizzes }) => ({
        name,
        count: categoryQuizzes.length,
      })),
      badges: badges.map(({ id, name }) => ({ id, icon: '🏅', name })),
      total_badges_earned: badges.length,
      // The app shows this text unchanged.
      min_withdrawal: isPlain() ? min : min.toFixed(2),
      withdrawal_progress_pct: Math.floor((cash / min) * 100),
      coins_earned: earned,
      coins_promo: promo,
      coins: total,
      coins_silver: bucketBalance(world, caller.id, 'silver'),
      show_signup_popup: world.state.dashboard.welcomes.includes(caller.id),
      signup_bonus_credits: SIGN_UP_GOLD,
    };
  }),

  '/api/my-quizzes': member(({ world, caller }, params) => {
    const { offset, limit } = pageParams(params, 20);
    // Reversed before the page is cut, so that offset 0 starts at the latest quiz.
    const quizzes = finishedQuizzesOf(world, caller.id).reverse();
    // The page limits just the list. The total, the wins and the win rate cover the whole history.
    // With 45 quizzes and a limit of 20, has_more is true at offset 20 (40 < 45) and false at
    // offset 40.
    return {
      success: true,
      quizzes: quizzes
        .slice(offset, offset + limit)
        .map(({ id, configId = 0, name, category, right, total, at, won, payout, fee }) => ({
          id,
          ...linkFieldsOf(configById(world, configId), caller.id),
          name,
          category,
          score: right,
          total,
          date: toServerTime(at),
          passed: won,
          payout: payout / 100,
          entry_fee: fee && fee / 100,
        })),
      total: quizzes.length,
      wins: winCountIn(quizzes),
      win_rate: winRate(quizzes),
      has_more: offset + limit < quizzes.length,
    };
  }),

  '/dashboard/dismiss-signup-popup': member(({ world, caller }) => {
    const { dashboard } = world.state;
    // Closing the message again changes nothing and still succeeds.
    dashboard.welcomes = dashboard.welcomes.filter((id) => id !== caller.id);
    return { success: true };
  }),

  '/api/learning-path': member(({ world, caller }, params) => {
    const attempt = attemptOf(world, caller.id, idParam(params, 'attempt_id'));
    // The score and the diamonds below exist only once the round has a result.
    if (!attempt.result) throw new Refusal('This round has not been finished yet.');
    // Categories are compared by name, so rounds of different quizzes add up if their category has
    // the same name.
    const category = categoryOf(world, attempt);
    const rounds = judgedRounds(world, caller.id);
    // Every judged round of the category counts, not just the requested one. With 23 right
    // answers, the XP is 230.
    const xp =
      XP_PER_ANSWER *
      rounds
        .filter((one) => categoryOf(world, one) === category)
        .reduce((total, { result }) => total + result.score, 0);
    // The level starts at 1 and rises with every 200 XP, when the current XP starts again from 0:
    // 199 XP is level 1 with 199, and 200 XP is level 2 with 0.
    return {
      success: true,
      score: attempt.result.score,
      total: attempt.asked.length,
      coins_earned: attempt.result.diamonds + eventBonus(world, attempt.id),
      category_name: category,
      xp: {
        current_xp: xp % XP_PER_LEVEL,
        max_xp: XP_PER_LEVEL,
        level: Math.floor(xp / XP_PER_LEVEL) + 1,
      },
    };
  }),

  // Nothing is staked or won. Only the first answer counts.
  '/challenge/:id/boss-level/submit': member(({ world, caller, pathParams }, params) => {
    const attempt = attemptOf(world, caller.id, Number(pathParams.id));
    if (!attempt.result) throw new Refusal('This round has not been finished yet.');
    // A missing answer becomes -1, which the range check below refuses.
    const answerIndex = numberParam(params, 'answer_index') ?? -1;
    // Checked before anything is stored, because an invalid index would use up the only answer
    // that counts.
    if (!Number.isInteger(answerIndex) || answerIndex < 0 || answerIndex >= BOSS_ANSWER_COUNT) {
      throw new Refusal('This answer was not found.');
    }
    const { bosses } = world.state.dashboard;
    // Assigns only if the round has no answer yet. The operator must be ??= and not ||=, because 0
    // is a valid stored answer that a later one would otherwise replace.
    bosses[attempt.id] ??= answerIndex;
    // Judges the stored answer and not the one just sent, so each repeat gets the same result as
    // the first time.
    return { success: true, correct: bosses[attempt.id] === BOSS_ANSWER };
  }),
};

/**
 * The seed is a function, so each call creates new collections and worlds don't share them.
 */
export default area({ seed: () => ({ dashboard: { welcomes: [], bosses: {} } }), rpcRoutes });

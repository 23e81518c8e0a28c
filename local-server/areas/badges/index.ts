/*
 * Sells, runs and marks the assessments with which members earn badges. A purchase creates or
 * updates the member's single `UserBadge`, a start adds an `Assessment` with its question paper,
 * and a submission stores the result and moves the badge to passed or failed. The calls must come
 * in that order, and the badge's state enforces it. The catalogue is built once from constants,
 * while `world.state.badges` holds what members did. The seeded history goes through the same
 * functions as the routes.
 */
import { addDiamonds, balanceOf, payDiamonds } from '@/local-server/areas/diamonds';
import {
  answersParam,
  countRightAnswers,
  type Paper,
  paperOf,
  shownPaper,
} from '@/local-server/areas/quizzes/paper';
import { area, type Past } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import { idParam } from '@/local-server/kernel/params';
import { isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { number } from '@/utils/json';
import { questionsIn } from './bank';

/**
 * Each category in the bank has at least this many facts, so a paper has 40 questions. The passing
 * scores then mean 28, 30 and 34 right answers.
 */
const QUESTION_COUNT = 40;

const LEVELS = [
  { level: 'beginner', passing_score: 70, price_credits: 50 },
  { level: 'standard', passing_score: 75, price_credits: 80 },
  { level: 'pro', passing_score: 85, price_credits: 120 },
] as const;

/**
 * The keys must match the categories in `bank.ts`, and the names follow the order of `LEVELS`.
 */
const NAMES = {
  Geography: ['Map Reader', 'Pathfinder', 'Africa Expert'],
  Tech: ['Phone Smart', 'Tech Wizard', 'Systems Thinker'],
  Science: ['Curious Mind', 'Lab Partner', 'Element Master'],
};

/**
 * Ids come from the position: Tech is row 1 and standard is index 1, so Tech Wizard is 1 * 3 + 1 +
 * 1 = 5. Reordering `NAMES` or `LEVELS` would attach stored badges to other entries.
 */
const BADGES = Object.entries(NAMES).flatMap(([category, names], row) =>
  LEVELS.map((terms, index) => ({
    id: row * LEVELS.length + index + 1,
    name: names[index] ?? category,
    category,
    ...terms,
    assessment_name: `${category} ${terms.level} assessment`,
    max_attempts: 3,
    benefits: '',
    before: [214, 96, 18][index] ?? 0,
  })),
);

/**
 * A badge goes from paid to testing and then to passed or failed. Only failed leads on, through
 * retake_paid, and passed is final.
 */
type BadgeState = 'paid' | 'testing' | 'passed' | 'failed' | 'retake_paid';

/**
 * There is one record for each member and badge. A retake changes it instead of adding another.
 */
interface UserBadge {
  userId: number;
  badgeId: number;
  state: BadgeState;
  /**
   * Counts purchases, including the first, and is compared with `max_attempts`.
   */
  bought: number;
  at: number;
}

interface Assessment {
  id: number;
  userId: number;
  badgeId: number;
  /**
   * Holds the chosen questions and the order of their answers, so marking uses the paper that the
   * member saw.
   */
  orders: Paper;
  /**
   * Absent while the assessment is open, which is how `startAssessment` finds one to resume.
   */
  result?: { correct: number; passed: boolean; at: number };
}

declare module '@/local-server/kernel/world' {
  interface State {
    badges: { held: UserBadge[]; assessments: Assessment[] };
  }
}

function badgeById(id: number) {
  const badge = BADGES.find((one) => one.id === id);
  if (!badge) throw new Refusal('Badge not found');
  return badge;
}

const userBadgeOf = (world: World, userId: number, badgeId: number): UserBadge | undefined =>
  world.state.badges.held.find((one) => one.userId === userId && one.badgeId === badgeId);

/** Returns the badges that a member has earned, latest last. */
export const earnedBadgesOf = (world: World, userId: number) =>
  world.state.badges.held
    .filter((held) => held.userId === userId && held.state === 'passed')
    .map(({ badgeId, at }) => ({ ...badgeById(badgeId), at }));

/** Returns the badge tests that a member has finished, in the form of quizzes. */
export const badgeTestsOf = (world: World, userId: number) =>
  world.state.badges.assessments.flatMap(({ id, userId: memberId, badgeId, orders, result }) => {
    // Open assessments are left out, since they have no score yet.
    if (memberId !== userId || !result) return [];
    const { assessment_name: name, category } = badgeById(badgeId);
    const { correct: right, passed: won, at } = result;
    return { id, name, category, right, total: orders.length, won, diamonds: 0, payout: 0, at };
  });

function badgeReply(world: World, badge: (typeof BADGES)[number]) {
  // `before` is taken out so that it adds to the count of holders but doesn't appear in the reply.
  const { before: earlierHolders, ...fields } = badge;
  const holders = world.state.badges.held.filter(
    ({ badgeId, state }) => badgeId === badge.id && state === 'passed',
  );
  return { ...fields, holders_count: earlierHolders + holders.length };
}

/** Sells one assessment at a time. */
function buyAssessment(world: World, userId: number, badgeId: number): UserBadge {
  const { name, price_credits: price, max_attempts: max } = badgeById(badgeId);
  const badge = userBadgeOf(world, userId, badgeId);
  // All checks come before the payment, so a refused purchase costs nothing.
  if (badge?.state === 'passed') throw new Refusal('You have already earned this badge.');
  if (badge && badge.state !== 'failed')
    throw new Refusal('You have already paid for this assessment. You can start it.');
  if (badge && badge.bought >= max) throw new Refusal(`This badge allows ${max} attempts.`);
  // The refusal is built before the payment is tried. With a price of 80 and a balance of 30 it
  // asks for 50 more. If the payment throws, the badge below stays unchanged.
  payDiamonds(world, userId, price, `Assessment: ${name}`, {
    withBonus: true,
    refusal: new Refusal(`You need ${price - balanceOf(world, userId).total} more coins.`),
  });
  const at = world.now();
  // `Object.assign` changes the stored record itself, so nothing has to be pushed for a retake.
  if (badge) return Object.assign(badge, { state: 'retake_paid', bought: badge.bought + 1, at });
  const newBadge: UserBadge = { userId, badgeId, state: 'paid', bought: 1, at };
  world.state.badges.held.push(newBadge);
  return newBadge;
}

/** Starts the assessment that the member has paid for, or returns the one that is already open. */
function startAssessment(world: World, userId: number, badgeId: number): Assessment {
  const badge = userBadgeOf(world, userId, badgeId);
  // A failed badge needs a new payment, even though its earlier assessment still exists.
  if (!badge || badge.state === 'passed' || badge.state === 'failed') {
    throw new Refusal('Pay for the assessment first.');
  }
  const { assessments } = world.state.badges;
  const current = assessments.find(
    (one) => one.userId === userId && one.badgeId === badgeId && !one.result,
  );
  // Repeating the call resumes the open paper, except when `isPlain()` is true, where each start
  // adds a new one.
  if (current && !isPlain()) return current;
  const assessment: Assessment = {
    id: newId(world),
    userId,
    badgeId,
    orders: paperOf(questionsIn(badgeById(badgeId).category)).slice(0, QUESTION_COUNT),
  };
  assessments.push(assessment);
  // This state still allows another start, so a member can come back to the open paper.
  badge.state = 'testing';
  return assessment;
}

/** Marks an assessment once. A repeated call returns the same result. */
function markAssessment(world: World, assessment: Assessment, choices: Map<number, number>) {
  if (assessment.result) {
    if (isPlain()) throw new Refusal('You have already submitted this assessment.');
    return assessment.result;
  }
  const { userId, badgeId, orders } = assessment;
  const correct = countRightAnswers(orders, choices);
  // The limit is inclusive: 28 of 40 is 70 percent and passes a beginner badge, while 27 is 67.5
  // and fails.
  const passed = (correct / orders.length) * 100 >= badgeById(badgeId).passing_score;
  const at = world.now();
  assessment.result = { correct, passed, at };
  const badge = userBadgeOf(world, userId, badgeId);
  if (badge) Object.assign(badge, { state: passed ? 'passed' : 'failed', at });
  return assessment.result;
}

const rpcRoutes: RpcRoutes = {
  '/api/badges': member(({ world, caller }) => ({
    success: true,
    badges: BADGES.map((badge) => ({
      ...badgeReply(world, badge),
      user_state: userBadgeOf(world, caller.id, badge.id)?.state ?? null,
    })),
    earned: earnedBadgesOf(world, caller.id).length,
    total: BADGES.length,
  })),

  '/api/badges/:id': member(({ world, caller, pathParams }) => {
    const badge = badgeById(number(pathParams.id));
    const userBadge = userBadgeOf(world, caller.id, badge.id);
    return {
      success: true,
      badge: badgeReply(world, badge),
      user_badge: userBadge ? { state: userBadge.state } : null,
    };
  }),

  '/api/badge/purchase': member(({ world, caller }, params) => {
    buyAssessment(world, caller.id, idParam(params, 'badge_id'));
    return { success: true };
  }),

  '/api/assessment/start': member(({ world, caller }, params) => {
    const badge = badgeById(idParam(params, 'badge_id'));
    const assessment = startAssessment(world, caller.id, badge.id);
    return {
      success: true,
      attempt_id: assessment.id,
      questions: shownPaper(assessment.orders, questionsIn(badge.category)),
    };
  }),

  '/api/assessment/submit': member(({ world, caller }, params) => {
    const id = idParam(params, 'attempt_id');
    const assessment = world.state.badges.assessments.find((one) => one.id === id);
    // An unknown id gives undefined here, so it gets the same message as an attempt of another
    // member.
    if (assessment?.userId !== caller.id) throw new Refusal('We could not find that attempt.');
    const { correct, passed } = markAssessment(world, assessment, answersParam(params));
    return { success: true, correct, total: assessment.orders.length, passed };
  }),
};

/** Lets a seeded member take an assessment, with this many right answers. */
function pastTest(daysAgo: number, userId: number, badgeId: number, rightCount: number): Past {
  return [
    daysAgo,
    (world) => {
      // Adds exactly the price, so that the purchase can't fail for lack of diamonds.
      addDiamonds(world, userId, badgeById(badgeId).price_credits, 'Quiz marathon');
      buyAssessment(world, userId, badgeId);
      const assessment = startAssessment(world, userId, badgeId);
      // The bank lists the right answer first, so its index is 0. `indexOf(0)` finds where the
      // paper shows it, and choices count from 1. Questions after `rightCount` stay unanswered and
      // count as wrong.
      const choices = assessment.orders
        .slice(0, rightCount)
        .map(({ questionId, order }) => [questionId, order.indexOf(0) + 1] as const);
      markAssessment(world, assessment, new Map(choices));
    },
  ];
}

/**
 * The seeded tests give member 11 a pass with 36 of 40 on badge 1 and a failure with 21 on badge
 * 5, which needs 30. Member 12 passes badge 4 with 34.
 */
export default area({
  seed: () => ({ badges: { held: [], assessments: [] } }),
  past: [pastTest(40, 11, 1, 36), pastTest(9, 11, 5, 21), pastTest(18, 12, 4, 34)],
  rpcRoutes,
});

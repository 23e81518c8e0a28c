/*
 * Answers the app's calls about exams and registers the area with its seeds. The handlers leave
 * payment, waiting times and grading to the functions in `sittings.ts` and the agent's status to
 * `agents.ts`, and turn what they return into replies. A member starts an attempt, gets its
 * questions, and submits answers under the attempt's id. All of this rests on
 * `world.state.sittings`, which the seeds fill through the same functions as the routes. Rules
 * that are broken on the way surface as a `Refusal`, which the client sees as `success: false`
 * with an error text.
 */
import { addCash, cashOf, inShillings } from '@/local-server/areas/wallet';
import { area, type Past } from '@/local-server/kernel/area';
import { idParam } from '@/local-server/kernel/params';
import { member, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { list, number, record } from '@/utils/json';
import { kenyanDate, toServerTime } from '@/utils/time';
import { agentSince, approvalTimes, lessonProgressOf, notifyNewAgent } from './agents';
import { CERTIFICATIONS, type Certification } from './certifications';
import {
  certificateOf,
  certificationById,
  countCorrect,
  endOverdueExams,
  nextAttemptAt,
  nextFee,
  PASS_MARK,
  RETAKE_FEE,
  scorePercentOf,
  sitExam,
  sittingsOf,
  submitExam,
  WAIT_DAYS,
} from './sittings';
import type { Area, Sitting } from './state';

/**
 * Compares with `undefined` instead of testing for truth, so a time of 0 would still be formatted.
 * `null` keeps the field in the JSON, where `undefined` would drop it.
 */
const timeOrNone = (ms: number | undefined) => (ms === undefined ? null : toServerTime(ms));
/**
 * Never negative, even if the time has run out. Rounding goes to the nearest second, so 1,499 ms
 * are shown as 1, while the server judges lateness by `endsAt` itself.
 */
const secondsLeft = (world: World, { endsAt }: Sitting) =>
  Math.max(0, Math.round((endsAt - world.now()) / 1000));

/**
 * Adds a whole percentage to each area: 4 of 5 gives 80. The total can't be 0, since an area is
 * only created along with its first question.
 */
const areasReply = (areas: Area[]) =>
  areas.map((one) => ({ ...one, pct: Math.round((one.correct / one.total) * 100) }));

/**
 * Computed once when the module loads and shared by two replies. 5,000 cents become 50 dollars.
 */
const RETAKE_FIELDS = { retake_usd: RETAKE_FEE / 100, retake_local: inShillings(RETAKE_FEE) };

/** Returns the pass rates of this exam, including earlier years. */
function passRates(world: World, { id, history }: Certification) {
  // Counts attempts, not members, so a retake counts again. Attempts that are still running have
  // no result and are left out.
  const results = world.state.sittings.flatMap(({ certificationId, result }) =>
    certificationId === id && result ? result : [],
  );
  const prepared = results.filter((result) => result.prepared);
  const countPassed = (among: typeof results) => among.filter((result) => result.passed).length;
  // For exam 6, a single failed attempt turns 58 of 96 into 58 of 97, which lowers the rate from
  // about 60.4 to 59.8. The rates are sent unrounded.
  const sat = history.sat + results.length;
  const satPrepared = history.satPrepared + prepared.length;
  return {
    total_attempts_global: sat,
    pass_rate: ((history.passed + countPassed(results)) / sat) * 100,
    total_attempts_prepared: satPrepared,
    pass_rate_prepared: ((history.passedPrepared + countPassed(prepared)) / satPrepared) * 100,
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/cert/status': member(({ world, caller }, params) => {
    const certification = certificationById(idParam(params, 'certification_id'));
    const sittings = sittingsOf(world, caller.id, certification.id);
    // `find` is enough, because `sitExam` refuses a second attempt while one is running.
    const openSitting = sittings.find(({ result }) => !result);
    // Skips a running attempt, so the previous result stays visible during a retake.
    const lastResult = sittings.findLast(({ result }) => result)?.result;
    // Comes from the latest pass, not the latest attempt. After a failed retake, `has_passed` is
    // still true while `last_state` is “failed”.
    const certificate = certificateOf(sittings);
    const fee = nextFee(certification, sittings);
    // Kept in cents for the comparison with `fee`; only the reply converts both to shillings.
    const cash = cashOf(world, caller.id);
    const opensAt = nextAttemptAt(world, sittings);
    return {
      success: true,
      certification_name: certification.name,
      passing_score: PASS_MARK,
      duration_minutes: certification.minutes,
      question_count: certification.questions.length,
      ...RETAKE_FIELDS,
      next_fee_usd: fee / 100,
      next_fee_local: inShillings(fee),
      is_retake: sittings.length > 0,
      cash_balance: inShillings(cash),
      can_afford: cash >= fee,
      attempt_count: sittings.length,
      in_progress: openSitting !== undefined,
      in_progress_seconds_left: openSitting ? secondsLeft(world, openSitting) : 0,
      last_score: lastResult ? (lastResult.late ? 0 : scorePercentOf(lastResult.areas)) : null,
      last_state: lastResult ? (lastResult.passed ? 'passed' : 'failed') : null,
      last_categories: lastResult ? areasReply(lastResult.areas) : [],
      has_passed: certificate !== undefined,
      passed_score: certificate?.pct ?? null,
      certificate_code: certificate?.code ?? null,
      expires_at: timeOrNone(certificate?.expiresAt),
      cooldown_days: WAIT_DAYS,
      cooldown_active: opensAt !== undefined,
      cooldown_end: timeOrNone(opensAt),
      ...passRates(world, certification),
    };
  }),

  '/api/cert/start': member(({ world, caller }, params) => {
    const certification = certificationById(idParam(params, 'certification_id'));
    // Asking again during an attempt returns the same one without a new fee, so a reopened app
    // gets its questions back with the time that is left.
    const sitting = sitExam(world, caller.id, certification.id);
    return {
      success: true,
      attempt_id: sitting.id,
      certification_name: certification.name,
      passing_score: PASS_MARK,
      time_limit_seconds: secondsLeft(world, sitting),
      questions: sitting.orders.map(({ questionId, order }) => {
        // `order` lists positions in the bank. With [2, 0, 3, 1], the right option, number 0, is
        // shown second, and the client sends 1 for it. Grading looks up `order[1]` and finds 0.
        const question = certification.questions.find(({ id }) => id === questionId);
        return {
          id: questionId,
          text: question?.text ?? '',
          options: order.map((optionIndex) => question?.options[optionIndex] ?? ''),
        };
      }),
    };
  }),

  '/api/cert/submit': member(({ world, caller }, params) => {
    const answers = list(params.answers).map(record);
    // If a question is answered twice in one request, the later entry wins. An index of -1 stands
    // for a blank and matches no option.
    const choices = new Map(
      answers.map(({ question_id, answer_index }) => [
        number(question_id),
        number(answer_index, -1),
      ]),
    );
    // Must be read before the submission, which can itself make the member an agent. Read
    // afterwards, it would already be true and the notification would never be sent. It also
    // prevents a second notification when the same attempt is submitted again.
    const wasAgent = agentSince(world, caller.id) !== undefined;
    const { certificationId, result } = submitExam(
      world,
      caller.id,
      idParam(params, 'attempt_id'),
      choices,
    );
    if (!wasAgent) notifyNewAgent(world, caller.id, 'You have passed every exam.');
    const areas = result?.areas ?? [];
    const sittings = sittingsOf(world, caller.id, certificationId);
    // A failed attempt reports no certificate, even if the member holds one from an earlier pass.
    const certificate = result?.passed ? certificateOf(sittings) : undefined;
    return {
      success: true,
      passed: result?.passed ?? false,
      score: countCorrect(areas),
      total: areas.reduce((sum, one) => sum + one.total, 0),
      score_pct: scorePercentOf(areas),
      passing_score: PASS_MARK,
      certificate_code: certificate?.code ?? null,
      expires_at: timeOrNone(certificate?.expiresAt),
      cooldown_days: WAIT_DAYS,
      next_attempt_at: timeOrNone(nextAttemptAt(world, sittings)),
      ...RETAKE_FIELDS,
      categories: areasReply(areas),
    };
  }),

  '/api/v1/community/agent/certification': member(({ world, caller }) => {
    const lessons = lessonProgressOf(world, caller.id);
    // Each exam adds one certificate at most, however often it was passed, so the length is the
    // number of exams passed.
    const certificates = CERTIFICATIONS.flatMap(
      ({ id }) => certificateOf(sittingsOf(world, caller.id, id)) ?? [],
    );
    const scores = certificates.reduce((sum, pass) => sum + pass.pct, 0);
    const hasPassedAll = certificates.length === CERTIFICATIONS.length;
    // Needs the lessons and an approved shop as well as the exams. A member who has passed all
    // exams but lacks one of these gets the state “exam_passed”.
    const since = agentSince(world, caller.id);
    return {
      success: true,
      state: since
        ? 'certified'
        : hasPassedAll
          ? 'exam_passed'
          : lessons.done || certificates.length
            ? 'in_progress'
            : 'not_started',
      course_available: lessons.total > 0,
      course_progress_pct: lessons.total ? Math.round((lessons.done / lessons.total) * 100) : 0,
      lessons_done: lessons.done,
      lessons_total: lessons.total,
      exam_score: hasPassedAll ? Math.round(scores / certificates.length) : null,
      exam_pass_mark: PASS_MARK,
      exams_passed: certificates.length,
      exams_total: CERTIFICATIONS.length,
      // The app has no pages for these two.
      practice_available: false,
      practice_passed: false,
      code_of_conduct_available: false,
      code_of_conduct_accepted: false,
      signed_merchant_count: approvalTimes(world, caller.id).length,
      certified_on: since ? kenyanDate(since) : null,
    };
  }),
};

/** For the seeds: a member pays for an exam and gives `rightCount` right answers. */
function pastSitting(
  daysAgo: number,
  userId: number,
  certificationId: number,
  rightCount: number,
): Past {
  // The sitting goes through the normal payment and grading, so a seeded attempt obeys the same
  // rules as a real one.
  return [
    daysAgo,
    (world) => {
      const certification = certificationById(certificationId);
      const fee = nextFee(certification, sittingsOf(world, userId, certificationId));
      // Deposits exactly what `sitExam` is about to take, so the balance is the same afterwards.
      addCash(world, userId, 'deposit', fee, 'M-Pesa top-up');
      const { id, orders } = sitExam(world, userId, certificationId);
      // `order.indexOf(0)` is the place where the right option is shown. Questions beyond
      // `rightCount` are left out and count as wrong: 9 of 10 passes with 90, and 6 of 10 fails
      // with 60.
      const choices = orders.slice(0, rightCount).map(({ questionId, order }) => {
        return [questionId, order.indexOf(0)] as const;
      });
      submitExam(world, userId, id, new Map(choices));
    },
  ];
}

export default area({
  // The list starts empty, and the entries in `past` add attempts to it. They are for different
  // exams, so neither the waiting time nor the retake fee applies to them.
  seed: () => ({ sittings: [] }),
  past: [
    pastSitting(26, 11, 4, 9),
    pastSitting(3, 11, 6, 6),
    [2, (world) => addCash(world, 11, 'deposit', 500, 'M-Pesa top-up')],
  ],
  rpcRoutes,
  catchUp: endOverdueExams,
});

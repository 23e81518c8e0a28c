/*
 * Keeps the rules for an attempt at an exam, from payment to certificate. `sitExam` takes the fee
 * and appends a sitting without a result; `submitExam` or `endOverdueExams` then closes it through
 * `recordResult`. Fees, waiting times and certificates aren't stored but worked out from a
 * member's sittings on each call. That relies on `world.state.sittings` staying in the order in
 * which attempts began, because the last entry is taken as the latest.
 */
import { hasFinished } from '@/local-server/areas/learning/enrolments';
import { notify } from '@/local-server/areas/notifications';
import { paperOf } from '@/local-server/areas/quizzes/paper';
import { cashOf, inShillings, spendCash } from '@/local-server/areas/wallet';
import { DAY, kenyanDay, kenyanMidnight } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import { codeFor } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { pluralize } from '@/utils/pluralize';
import { CERTIFICATIONS, type Certification } from './certifications';
import type { Area, Sitting } from './state';

/**
 * A percentage, and reaching it is enough: 8 of 10 passes.
 */
export const PASS_MARK = 80;
/**
 * Counted in Kenyan calendar days, after a pass as well as after a fail.
 */
export const WAIT_DAYS = 7;
const VALID_DAYS = 730;

/** Cents of a dollar. */
export const RETAKE_FEE = 5_000;

/**
 * Throws instead of returning `undefined`, so callers can use the result directly. An exam that
 * has sittings can't simply leave `CERTIFICATIONS`, since grading and certificate lookups would
 * then throw.
 */
export function certificationById(id: number): Certification {
  const certification = CERTIFICATIONS.find((one) => one.id === id);
  if (!certification) throw new Refusal('We could not find that exam.');
  return certification;
}

/** Returns a member's attempts at one exam, the latest last. */
export const sittingsOf = ({ state }: World, userId: number, certificationId: number): Sitting[] =>
  state.sittings.filter((one) => one.userId === userId && one.certificationId === certificationId);

/** Ends the exams whose time has run out, and notifies the members. */
export function endOverdueExams(world: World): void {
  for (const sitting of world.state.sittings) {
    // The exact moment of `endsAt` is already too late, which matches `isLate` in `recordResult`.
    if (sitting.result || world.now() < sitting.endsAt) continue;
    // Records the end of the time limit, not the present time, so the wait doesn't grow if the
    // overdue attempt is noticed later.
    recordResult(world, sitting, new Map(), sitting.endsAt);
    const { id, name } = certificationById(sitting.certificationId);
    const body = `${name} counts as not passed. You can take it again after ${WAIT_DAYS} days.`;
    const url = `/community-exam-intro?certificationId=${id}`;
    notify(world, sitting.userId, 'certification', 'You ran out of time for an exam', body, {
      url,
    });
  }
}

/**
 * Expects one member's sittings at this exam. Any earlier attempt leads to the retake fee, whether
 * it was passed, failed or is still running.
 */
export const nextFee = ({ fee }: Certification, sittings: Sitting[]): number =>
  sittings.length > 0 ? RETAKE_FEE : fee;

/** Returns the midnight from which the next attempt is open; `undefined` if it is open now. */
export function nextAttemptAt(world: World, sittings: Sitting[]): number | undefined {
  const endedAt = sittings.at(-1)?.result?.at;
  // An exam that ended on a Monday at 15:00 opens again the next Monday at 00:00, after six days
  // and nine hours. Without an ended attempt, 0 lies in the past and means open now.
  const opensAt = endedAt === undefined ? 0 : kenyanMidnight(kenyanDay(endedAt) + WAIT_DAYS);
  return opensAt > world.now() ? opensAt : undefined;
}

/** Starts an attempt and takes its fee, or returns the one that is open. */
export function sitExam(world: World, userId: number, certificationId: number): Sitting {
  const certification = certificationById(certificationId);
  const { name, minutes, questions } = certification;
  const earlierSittings = sittingsOf(world, userId, certificationId);
  const lastSitting = earlierSittings.at(-1);
  // Has to come before the other checks and the payment, so that a repeated start returns the paid
  // attempt instead of a refusal or a second charge.
  if (lastSitting && !lastSitting.result) return lastSitting;
  // After a restart, the phone doesn't know that another exam is running.
  const openSitting = world.state.sittings.find((one) => one.userId === userId && !one.result);
  if (openSitting) {
    const runningName = certificationById(openSitting.certificationId).name;
    throw new Refusal(`Finish “${runningName}” first: it is paid, and your time is running.`);
  }
  const opensAt = nextAttemptAt(world, earlierSittings);
  if (opensAt) {
    // Rounds up, so six days and nine hours read as 7 days and the last hour as 1 day.
    const days = Math.ceil((opensAt - world.now()) / DAY);
    throw new Refusal(`Your next attempt opens in ${pluralize(days, 'day')}.`);
  }
  const fee = nextFee(certification, earlierSittings);
  // Converts both amounts before subtracting, so the gap matches the fee and balance that the
  // status reply shows in shillings.
  const missingKes = inShillings(fee) - inShillings(cashOf(world, userId));
  if (missingKes > 0) throw new Refusal(`You need KSh ${missingKes} more to sit this exam.`);
  // All refusals above come before this line, so a member who is turned away pays nothing.
  spendCash(world, userId, fee, `Exam: ${name}`);
  const sitting: Sitting = {
    id: newId(world),
    userId,
    certificationId,
    orders: paperOf(questions.map(({ id, options }) => ({ id, answers: options }))),
    endsAt: world.now() + minutes * 60_000,
  };
  world.state.sittings.push(sitting);
  return sitting;
}

/** Marks an attempt once. If it is submitted again, it keeps its result. */
export function submitExam(
  world: World,
  userId: number,
  id: number,
  choices: Map<number, number>,
): Sitting {
  const sitting = world.state.sittings.find((one) => one.id === id);
  // An unknown id and another member's attempt get the same refusal.
  if (sitting?.userId !== userId) {
    throw new Refusal('We could not find that attempt.');
  }
  if (!sitting.result) recordResult(world, sitting, choices, world.now());
  else if (sitting.result.late) {
    throw new Refusal('The time had run out, so this attempt is recorded as a fail.');
  } else if (isPlain()) throw new Refusal('This exam has already been submitted.');
  return sitting;
}

/**
 * The one place that sets `result`; both callers first make sure that there is none. It goes
 * through the sitting's questions, not the answers, so blanks count towards the total and answers
 * to other questions are ignored.
 */
function recordResult(
  world: World,
  sitting: Sitting,
  choices: Map<number, number>,
  at: number,
): void {
  const { id, name, questions } = certificationById(sitting.certificationId);
  const areas = new Map<string, Area>();
  for (const { questionId, order } of sitting.orders) {
    const area = questions.find((one) => one.id === questionId)?.area ?? '';
    const areaScore = areas.get(area) ?? { name: area, correct: 0, total: 0 };
    areaScore.total += 1;
    // In `CERTIFICATIONS`, the first option is the right one.
    if (order[choices.get(questionId) ?? -1] === 0) areaScore.correct += 1;
    areas.set(area, areaScore);
  }
  const isLate = at >= sitting.endsAt;
  // Puts the weakest area first: 3 of 5 comes before 5 of 5.
  const sortedAreas = [...areas.values()].sort((a, b) => a.correct / a.total - b.correct / b.total);
  const passed = !isLate && scorePercentOf(sortedAreas) >= PASS_MARK;
  // Stored with the result, so finishing the course later doesn't move this attempt into the
  // prepared group.
  const prepared = hasFinished(world, sitting.userId, id);
  sitting.result = { passed, ...(isLate && { late: isLate }), areas: sortedAreas, at, prepared };
  if (passed) notify(world, sitting.userId, 'certification', 'Exam passed', name);
}

export const countCorrect = (areas: Area[]): number =>
  areas.reduce((sum, area) => sum + area.correct, 0);

/**
 * Rounds to one decimal: 2 of 3 gives 66.7. Without any questions, the score is 0 instead of a
 * division by zero.
 */
export function scorePercentOf(areas: Area[]): number {
  const total = areas.reduce((sum, area) => sum + area.total, 0);
  return total ? Math.round((countCorrect(areas) / total) * 1000) / 10 : 0;
}

interface Certificate {
  code: string;
  pct: number;
  expiresAt: number;
}

/** Returns the certificate of the latest pass. */
export function certificateOf(sittings: Sitting[]): Certificate | undefined {
  // A failed retake leaves the earlier certificate in place, while a new pass replaces it, with a
  // new code and a later expiry.
  const pass = sittings.findLast(({ result }) => result?.passed);
  if (!pass?.result) return undefined;
  const { areas, at } = pass.result;
  return { code: codeOf(pass), pct: scorePercentOf(areas), expiresAt: at + VALID_DAYS * DAY };
}

/** Returns what a certificate's code certifies. */
export function certificateFor({ state }: World, code: string | undefined) {
  // Codes aren't stored, so this computes the code of each passed attempt until one matches. An
  // `undefined` code matches none.
  const pass = state.sittings.find((one) => one.result?.passed && codeOf(one) === code);
  if (!pass?.result) return undefined;
  const { name } = certificationById(pass.certificationId);
  const { at } = pass.result;
  return { userId: pass.userId, title: name, at, until: at + VALID_DAYS * DAY };
}

/**
 * Depends only on the sitting's id, so the same attempt gets the same code each time. A change to
 * the text or the format would stop codes already handed out from being found. The letters
 * ABCDEFGH would give BRV-ABCD-EFGH.
 */
function codeOf({ id }: Sitting): string {
  const letters = codeFor(`certificate ${id}`, 8);
  return `BRV-${letters.slice(0, 4)}-${letters.slice(4)}`;
}

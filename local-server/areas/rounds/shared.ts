import { notify } from '@/local-server/areas/notifications';
import { DAY, timeWithZone } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import type { World } from '@/local-server/kernel/world';
import {
  type AskedQuestion,
  type Attempt,
  drawQuestions,
  isUnplayed,
  judgeRound,
} from './attempts';
import { practiceOf, ROUND_LENGTH } from './configs';

/**
 * The same questions for members who play against each other, each in a free round of their own.
 */
interface SharedRound {
  id: number;
  configId: number;
  playerIds: number[];
  asked: AskedQuestion[];
  endsAt: number;
  /** The round itself is free, but its players have put money in. */
  isPaid: boolean;
}

declare module '@/local-server/kernel/world' {
  interface State {
    sharedRounds: SharedRound[];
  }
}

/** The score of a player who doesn't play. Any other score beats it. */
export const UNPLAYED = -1;

/** How long members have to play a round that was drawn for them. */
export const TIME_TO_PLAY = DAY;
/** After this time without an answer, a round is over. The app lets members continue for less. */
const ABANDONED_MS = 15 * 60_000;

const isAbandoned = (world: World, { startedAt, answeredAt = startedAt }: Attempt): boolean =>
  world.now() - answeredAt > ABANDONED_MS;

interface PlayOptions {
  /** The page that opens the quiz that counts, and not one that costs money. */
  page: string;
  isPaid: boolean;
}

/** Notifies members that they have a day to play a category. Returns the shared round's id. */
export function callToPlay(
  world: World,
  title: string,
  categoryName: string,
  playerIds: number[],
  { page, isPaid }: PlayOptions,
): number {
  const { id: configId, name, questions } = practiceOf(categoryName);
  const [id, endsAt] = [newId(world), world.now() + TIME_TO_PLAY];
  world.state.sharedRounds.push({
    id,
    configId,
    playerIds,
    asked: drawQuestions(questions),
    endsAt,
    isPaid,
  });
  const words = `Play the free quiz “${name}” by ${timeWithZone(endsAt)}. If you don’t, you can lose.`;
  // Players who have paid are notified even if they have turned notifications off.
  const options = { url: page, switchNames: isPaid ? [] : (['notif_battles'] as const) };
  for (const userId of playerIds) notify(world, userId, 'quiz', title, words, options);
  return id;
}

/**
 * Returns the first round in which the member answered anything. Marks it if it was left
 * unfinished.
 */
function attemptIn(world: World, sharedId: number, userId: number): Attempt | undefined {
  const attempt = world.state.rounds.attempts.find(
    (one) => one.sharedId === sharedId && one.userId === userId && !isUnplayed(one),
  );
  if (attempt && isAbandoned(world, attempt)) judgeRound(world, attempt, new Map());
  return attempt;
}

const waitsFor = (world: World, { id, playerIds, endsAt }: SharedRound, userId: number): boolean =>
  playerIds.includes(userId) && world.now() < endsAt && !hasBegun(world, id, userId);

/**
 * Returns the shared round that the member's next free round counts for: a paid one, or else the
 * oldest.
 */
export function sharedFor(world: World, userId: number, configId: number): SharedRound | undefined {
  const rounds = world.state.sharedRounds.filter(
    (round) => round.configId === configId && waitsFor(world, round, userId),
  );
  return rounds.find(({ isPaid }) => isPaid) ?? rounds[0];
}

/** Returns whether the member's next free round of a category counts for a game that has begun. */
export const owesRound = (world: World, userId: number, categoryName: string): boolean =>
  sharedFor(world, userId, practiceOf(categoryName).id) !== undefined;

/**
 * Returns why a game can't be played for money. Without `ownRound`, players wouldn't find their
 * round.
 */
export const whyOnlyFree = (cents: number): string | undefined =>
  cents > 0 && isPlain() ? 'This can’t be played for money yet. Choose “Free”.' : undefined;

/**
 * Returns the quiz that a player has to play for a shared round, or whether they have played it.
 */
export function ownRound(world: World, sharedId = 0, userId: number) {
  const round = byId(world.state.sharedRounds, sharedId);
  if (!round?.playerIds.includes(userId)) return {};
  const attempt = attemptIn(world, sharedId, userId);
  return extraFields({
    play_quiz_id: waitsFor(world, round, userId) ? round.configId : undefined,
    play_attempt_id: attempt?.result ? undefined : attempt?.id,
    has_played: Boolean(attempt?.result),
  });
}

/**
 * Returns whether scores are still hidden, so that nobody learns the score that they have to beat.
 */
export function isSecret(world: World, sharedId = 0): boolean {
  const { playerIds = [] } = byId(world.state.sharedRounds, sharedId) ?? {};
  const isUnfinished = playerIds.some((userId) => scoreIn(world, sharedId, userId) === undefined);
  return isUnfinished && !isTimeOver(world, sharedId);
}

/** Returns whether the player has answered anything. Then no other round of theirs counts. */
export const hasBegun = (world: World, sharedId: number, userId: number): boolean =>
  attemptIn(world, sharedId, userId) !== undefined;

/** Returns the number of a player's right answers, or `undefined` if they haven't played. */
export const scoreIn = (world: World, sharedId: number, userId: number): number | undefined =>
  attemptIn(world, sharedId, userId)?.result?.right;

const SKILL = 0.6;

/** Returns a random number of right answers, for a bot. */
export const randomScore = (): number =>
  Array.from({ length: ROUND_LENGTH }, () => Math.random()).filter((luck) => luck < SKILL).length;

/** Returns whether the time to play is over and nobody is still playing. */
export function isTimeOver(world: World, sharedId: number): boolean {
  return (
    world.now() >= (byId(world.state.sharedRounds, sharedId)?.endsAt ?? 0) &&
    !world.state.rounds.attempts.some(
      (one) => one.sharedId === sharedId && !one.result && !isAbandoned(world, one),
    )
  );
}

/*
 * Sorts pools into three display states and words their size, fill and status for the lists. The
 * functions are pure and take all they need from the pool. Throughout, a cap of 0 or less means
 * that there is no limit.
 */
import type { QuizPool } from '@/member-frame/data/pools';
import { pluralize } from '@/utils/pluralize';

export type PoolState = 'Filling' | 'Starting' | 'Finished';

/**
 * An "upcoming" pool counts as Filling although isFilling refuses it. A state that isn't named
 * here, such as "settled", ends up as Finished.
 */
export function stateOf({ state }: Pick<QuizPool, 'state'>): PoolState {
  if (state === 'active') return 'Starting';
  return ['open', 'upcoming', ''].includes(state) ? 'Filling' : 'Finished';
}

/** Returns whether members can join now. */
export const isFilling = ({ state, cap, players }: QuizPool): boolean =>
  (state === 'open' || state === '') && (cap <= 0 || players < cap);

export const sizeTextOf = ({ cap }: QuizPool): string => (cap > 0 ? `${cap} taskers` : 'No cap');

export const joinedTextOf = ({ cap, players }: QuizPool): string =>
  cap > 0 ? `${players} of ${cap} joined` : `${players} joined`;

export function statusTextOf(pool: QuizPool): string {
  const { cap, players, startTime } = pool;
  const state = stateOf(pool);
  if (state === 'Starting') return 'Locked — round is being created';
  if (state === 'Finished') return startTime;
  if (cap > 0) {
    // Stops at 0, so 6 players under a cap of 5 don't give −1 spots.
    const left = Math.max(0, cap - players);
    return `Starts when full · ${pluralize(left, 'spot')} left`;
  }
  return startTime ? `Starts ${startTime}` : 'Starts when full';
}

export const NO_POOLS = {
  emoji: '🏆',
  title: 'No pools filling right now',
  hint: 'Pools open hourly. Check back soon!',
};

export const NOT_READ = { title: 'Could not load', text: 'Pull down to try again.' };
